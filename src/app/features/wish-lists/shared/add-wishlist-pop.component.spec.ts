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
/** Until the loading indicator has come and gone. */
const settled = () => new Promise((resolve) => setTimeout(resolve));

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
  const told = vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  const fixture = TestBed.createComponent(AddWishlistPopComponent);
  const dismiss = vi.fn();
  Object.assign(fixture.componentInstance, { dirs, productIds: [7], ...props, modal: { dismiss } });
  fixture.detectChanges();
  return { pop: fixture.componentInstance, element: fixture.nativeElement as HTMLElement, rest, points, told, dismiss };
}

it.each([
  ['Success', of({ state: ResponseState.Success }), [{ res: true, selectIds: [2] }], undefined],
  ['another answer', of({ state: ResponseState.SystemError }), undefined, 'System error!'],
  ['a failure', throwError(() => new Error('offline')), undefined, undefined],
])('closes as done only after a success: %s', async (_, answer, closing, message) => {
  const { pop, rest, points, told, dismiss } = open();
  rest.addToWishList.mockReturnValue(answer);
  pop.addNow();
  await settled();
  expect(dismiss.mock.calls[0]).toEqual(closing);
  expect(points.reportDone).toHaveBeenCalledTimes(closing ? 1 : 0);
  expect(told.mock.calls[0]?.[0]).toBe(message);
});

it.each([
  ['as text', ResponseState.Success, JSON.stringify(created), [9], undefined],
  ['as an object', ResponseState.Success, created, [9], undefined],
  ['unreadable', ResponseState.Success, '<html>', [2], undefined],
  ['refused', ResponseState.NameExists, undefined, [2], 'Sorry! A list with this name already exists.'],
])('a new list, %s, is chosen when it is there', (_, state, message, chosen, said) => {
  const { pop, rest, told } = open();
  rest.addToWishList.mockReturnValue(of({ state, message }));
  pop.create('Blue').subscribe();
  expect(pop.selectIds).toEqual(chosen);
  expect(pop.rows.map(({ name }) => name)).toEqual(
    chosen[0] === 9 ? ['Blue', 'Earrings', 'Gifts'] : ['Earrings', 'Gifts'],
  );
  expect(told.mock.calls[0]?.[0]).toBe(said);
});

it('takes the choice along between one and several lists', () => {
  const { pop } = open();
  pop.switchMode();
  pop.choose(dirs[0]);
  expect(pop.selectIds).toEqual([2, 1]);
  pop.choose(dirs[1]);
  pop.choose(dirs[1]);
  pop.switchMode();
  expect(pop.selectIds).toEqual([1]);
});

it('leads to one of the lists that hold the product', () => {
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
