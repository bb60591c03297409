import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of } from 'rxjs';
import { ResponseState } from '../../../core/response-state';
import { ShoppingCartRest } from '../../../core/rest/shopping-cart-rest';
import { WishListRest } from '../../../core/rest/wish-list-rest';
import { ToastHelper } from '../../../core/toast-helper';
import { PointTasks } from '../../../shared/point-tasks.service';
import { AddToWishlistPage, AddToWishlistProps } from './add-to-wishlist.page';

const dirs = [
  { id: 1, name: 'Earrings', check: true },
  { id: 2, name: 'Now here', check: true },
  { id: 3, name: 'Gifts' },
];
const success = { state: ResponseState.Success };

const indicator = { present: async () => true, dismiss: async () => true };
const loading = { provide: LoadingController, useValue: { create: async () => indicator } };
/** Resolves when the loading indicator has closed. */
const indicatorClosed = () => new Promise((resolve) => setTimeout(resolve));

function open(props: Partial<AddToWishlistProps>) {
  const rest = {
    wishListDirs: vi.fn(() => of(dirs)),
    addToWishList: vi.fn(() => of<object>(success)),
    createWishListDir: vi.fn(() => of(success)),
    wishListAddLog: vi.fn(() => of(null)),
  };
  const cart = { moveToWishList: vi.fn(() => of(null)), batchMoveToWishList: vi.fn(() => of(success)) };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideIonicAngular(),
      loading,
      { provide: WishListRest, useValue: rest },
      { provide: ShoppingCartRest, useValue: cart },
      { provide: PointTasks, useValue: { reportDone: vi.fn() } },
    ],
  });
  vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  const fixture = TestBed.createComponent(AddToWishlistPage);
  const dismiss = vi.fn();
  Object.assign(fixture.componentInstance, { productIds: [7], ...props, modal: { dismiss } });
  fixture.detectChanges();
  return { page: fixture.componentInstance, rest, cart, dismiss };
}

const names = ({ dirs: shown }: AddToWishlistPage) => shown.map(({ name }) => name);

it('adds the products after a tap on a list, and closes only after a success', async () => {
  const { page, rest, dismiss } = open({ isAddOrRemoveOther: true, excludeDirId: 2 });
  expect(names(page)).toEqual(['Earrings', 'Gifts']);
  rest.addToWishList.mockReturnValueOnce(of({ state: ResponseState.SystemError }));
  page.onListTap(dirs[2]);
  await indicatorClosed();
  expect(dismiss).not.toHaveBeenCalled();
  page.onListTap(dirs[2]);
  await indicatorClosed();
  expect(rest.addToWishList).toHaveBeenLastCalledWith(undefined, [7], [3], undefined);
  expect(dismiss).toHaveBeenCalledWith({ res: true, selectIds: [3] });
});

it('lets the products stay on the current list if it stays selected', async () => {
  const { page, dismiss } = open({ isBatchMove: true, excludeDirId: 2 });
  page.switchMode(false);
  expect([names(page)[0], page.selectIds]).toEqual(['Now here', [2]]);
  page.onListTap(dirs[2]);
  page.addToLists(page.selectIds);
  await indicatorClosed();
  expect(dismiss).toHaveBeenLastCalledWith({ res: true, selectIds: [2, 3] });
  page.onListTap(dirs[1]);
  page.addToLists(page.selectIds);
  await indicatorClosed();
  expect(dismiss).toHaveBeenLastCalledWith({ res: true, selectIds: [3] });
  page.onListTap(dirs[2]);
  page.addToLists(page.selectIds);
  await indicatorClosed();
  expect(dismiss).toHaveBeenCalledTimes(2);
});

it('selects the current list only if the server offers it', () => {
  const { page, rest } = open({ isBatchMove: true, excludeDirId: 2 });
  rest.wishListDirs.mockReturnValue(of(dirs.filter(({ id }) => id !== 2)));
  page.loadAndPreselect();
  page.switchMode(false);
  expect([names(page), page.selectIds]).toEqual([['Earrings', 'Gifts'], []]);
});

it('creates a list with the products, or in multiple choice an empty one that is selected', () => {
  const { page, rest, dismiss } = open({ isAddOrRemoveOther: true });
  rest.addToWishList.mockReturnValueOnce(of({ ...success, message: '{"dirId":9,"dirName":"Blue"}' }));
  page.create('Blue').subscribe();
  expect(dismiss).toHaveBeenCalledWith({ res: true, selectIds: [9] });

  page.switchMode(false);
  expect(page.selectIds).toEqual([1, 2]);
  rest.wishListDirs.mockReturnValue(of([...dirs, { id: 10, name: 'Red' }]));
  page.create('Red').subscribe();
  expect(page.selectIds).toEqual([1, 2, 10]);
  expect(dismiss).toHaveBeenCalledOnce();
});

it('moves the products from the cart if the caller names no other action', async () => {
  const { page, cart, dismiss } = open({});
  page.onListTap(dirs[0]);
  await indicatorClosed();
  expect(cart.moveToWishList).toHaveBeenCalledWith([7], [1], undefined);
  expect(dismiss).toHaveBeenCalledOnce();
});
