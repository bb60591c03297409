import { OrderStatus } from '../../src/app/core/records/order-status';
import type { Routes } from '../call';
import { displayAmount } from '../catalogue';
import { statusOf, totalOf } from '../orders';

export const orderRoutes: Routes = {
  'GET order/detail/:order': ({ state, customer, params, currency }) => {
    const order = state.orders.find(params['order'], customer?.id);
    const awaited = order?.payments.filter(({ isPending }) => isPending).reduce((sum, { usd }) => sum + usd, 0) ?? 0;
    return { priceSummary: { toBeConfirm: displayAmount(awaited, currency) } };
  },
  'GET order/getFbPurchase': ({ state, customer, query }) => {
    const order = state.orders.find(query['orderId'], customer?.id);
    return (
      order && {
        transactionId: order.id,
        value: totalOf(order),
        shipping: order.costs.shipping,
        currency: 'USD',
        affiliation: 'Zorvani',
      }
    );
  },
  'GET order/getAllOrder/:customer/:status/:page': ({ state, customer }) => ({
    orderBeanList: state.orders
      .of(customer?.id)
      .map((order) => ({ orderId: order.id, orderStatus: OrderStatus[statusOf(order)] })),
  }),
};
