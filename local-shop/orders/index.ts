/**
 * `order.ts` defines an order with its costs and payments, `progress.ts` its way to the customer, `status-effects.ts`
 * what happens when it reaches a status. `state.orders` contains all orders, at first those from `history.ts`.
 */
export { OrderStore } from './order-store';
export * from './order';
export * from './progress';
