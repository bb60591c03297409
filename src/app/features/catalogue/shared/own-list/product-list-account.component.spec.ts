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
/** The indicator has gone. */
const uncovered = () => new Promise((resolve) => setTimeout(resolve));
const product = { base: { id: 1, code: 'B1', name: 'Beads', display: true }, price: { now: 2 } } as AccountProduct;

function show(type: ProductListType, onLists: [number, string][] = []) {
  const success: Observable<unknown> = of({ state: ResponseState.Success, data: [1] });
  const wishLists = { deleteProductFromWishList: vi.fn(() => success) };
  const bins = {
    addRecycleBinWish: vi.fn(() => success),
    deleteCartRecycleBin: vi.fn(() => success),
    getWishLists: vi.fn(() => of({ data: onLists })),
  };
  const modals = { create: vi.fn() };
  const actions = { add: vi.fn() };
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
  TestBed.overrideComponent(ProductListAccountComponent, { set: { imports: [], template: '' } });
  vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  vi.spyOn(ConfirmAlertHelper, 'deleteAlt').mockImplementation(async (_, confirm) => confirm());
  const list = TestBed.createComponent(ProductListAccountComponent).componentInstance;
  const pager = TestBed.runInInjectionContext(() => new ListPager<AccountProduct>(() => NEVER));
  vi.spyOn(pager, 'remove');
  Object.assign(list, { pager, type, isEdit: true, dirId: 5 });
  const deleted = vi.fn();
  list.deleted.subscribe(deleted);
  return { list, pager, wishLists, bins, modals, actions, deleted };
}

it.each([
  ['to other lists', { res: true, selectIds: [8] }, 1],
  ['and stays here too', { res: true, selectIds: [5, 8] }, 0],
  ['nowhere: the chooser was closed or the shop refused', undefined, 0],
])('a product moves %s', async (_, data, times) => {
  const { list, pager, wishLists, modals } = show(WishList);
  modals.create.mockResolvedValue({ present: vi.fn(), onWillDismiss: async () => ({ data }) });
  await list.reMoveP(product);
  await uncovered();
  expect(wishLists.deleteProductFromWishList).toHaveBeenCalledTimes(times);
  expect(pager.remove).toHaveBeenCalledTimes(times);
});

const refusal = of({ state: ResponseState.SystemError });
const lost = throwError(() => ({ outcome: 'unknown' }));

it.each([
  ['is in the bin', undefined, undefined, [], { removed: 1, binned: 1, told: 1 }],
  ['stays, since the shop refuses', refusal, undefined, [], { removed: 0, binned: 1, told: 0 }],
  ['is in the bin although the answer got lost', lost, undefined, [], { removed: 1, binned: 1, told: 1 }],
  ['stays, since the request got lost', lost, undefined, [5], { removed: 0, binned: 1, told: 0 }],
  ['stays, since the bin does not take it', undefined, refusal, [], { removed: 0, binned: 1, told: 0 }],
])('a wish that was deleted %s', async (_, deletion, binning, onLists, expected) => {
  const { list, pager, wishLists, bins, deleted } = show(
    WishList,
    onLists.map((id) => [id, 'Summer']),
  );
  if (deletion) wishLists.deleteProductFromWishList.mockReturnValue(deletion);
  if (binning) bins.addRecycleBinWish.mockReturnValue(binning);
  list.delete(product);
  await uncovered();
  expect({
    removed: vi.mocked(pager.remove).mock.calls.length,
    binned: bins.addRecycleBinWish.mock.calls.length,
    told: deleted.mock.calls.length,
  }).toEqual(expected);
});

it('a product leaves the recycle bin for good', async () => {
  const { list, pager, bins } = show(RecycleBinCart);
  list.delete(product);
  await uncovered();
  expect(bins.deleteCartRecycleBin).toHaveBeenCalledWith([1]);
  expect(pager.remove).toHaveBeenCalled();
});

it.each([
  [OnlyForYou, 6],
  [SpecBarg, 1],
])('an offer of kind %s goes into the cart in its own least quantity', (type, qty) => {
  const offer = { ...product, base: { ...product.base, onlyForYouMinBatchQty: 6 } };
  const { list, actions } = show(type);
  list.clickAddToCart(offer);
  expect(actions.add).toHaveBeenCalledWith(offer, { qty, byToast: true });
});
