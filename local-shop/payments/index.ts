/**
 * `center.ts` returns the amounts and conditions of a payment, `methods.ts` the available methods. `take-payment.ts`
 * records a payment in the order, `cashback.ts` calculates the cashback, `hosted.ts` serves the pages for card
 * payments.
 */
export { paymentCenterRecord } from './center';
export { hostedPages } from './hosted';
export { LIMITS, methodsFor } from './methods';
export * from './take-payment';
