import type { Call } from '../local-shop/call';
import { moveOn, pay, totalOf } from '../local-shop/orders';
import { keepPromises } from '../local-shop/orders/promises';
import { routes } from '../local-shop/routes';
import { partPlan } from '../local-shop/settling';
import { type Account, ShopState } from '../local-shop/state';
import { createOrder } from './create-order';
import { expect, test } from './journey';

const callOf = (state: ShopState, customer: Account) =>
  ({ state, customer, owner: customer.id, currency: state.currencies[0], lang: 'en', query: {} }) as Call;

test('the local shop keeps what it has promised for an order', () => {
  const state = new ShopState();
  const customer = state.byEmail('tom.becker@example.com')!;
  const order = createOrder({ state }, customer, 100);
  keepPromises(order, customer, state);
  const beads = { id: 1, productId: 10010, qty: 1, price: 100, fullPrice: 100, packingFee: 0 };
  order.lines = [beads, { ...beads, id: 2, readyDays: 18 }];
  const ask = (route: string, body?: object) =>
    routes[route]({
      ...callOf(state, customer),
      params: { order: order.id },
      query: { orderId: order.id },
      body,
    } as Call);

  pay(order, { by: 'BankTransfer', usd: 120 });
  while (moveOn(order) !== 'Sent');
  // 2 % of what the order costs
  expect(customer.cash.balance).toBe(2);
  ask('GET order/confirmReceive/:order');
  ask('POST order/review/:order', { qualityScore: 5, shipmentScore: 5 });
  const [coupon] = customer.coupons.slice(-1);
  expect([customer.cash.balance, customer.points.balance, coupon.terms?.usd]).toEqual([22, 350, 3]);
});

test('a second parcel costs the customer no tax on a way that the shop pays', () => {
  const state = new ShopState();
  const customer = state.byEmail('claire.dubois@example.com')!;
  const order = state.orders.of(customer.id).find(({ isShort }) => isShort)!;
  const { freightRedemption, total } = partPlan(order, callOf(state, customer));
  expect(freightRedemption).toBeGreaterThan(0);
  expect(total).toBe(totalOf(order));
});
