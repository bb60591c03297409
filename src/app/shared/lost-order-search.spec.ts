import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { defer, of, throwError } from 'rxjs';
import { Overlays } from '../core/overlays';
import { OrderRest } from '../core/rest/order-rest';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { LostOrderSearch } from './lost-order-search';

const order = (orderId: string, day: number) => ({ orderId, placeOrderDate: `2026-05-0${day} 10:00:00` });
const [first, second, third] = [order('1', 1), order('2', 2), order('3', 3)];
const lost = order('4', 4);
const show = vi.fn();

/** The answers to the question for the orders: the first one comes before the order goes out, the last one stays. */
function answering(...lists: object[][]) {
  vi.useFakeTimers();
  show.mockClear();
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
  const search = TestBed.runInInjectionContext(() => new LostOrderSearch(arrived));
  search.rememberExistingOrders().subscribe();
  search.trackRequest(throwError(() => ({ outcome: 'unknown', status: '500' }))).subscribe({ error: () => undefined });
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
  const search = TestBed.runInInjectionContext(() => new LostOrderSearch(arrived, (_, isAtIt) => isReady || !isAtIt));
  search.rememberExistingOrders().subscribe();
  search.trackRequest(throwError(() => ({ outcome: 'unknown', status: '0' }))).subscribe({ error: () => undefined });
  search.search();
  await vi.advanceTimersByTimeAsync(5000);
  // the shop may still be at it
  expect(arrived).not.toHaveBeenCalled();
  isReady = true;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(arrived.mock.calls.map(([{ orderId }]) => orderId)).toEqual(found ? [found] : []);
});

it('an order that was found leaves no moment for another one, however slowly a dialog over the page closes', async () => {
  answering([], [lost]);
  const close = () => new Promise((closed) => setTimeout(closed, 700));
  TestBed.overrideProvider(Overlays, { useValue: { closeAllExceptWebPage: close } });
  const arrived = vi.fn();
  const search = TestBed.runInInjectionContext(() => new LostOrderSearch(arrived));
  search.rememberExistingOrders().subscribe();
  search.trackRequest(throwError(() => ({ outcome: 'unknown', status: '500' }))).subscribe({ error: () => undefined });
  search.search();
  for (let time = 0; time < 50 && search.isOutcomeUnknown; time++) await vi.advanceTimersByTimeAsync(100);
  expect(arrived).toHaveBeenCalledExactlyOnceWith(lost);
});

it('an order on its way is not forgotten while its customer has to sign in again, and is no business of another', () => {
  answering([]);
  const session = ClientInfo.instance;
  Object.assign(session, { customer: { id: 1 } });
  const search = TestBed.runInInjectionContext(() => new LostOrderSearch(vi.fn()));
  search.rememberExistingOrders().subscribe();
  search.search();
  const isUnclear = (customerId?: number) => {
    Object.assign(session, {
      customer: customerId && { id: customerId },
      expiredCustomerId: customerId ? undefined : 1,
    });
    return search.isOutcomeUnknown;
  };
  expect([isUnclear(1), isUnclear(), isUnclear(2)]).toEqual([true, true, false]);
});

it.each([
  ['504', []],
  ['500', []],
  ['500', [third]],
])(
  'denies an order only after some time if its goods have left the cart: status %s, earlier orders %j',
  async (status, before) => {
    answering(before);
    const hasLeft = () => of(true);
    const search = TestBed.runInInjectionContext(() => new LostOrderSearch(vi.fn(), undefined, hasLeft));
    search.rememberExistingOrders().subscribe();
    search.trackRequest(throwError(() => ({ outcome: 'unknown', status }))).subscribe({ error: () => undefined });
    search.search();
    await vi.advanceTimersByTimeAsync(80_000);
    expect([search.isOutcomeUnknown, show.mock.calls.length]).toEqual([true, 0]);
    await vi.advanceTimersByTimeAsync(30_000);
    expect([search.isOutcomeUnknown, show.mock.calls.length]).toEqual([false, 1]);
  },
);
