/**
 * Solutions for an order with missing goods. The customer chooses substitutes, or has the ready goods sent and the rest
 * cancelled or sent later. `substitutes.ts` manages the substitutes, `shipment.ts` calculates the costs of a parcel,
 * `plans.ts` those of each solution. `resolve-shortage.ts` applies the chosen one. The other files return the records
 * for the app. Amounts are in US dollars.
 */
export { replacementHeadRecord, missingItemsRecord, substituteCard, substituteTotalsRecord } from './lists';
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
