/*
 * Tests how the list component reacts to the answers of the server when a product is moved,
 * deleted or added to the cart. `setup` creates the component with fake services whose requests
 * succeed unless a case replaces them, and gives it a real pager with a spy on `remove`. Each test
 * then calls a public method, waits with `indicatorClosed` where requests are involved, and counts
 * the calls. A row counts as removed when `pager.remove` was called.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { NEVER, Observable, of, throwError } from 'rxjs';
import { ModalController } from '../../../../core/overlay-controllers';
import { AccountProduct } from '../../../../core/records/account-lists';
import { ResponseState } from '../../../../core/response-state';
import { ProductRest } from '../../../../core/rest/product-rest';
import { WishListRest } from '../../../../core/rest/wish-list-rest';
import { ToastHelper } from '../../../../core/toast-helper';
import { ConfirmAlertHelper } from '../../../../shared/confirm/confirm-alert-helper';
import { ListPager } from '../../../../shared/list-pager';
import { ProductActions } from '../product-actions.service';
import { ProductListType } from './account-rows';
import { ProductListAccountComponent } from './product-list-account.component';

const { WishList, RecycleBinCart, OnlyForYou, SpecBarg } = ProductListType;
const indicator = { present: async () => undefined, dismiss: async () => true };
/**
 * A timer callback runs after the promise callbacks that are already queued, so the steps around
 * the loading indicator, which resolve at once, are over before the expectations run.
 */
const indicatorClosed = () => new Promise((resolve) => setTimeout(resolve));
const product = { base: { id: 1, code: 'B1', name: 'Beads', display: true }, price: { now: 2 } } as AccountProduct;

/**
 * `remainingLists` holds pairs of id and name, the answer of `getWishLists`. It matters when the
 * response to a deletion was lost: a pair with id 5, the `dirId` set below, means that the product
 * is still in its list.
 */
function setup(type: ProductListType, remainingLists: [number, string][] = []) {
  const success: Observable<unknown> = of({ state: ResponseState.Success, data: [1] });
  const wishLists = { deleteProductFromWishList: vi.fn(() => success) };
  const bins = {
    addRecycleBinWish: vi.fn(() => success),
    deleteCartRecycleBin: vi.fn(() => success),
    getWishLists: vi.fn(() => of({ data: remainingLists })),
  };
  const modals = { create: vi.fn() };
  const actions = { addToCart: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      { provide: WishListRest, useValue: wishLists },
      { provide: ProductRest, useValue: bins },
      { provide: ProductActions, useValue: actions },
      { provide: ModalController, useValue: modals },
      { provide: AlertController, useValue: {} },
      { provide: LoadingController, useValue: { create: async () => indicator } },
      { provide: ToastController, useValue: {} },
    ],
  });
  // Without a template and imports no child component is created, so only the methods of the class
  // are tested.
  TestBed.overrideComponent(ProductListAccountComponent, { set: { imports: [], template: '' } });
  vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  // Confirms at once, so `delete` on a wish list goes straight on to its requests.
  vi.spyOn(ConfirmAlertHelper, 'deleteAlt').mockImplementation(async (_, confirm) => confirm());
  const list = TestBed.createComponent(ProductListAccountComponent).componentInstance;
  // The loader never emits, so no page of products arrives during a test.
  const pager = TestBed.runInInjectionContext(() => new ListPager<AccountProduct>(() => NEVER));
  vi.spyOn(pager, 'remove');
  // No template binds the inputs, so they are set directly, the required `pager` and `type`
  // included. This must happen before a method is called, as the methods read them at that time.
  Object.assign(list, { pager, type, isEdit: true, dirId: 5 });
  const deleted = vi.fn();
  list.deleted.subscribe(deleted);
  return { list, pager, wishLists, bins, modals, actions, deleted };
}

// The list has the id 5. With `selectIds` [8] it is no longer selected, so the product leaves it.
// With [5, 8] it is still selected, and with no data nothing was added, so in both cases no
// request is sent.
it.each([
  ['removes a product from its wish list when it was moved to others', { res: true, selectIds: [8] }, 1],
  ['keeps a product when its own wish list was also selected', { res: true, selectIds: [5, 8] }, 0],
  ['keeps a product when the chooser was closed or the server refused', undefined, 0],
])('%s', async (_, data, times) => {
  const { list, pager, wishLists, modals } = setup(WishList);
  modals.create.mockResolvedValue({ present: vi.fn(), onWillDismiss: async () => ({ data }) });
  await list.reMoveP(product);
  await indicatorClosed();
  expect(wishLists.deleteProductFromWishList).toHaveBeenCalledTimes(times);
  expect(pager.remove).toHaveBeenCalledTimes(times);
});

/**
 * A refusal is a normal response with another state, whereas a lost response arrives as an error
 * that leaves open whether the server did the work.
 */
const refusal = of({ state: ResponseState.SystemError });
const lost = throwError(() => ({ outcome: 'unknown' }));

// An undefined response keeps the success from `setup`. `binned` is 1 in every case, even when the
// deletion is refused, so the request to the recycle bin doesn't depend on a successful deletion.
// The product leaves the list, and `deleted` emits, only if neither request was refused and, after
// a lost response, list 5 is no longer among the remaining ones.
it.each([
  ['is moved to the recycle bin', undefined, undefined, [], { removed: 1, binned: 1, events: 1 }],
  ['stays if the server refuses', refusal, undefined, [], { removed: 0, binned: 1, events: 0 }],
  [
    'is moved to the recycle bin although the response was lost',
    lost,
    undefined,
    [],
    { removed: 1, binned: 1, events: 1 },
  ],
  ['stays if the request was lost', lost, undefined, [5], { removed: 0, binned: 1, events: 0 }],
  ['stays if the recycle bin refuses it', undefined, refusal, [], { removed: 0, binned: 1, events: 0 }],
])('a product deleted from a wish list %s', async (_, deletionResponse, binResponse, remainingLists, expected) => {
  const { list, pager, wishLists, bins, deleted } = setup(
    WishList,
    remainingLists.map((id) => [id, 'Summer']),
  );
  if (deletionResponse) wishLists.deleteProductFromWishList.mockReturnValue(deletionResponse);
  if (binResponse) bins.addRecycleBinWish.mockReturnValue(binResponse);
  list.delete(product);
  await indicatorClosed();
  expect({
    removed: vi.mocked(pager.remove).mock.calls.length,
    binned: bins.addRecycleBinWish.mock.calls.length,
    events: deleted.mock.calls.length,
  }).toEqual(expected);
});

it('deletes a product in the recycle bin for good', async () => {
  const { list, pager, bins } = setup(RecycleBinCart);
  list.delete(product);
  await indicatorClosed();
  expect(bins.deleteCartRecycleBin).toHaveBeenCalledWith([1]);
  expect(pager.remove).toHaveBeenCalled();
});

// The same offer has a minimum of 6 in both cases. Only the type `OnlyForYou` uses it, and a
// bargain falls back to 1.
it.each([
  [OnlyForYou, 6],
  [SpecBarg, 1],
])('adds an offer of list type %i to the cart in its minimum quantity of %i', (type, qty) => {
  const offer = { ...product, base: { ...product.base, onlyForYouMinBatchQty: 6 } };
  const { list, actions } = setup(type);
  list.clickAddToCart(offer);
  expect(actions.addToCart).toHaveBeenCalledWith(offer, { qty, confirmByToast: true });
});
