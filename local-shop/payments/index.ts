/**
 * How orders are paid. `center.ts` says what there is to pay and under which conditions, `methods.ts` by which ways,
 * `take.ts` takes the money, `cashback.ts` gives some of it back, and `hosted.ts` serves the pages on which cards are
 * charged. What was paid stands in the order itself.
 */
export { paymentCenterOf } from './center';
export { hostedPages } from './hosted';
export { LIMITS, methodsFor } from './methods';
export * from './take-payment';
