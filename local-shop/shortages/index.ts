/**
 * What becomes of an order that lacks something: the customer takes other goods instead, or has what is ready sent, and the
 * rest cancelled or sent later. `substitutes.ts` holds the goods chosen instead, `shipment.ts` says what a parcel costs,
 * `plans.ts` what the order would come to in each way, `settle.ts` enters the chosen one in the books. The other files
 * tell the app. Amounts are in US dollars.
 */
export { replacementHeadOf, shortItems, substituteCard, substituteTotalsOf } from './lists';
export { shippingMethods } from './methods';
export {
  wasPlanShown,
  planInTwoShipments,
  type Plan,
  planWithSubstitutes,
  planWithoutMissing,
  rememberShownPlan,
} from './plans';
export { resolveShortage } from './resolve-shortage';
export * from './summaries';
export { missingLinesOf } from './shipment';
export { setSubstitute, removeSubstitute, isSubstituteAvailable, shortageChoicesOf } from './substitutes';
