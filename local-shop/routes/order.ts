import { OrderStatus } from '../../src/app/core/records/order-status';
import type { Routes } from '../call';
import { statusOf } from '../orders';

export const orderRoutes: Routes = {
  'GET order/getAllOrder/:customer/:status/:page': ({ state, customer }) => ({
    orderBeanList: state.orders
      .of(customer?.id)
      .map((order) => ({ orderId: order.id, orderStatus: OrderStatus[statusOf(order)] })),
  }),
};
