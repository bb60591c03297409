import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { of, throwError } from 'rxjs';
import { ResponseState } from '../../../core/response-state';
import { WishListRest } from '../../../core/rest/wish-list-rest';
import { ToastHelper } from '../../../core/toast-helper';
import { PointTasks } from '../../../shared/point-tasks.service';
import { AddWishlistPopComponent, AddWishlistPopProps } from './add-wishlist-pop.component';

const dirs = [
  { id: 1, name: 'Earrings' },
  { id: 2, name: 'Gifts', check: true },
];
const created = { dirId: 9, dirName: 'Blue' };

const indicator = { present: async () => true, dismiss: async () => true };
const loading = { provide: LoadingController, useValue: { create: async () => indicator } };
/** Resolves when the loading indicator has closed. */
const indicatorClosed = () => new Promise((resolve) => setTimeout(resolve));

function open(props: Partial<AddWishlistPopProps> = {}) {
  const rest = { addToWishList: vi.fn() };
  const points = { reportDone: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      loading,
      { provide: WishListRest, useValue: rest },
      { provide: PointTasks, useValue: points },
      { provide: ToastController, useValue: {} },
    ],
  });
  const toast = vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  const fixture = TestBed.createComponent(AddWishlistPopComponent);
  const dismiss = vi.fn();
  Object.assign(fixture.componentInstance, { dirs, productIds: [7], ...props, modal: { dismiss } });
  fixture.detectChanges();
  return {
    pop: fixture.componentInstance,
    element: fixture.nativeElement as HTMLElement,
    rest,
    points,
    toast,
    dismiss,
  };
}

it.each([
  ['success', of({ state: ResponseState.Success }), [{ res: true, selectIds: [2] }], undefined],
  ['a refusal', of({ state: ResponseState.SystemError }), undefined, 'System error!'],
  ['an error', throwError(() => new Error('offline')), undefined, undefined],
])('closes with a result only if the products were added: %s', async (_, response, result, message) => {
  const { pop, rest, points, toast, dismiss } = open();
  rest.addToWishList.mockReturnValue(response);
  pop.addNow();
  await indicatorClosed();
  expect(dismiss.mock.calls[0]).toEqual(result);
  expect(points.reportDone).toHaveBeenCalledTimes(result ? 1 : 0);
  expect(toast.mock.calls[0]?.[0]).toBe(message);
});

it.each([
  ['is returned as text', ResponseState.Success, JSON.stringify(created), [9], undefined],
  ['is returned as an object', ResponseState.Success, created, [9], undefined],
  ['is not readable', ResponseState.Success, '<html>', [2], undefined],
  ['is refused', ResponseState.NameExists, undefined, [2], 'Sorry! A list with this name already exists.'],
])('selects the new list if the response contains it: the list %s', (_, state, message, selectIds, toastText) => {
  const { pop, rest, toast } = open();
  rest.addToWishList.mockReturnValue(of({ state, message }));
  pop.create('Blue').subscribe();
  expect(pop.selectIds).toEqual(selectIds);
  expect(pop.rows.map(({ name }) => name)).toEqual(
    selectIds[0] === 9 ? ['Blue', 'Earrings', 'Gifts'] : ['Earrings', 'Gifts'],
  );
  expect(toast.mock.calls[0]?.[0]).toBe(toastText);
});

it('keeps the selected list when multiple choice is switched on and off', () => {
  const { pop } = open();
  pop.switchMode();
  pop.onListTap(dirs[0]);
  expect(pop.selectIds).toEqual([2, 1]);
  pop.onListTap(dirs[1]);
  pop.onListTap(dirs[1]);
  pop.switchMode();
  expect(pop.selectIds).toEqual([1]);
});

it('lets the customer choose which of the lists with the product to open', () => {
  const { element, dismiss } = open({
    dirs: [],
    wishIdNames: [
      [3, 'Party'],
      [4, 'Spring'],
    ],
  });
  expect(element.querySelector('footer')).toBeNull();
  element.querySelectorAll<HTMLElement>('[role=radio]')[1].click();
  expect(dismiss).toHaveBeenCalledWith({ res: true, wishName: [4, 'Spring'] });
});
