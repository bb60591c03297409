import type { Account } from '../local-shop/accounts';
import type { Order } from '../local-shop/orders';
import type { Shop } from '../local-shop/shop';
import { OrderStatus } from '../src/app/core/records/order-status';

/** Adds an unpaid order without products to the local shop. */
export function createOrder({ state }: Pick<Shop, 'state'>, customer: Account, usd: number): Order {
  const [address] = customer.addresses;
  const order: Order = {
    id: state.orders.newNumber(),
    customerId: customer.id,
    currency: state.currencies.find(({ id }) => id === (customer.currencyId ?? 1))!,
    lines: [],
    address: { ...address },
    billAddress: { ...address },
    shipping: { deliveryId: 1, name: 'DHL', workingDays: '3-5', freeDuty: false, weight: 500 },
    customs: { goodsValue: usd, freightValue: 0 },
    costs: { goods: usd, packing: 0, shipping: 0, vat: 0, gst: 0, duty: 0, otherTaxes: 0 },
    payments: [],
    history: [{ status: OrderStatus.Pending, at: new Date() }],
  };
  state.orders.add(order);
  return order;
}
