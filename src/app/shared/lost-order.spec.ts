import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { defer, of, throwError } from 'rxjs';
import { OrderRest } from '../core/rest/order-rest';
import { ToastHelper } from '../core/toast-helper';
import { LostOrder } from './lost-order';

const order = (orderId: string, day: number) => ({ orderId, placeOrderDate: `2026-05-0${day} 10:00:00` });
const [first, second, third] = [order('1', 1), order('2', 2), order('3', 3)];
const lost = order('4', 4);
const show = vi.fn();

/** The answers to the question for the orders: the first one comes before the order goes out, the last one stays. */
function answering(...lists: object[][]) {
  vi.useFakeTimers();
  const indicator = { present: async () => undefined, dismiss: async () => true };
  const getAllOrder = () => defer(() => of({ orderBeanList: lists.length > 1 ? lists.shift() : lists[0] }));
  TestBed.configureTestingModule({
    providers: [
      { provide: OrderRest, useValue: { getAllOrder } },
      { provide: LoadingController, useValue: { create: async () => indicator } },
      { provide: ToastHelper, useValue: { show } },
    ],
  });
}

it.each([
  ['has others', [third], [[], [], [lost, third]]],
  ['has none', [], [[], [lost]]],
])('an order is not denied because the list of orders comes empty: the customer %s', async (_, before, after) => {
  answering(before, ...after);
  const arrived = vi.fn();
  const search = TestBed.runInInjectionContext(() => new LostOrder(arrived));
  search.lookBefore().subscribe();
  search.follow(throwError(() => ({ outcome: 'unclear', status: '500' }))).subscribe({ error: () => undefined });
  search.search();
  await vi.advanceTimersByTimeAsync(10_000);
  expect([arrived.mock.calls, show.mock.calls]).toEqual([[[lost]], []]);
});

it.each([
  ['on top', [third, second], [lost, third, second], '4'],
  ['behind the one that it travels with', [third, second], [third, lost, second], '4'],
  ['behind an old one that has come up with it', [third, second], [first, lost, third], '4'],
  ['nowhere', [third, second], [third, second], undefined],
  ['as the first one', [], [lost], '4'],
  ['nowhere, and the old ones had not come before', [], [third, second], undefined],
])('an order whose answer was lost is found: %s', async (_, before, after, found) => {
  answering(before, after);
  const arrived = vi.fn();
  let isReady = false;
  const search = TestBed.runInInjectionContext(() => new LostOrder(arrived, (_, isAtIt) => isReady || !isAtIt));
  search.lookBefore().subscribe();
  search.follow(throwError(() => ({ outcome: 'unclear', status: '0' }))).subscribe({ error: () => undefined });
  search.search();
  await vi.advanceTimersByTimeAsync(5000);
  // the shop may still be at it
  expect(arrived).not.toHaveBeenCalled();
  isReady = true;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(arrived.mock.calls.map(([{ orderId }]) => orderId)).toEqual(found ? [found] : []);
});
