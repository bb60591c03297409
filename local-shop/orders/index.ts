/**
 * What customers have ordered. `order.ts` says what an order is, what it costs and what is still to pay; the shop's books
 * are `state.orders`.
 */
export { OrderBooks } from './books';
export * from './order';
