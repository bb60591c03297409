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

/**
 * Mocks the server: each load of the orders returns the next list, in the end always the last one. The first load happens
 * before the order is sent.
 */
function mockOrderLists(...lists: object[][]) {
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

/** Loads the existing orders, and sends an order whose response is lost. Returns the search, before its start. */
function loseOrder(status: string, ...options: ConstructorParameters<typeof LostOrderSearch>): LostOrderSearch {
  const search = TestBed.runInInjectionContext(() => new LostOrderSearch(...options));
  search.rememberExistingOrders().subscribe();
  search.trackRequest(throwError(() => ({ outcome: 'unknown', status }))).subscribe({ error: () => undefined });
  return search;
}

it.each([
  ['other orders', [third], [[], [], [lost, third]]],
  ['no other orders', [], [[], [lost]]],
])('keeps searching while the server returns an empty list: customer with %s', async (_, before, after) => {
  mockOrderLists(before, ...after);
  const onFound = vi.fn();
  loseOrder('500', onFound).search();
  await vi.advanceTimersByTimeAsync(10_000);
  expect([onFound.mock.calls, show.mock.calls]).toEqual([[[lost]], []]);
});

it.each([
  ['finds a new order at the top of the list', [third, second], [lost, third, second], '4'],
  ['finds a new order below one that is shipped with it', [third, second], [third, lost, second], '4'],
  ['finds a new order below an old one that was missing before', [third, second], [first, lost, third], '4'],
  ['finds nothing in an unchanged list', [third, second], [third, second], undefined],
  ['finds the first order of a customer', [], [lost], '4'],
  ['finds nothing if old orders were missing before', [], [third, second], undefined],
])('after a lost response, the search %s', async (_, before, after, found) => {
  mockOrderLists(before, after);
  const onFound = vi.fn();
  let isReady = false;
  loseOrder('0', onFound, (_, isPending) => isReady || !isPending).search();
  await vi.advanceTimersByTimeAsync(5000);
  // the server may still be working on the order
  expect(onFound).not.toHaveBeenCalled();
  isReady = true;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(onFound.mock.calls.map(([{ orderId }]) => orderId)).toEqual(found ? [found] : []);
});

it('does not open an old order while PayPal is charging the new one, if the earlier orders could not be loaded', async () => {
  mockOrderLists([], [lost, third]);
  const onFound = vi.fn();
  const isCharged = (order: object, isPending: boolean) => !isPending || order !== lost;
  loseOrder('0', onFound, isCharged, () => of(true)).search();
  await vi.advanceTimersByTimeAsync(80_000);
  expect(onFound).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(onFound).toHaveBeenCalledExactlyOnceWith(lost);
});

it('does not open a sent order while the new one is not listed yet, if the earlier orders could not be loaded', async () => {
  const sent = { ...third, orderStatus: 'Sent' };
  mockOrderLists([], [sent], [lost, sent]);
  const onFound = vi.fn();
  loseOrder('500', onFound, undefined, () => of(true)).search();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(onFound).toHaveBeenCalledExactlyOnceWith(lost);
});

it('keeps the outcome unknown while an overlay closes slowly, so that no second order can be placed', async () => {
  mockOrderLists([], [lost]);
  const close = () => new Promise((closed) => setTimeout(closed, 700));
  TestBed.overrideProvider(Overlays, { useValue: { closeAllExceptInAppBrowser: close } });
  const onFound = vi.fn();
  const search = loseOrder('500', onFound);
  search.search();
  for (let time = 0; time < 50 && search.isOutcomeUnknown; time++) await vi.advanceTimersByTimeAsync(100);
  expect(onFound).toHaveBeenCalledExactlyOnceWith(lost);
});

it.each([
  ['another customer signs in', () => Object.assign(ClientInfo.instance, { customer: { id: 2 } })],
  ['another page opens', () => history.replaceState(null, '', '/another-page')],
])('opens no order, and closes no more overlays, if %s while they close', async (_, leave) => {
  mockOrderLists([], [lost]);
  Object.assign(ClientInfo.instance, { customer: { id: 1 } });
  const close = vi.fn(async () => {
    await new Promise((closed) => setTimeout(closed, 300));
    leave();
  });
  TestBed.overrideProvider(Overlays, { useValue: { closeAllExceptInAppBrowser: close } });
  const onFound = vi.fn();
  loseOrder('500', onFound).search();
  await vi.advanceTimersByTimeAsync(20_000);
  expect([close.mock.calls.length, onFound.mock.calls]).toEqual([1, []]);
});

it('keeps the outcome unknown while the customer has to sign in again, but not for another customer', () => {
  mockOrderLists([]);
  const session = ClientInfo.instance;
  Object.assign(session, { customer: { id: 1 } });
  const search = TestBed.runInInjectionContext(() => new LostOrderSearch(vi.fn()));
  search.rememberExistingOrders().subscribe();
  search.search();
  const isUnknownFor = (customerId?: number) => {
    Object.assign(session, {
      customer: customerId && { id: customerId },
      expiredCustomerId: customerId ? undefined : 1,
    });
    return search.isOutcomeUnknown;
  };
  expect([isUnknownFor(1), isUnknownFor(), isUnknownFor(2)]).toEqual([true, true, false]);
});

it.each([[[]], [[third]]])(
  'reports a missing order only after 90 seconds if its products have left the cart: earlier orders %j',
  async (before) => {
    mockOrderLists(before);
    const search = loseOrder('500', vi.fn(), undefined, () => of(true));
    // the customer keeps looking for the order
    for (let taps = 0; taps < 8; taps++) {
      search.search();
      await vi.advanceTimersByTimeAsync(10_000);
    }
    expect([search.isOutcomeUnknown, show.mock.calls.length]).toEqual([true, 0]);
    await vi.advanceTimersByTimeAsync(30_000);
    expect([search.isOutcomeUnknown, show.mock.calls.length]).toEqual([false, 1]);
  },
);
