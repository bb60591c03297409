/**
 * What becomes of an order that lacks something: the customer takes other goods instead, or has what is ready sent, and the
 * rest cancelled or sent later. `substitutes.ts` holds the goods chosen instead, `shipment.ts` says what a parcel costs,
 * `plans.ts` what the order would come to in each way, `settle.ts` enters the chosen one in the books. The other files
 * tell the app. Amounts are in US dollars.
 */
export { headOf, shortItems, substituteCard, totalsOf } from './lists';
export { shippingMethods } from './methods';
export { isSeen, partPlan, type Plan, planWithSubstitutes, readyPlan, remember } from './plans';
export { settle } from './settle';
export * from './summaries';
export { missingOf } from './shipment';
export { choose, drop, isEnough, settlingOf } from './substitutes';
