/**
 * What customers have ordered. `order.ts` says what an order is, what it costs and what is still to pay, `travel.ts` how it
 * goes on, `promises.ts` what the customer gets on the way; the shop's books are `state.orders`. They begin with the orders
 * of `history.ts`.
 */
export { OrderStore } from './order-store';
export * from './order';
export * from './progress';
