/*
 * Checks what the list of the customer's own products asks of the shop and tells its page when a
 * row is moved, deleted, selected or put into the cart. The REST services, modals and cart action
 * are mocks, while WishLists is the real service, so its filtering of refusals is tested along.
 * Each test gets a component from show(), calls its methods directly and looks at the mocks and at
 * what the outputs emitted.
 */
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { of } from 'rxjs';
import { ToastHelper } from '../../../core/toast-helper';
import { AccountProduct } from '../../../core/records/account-lists';
import { ResponseState } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { WishListRest } from '../../../core/rest/wish-list-rest';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { ProductActions } from '../pieces/product-actions.service';
import { ProductListType } from './account-rows';
import { ProductListAccountComponent } from './product-list-account.component';

const product = (id: number, display = true) =>
  ({ base: { id, code: `B${id}`, name: 'Beads', display }, price: { now: 2 } }) as AccountProduct;
/**
 * The third is no longer shown, so it has no box in the cart's recycle bin.
 */
const products = [product(1), product(2), product(3, false)];

/**
 * Inputs are assigned straight to the instance, so their transforms don't run. The defaults are
 * edit mode and wish list 5; `inputs` comes last and overrides them. The REST, modal and cart
 * mocks are new at each call, so their counts start at zero.
 */
function show(inputs: Partial<ProductListAccountComponent>) {
  const wishLists = { deleteProductFromWishList: vi.fn(() => of({ state: ResponseState.Success, data: [1] })) };
  const bins = { addRecycleBinWish: vi.fn(() => of(null)) };
  const modals = { create: vi.fn() };
  const actions = { add: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      { provide: WishListRest, useValue: wishLists },
      { provide: ProductRest, useValue: bins },
      { provide: ProductActions, useValue: actions },
      { provide: ModalController, useValue: modals },
      { provide: AlertController, useValue: {} },
      { provide: ToastController, useValue: {} },
    ],
  });
  // With no template and no imports, nothing has to be provided for the child components.
  TestBed.overrideComponent(ProductListAccountComponent, { set: { imports: [], template: '' } });
  vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  // Confirms at once and synchronously, so a test can look at the results right after delete().
  vi.spyOn(ConfirmAlertHelper, 'deleteAlt').mockImplementation(async (_, confirm) => confirm());
  const list = TestBed.createComponent(ProductListAccountComponent).componentInstance;
  Object.assign(list, { products, isEdit: true, dirId: 5, ...inputs });
  const changes = vi.fn();
  list.editTotal.subscribe(changes);
  return { list, wishLists, bins, modals, actions, changes };
}

// The rows are on list 5. A choice without 5 takes the product out and reports it once; a choice
// with 5, or no choice, does neither.
it.each([
  ['to other lists', { res: true, selectIds: [8] }, 1],
  ['and stays here too', { res: true, selectIds: [5, 8] }, 0],
  ['nowhere: the chooser was closed or the shop refused', undefined, 0],
])('a product moves %s', async (_, data, times) => {
  const { list, wishLists, modals, changes } = show({ type: ProductListType.WishList });
  // Only the modal is faked: `data` is what the chooser closes with.
  modals.create.mockResolvedValue({ present: vi.fn(), onWillDismiss: async () => ({ data }) });
  await list.reMoveP(products[0]);
  expect(wishLists.deleteProductFromWishList).toHaveBeenCalledTimes(times);
  expect(changes).toHaveBeenCalledTimes(times);
});

it('a wish goes to the recycle bin once it has left its list', () => {
  const { list, wishLists, bins, changes } = show({ type: ProductListType.WishList });
  // Holds for one call. The first delete is refused, so neither the page nor the bin hears of it.
  // The second gets the default success, whose data [1] goes to the bin together with list 5.
  wishLists.deleteProductFromWishList.mockReturnValueOnce(of({ state: ResponseState.SystemError, data: [] }));
  list.delete(products[0]);
  expect([changes.mock.calls, bins.addRecycleBinWish.mock.calls]).toEqual([[], []]);
  list.delete(products[0]);
  expect([changes.mock.calls, bins.addRecycleBinWish.mock.calls]).toEqual([[[{ res: true }]], [[[1], 5]]]);
});

it('all are selected when each row with a box is', () => {
  const selectIds = [1];
  const { list } = show({ type: ProductListType.RecycleBinCart, selectIds });
  const selections = vi.fn();
  list.editSelectIds.subscribe(selections);
  // Product 3 has no box, so 1 and 2 are already all. The mock keeps a reference to the one array
  // that is changed in place, so this step has to be checked before the next tap.
  list.selectOne(products[1]);
  expect(selections).toHaveBeenLastCalledWith({ selectIds: [1, 2], selectAllFlag: true });
  list.selectOne(products[0]);
  expect(selections).toHaveBeenLastCalledWith({ selectIds: [2], selectAllFlag: false });
  // The array passed in was itself changed, not a copy.
  expect(selectIds).toEqual([2]);
});

it('an offer goes into the cart in its own least quantity', () => {
  // Both lists get this same product with a least quantity of 6; only OnlyForYou uses it, the
  // bargain falls back to 1.
  const offer = { ...product(4), base: { ...product(4).base, onlyForYouMinBatchQty: 6 } };
  for (const [type, qty] of [
    [ProductListType.OnlyForYou, 6],
    [ProductListType.SpecBarg, 1],
  ]) {
    // TestBed can't be configured again once it has created a component, which the second round
    // would do.
    TestBed.resetTestingModule();
    const { list, actions } = show({ type });
    list.clickAddToCart(offer);
    expect(actions.add).toHaveBeenCalledWith(offer, { qty, byToast: true });
  }
});
