import type { Call } from '../local-shop/call';
import { couponOptions, couponWorth } from '../local-shop/coupons';
import { dateIn } from '../local-shop/dates';
import { advanceOrder, pay, statusOf } from '../local-shop/orders';
import { redeemExtras } from '../local-shop/payments/take-payment';
import { orderGiftCard } from '../local-shop/rewards/gift-cards';
import { routes } from '../local-shop/routes';
import { ShopState } from '../local-shop/state';
import { OrderStatus } from '../src/app/core/records/order-status';
import { createOrder } from './create-order';
import { expect, test } from './journey';

test('calculates the value of coupons in the local shop by their conditions and the currency', () => {
  const { accounts, currencies } = new ShopState();
  const customer = accounts.find(({ email }) => email === 'mara.lind@example.com')!;
  customer.coupons = [
    { code: 'App_1st_Coupon_1', orderId: '26018250' },
    { code: 'SHINE10' },
    { code: 'VIP20' },
    { code: 'GIFT30', spent: 11.5 },
    { code: 'BEADS5' },
  ];
  const cases: [goods: number, currency: string, options: string][] = [
    // "*" marks the coupon that the shop preselects
    [48.99, 'USD', 'GIFT30 18.5'],
    [49, 'USD', 'GIFT30 18.5, BEADS5* 5'],
    [99.95, 'USD', 'SHINE10* 10, GIFT30 18.5, BEADS5 5'],
    [150.07, 'USD', 'SHINE10 15.01, VIP20* 30.01, GIFT30 18.5, BEADS5 5'],
    [150.07, 'JPY', 'SHINE10 2273, VIP20* 4544, GIFT30 2801, BEADS5 757'],
  ];
  for (const [goods, code, expected] of cases) {
    const currency = currencies.find((known) => known.code === code)!;
    const usable = couponOptions(customer, goods, currency).filter(({ enable }) => enable);
    const shown = usable.map(
      ({ couponCode, checked, couponValue }) => `${couponCode}${checked ? '*' : ''} ${couponValue}`,
    );
    expect(shown.join(', '), `${goods} in ${code}`).toBe(expected);
  }
});

test('sends a gift card on its date in the local shop, and returns its money when an order is cancelled', () => {
  const state = new ShopState();
  const [customer] = state.accounts;
  const call = { state, customer, currency: state.currencies[0], lang: 'en' };
  const names = { sendToUser: 'Tom', fromUser: 'Mara', sendToEmail: customer.email };
  const buyGiftCard = (sendDate: string) => {
    const body = { ...names, productCode: 'GIFTCARD50', qty: 1, sendDate };
    const order = state.orders.find(orderGiftCard({ ...call, body } as Call).data, customer.id)!;
    pay(order, { by: 'PayPal', usd: 50 });
    return order;
  };
  const sentCards = () => customer.coupons.filter(({ terms }) => terms?.giftCardUsd === 50);
  buyGiftCard(new Date().toISOString());
  buyGiftCard(dateIn(-3));
  expect(sentCards()).toHaveLength(2);
  const scheduledOrder = buyGiftCard(dateIn(1));
  expect([sentCards().length, statusOf(scheduledOrder)]).toEqual([2, OrderStatus.Preparing]);
  while (statusOf(scheduledOrder) !== OrderStatus.Finished) advanceOrder(scheduledOrder);
  expect(sentCards()).toHaveLength(3);

  const [card] = sentCards();
  const order = createOrder({ state }, customer, 50);
  redeemExtras(order, customer, { couponCode: card.code, isUseCash: false });
  expect([couponWorth(card, 0), card.orderId]).toEqual([0, order.id]);
  routes['POST order/cancel/:order']({ ...call, params: { order: order.id }, body: 'Too late' } as object as Call);
  expect([couponWorth(card, 0), card.orderId]).toEqual([50, undefined]);
});
