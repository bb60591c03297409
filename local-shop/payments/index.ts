/**
 * Payments for orders: `center.ts` returns the amounts and conditions, `methods.ts` the available methods.
 * `take-payment.ts` records a payment, `cashback.ts` calculates the cashback, `hosted.ts` serves the pages for card
 * payments. The payments are stored in the order.
 */
export { paymentCenterRecord } from './center';
export { hostedPages } from './hosted';
export { LIMITS, methodsFor } from './methods';
export * from './take-payment';
