import type { Account } from '../local-shop/accounts';
import type { Call } from '../local-shop/call';
import { advanceOrder, pay, totalOf } from '../local-shop/orders';
import { registerStatusEffects } from '../local-shop/orders/status-effects';
import { routes } from '../local-shop/routes';
import { planInTwoShipments } from '../local-shop/shortages';
import { ShopState } from '../local-shop/state';
import { createOrder } from './create-order';
import { expect, test } from './journey';

const callOf = (state: ShopState, customer: Account) =>
  ({ state, customer, owner: customer.id, currency: state.currencies[0], lang: 'en', query: {} }) as Call;

test('credits the cash, points and coupon that the local shop has promised for an order', () => {
  const state = new ShopState();
  const customer = state.byEmail('tom.becker@example.com')!;
  const order = createOrder({ state }, customer, 100);
  registerStatusEffects(order, customer, state.accounts);
  const beads = { id: 1, productId: 10010, qty: 1, price: 100, fullPrice: 100, packingFee: 0 };
  order.lines = [beads, { ...beads, id: 2, readyDays: 18 }];
  const callRoute = (route: string, body?: object) =>
    routes[route]({
      ...callOf(state, customer),
      params: { order: order.id },
      query: { orderId: order.id },
      body,
    } as Call);

  pay(order, { by: 'BankTransfer', usd: 120 });
  while (advanceOrder(order) !== 'Sent');
  // 2 % of what the order costs
  expect(customer.cash.balance).toBe(2);
  callRoute('GET order/confirmReceive/:order');
  callRoute('POST order/review/:order', { qualityScore: 5, shipmentScore: 5 });
  const [coupon] = customer.coupons.slice(-1);
  expect([customer.cash.balance, customer.points.balance, coupon.terms?.usd]).toEqual([22, 350, 3]);
});

test('charges no tax on the shipping of a second parcel that the local shop pays for', () => {
  const state = new ShopState();
  const customer = state.byEmail('claire.dubois@example.com')!;
  const order = state.orders.of(customer.id).find(({ hasMissingGoods }) => hasMissingGoods)!;
  const { shippingRefund, total } = planInTwoShipments(order, callOf(state, customer));
  expect(shippingRefund).toBeGreaterThan(0);
  expect(total).toBe(totalOf(order));
});
