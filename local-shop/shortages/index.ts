/**
 * Solutions for an order with missing goods: the customer chooses substitutes, or has the missing goods cancelled or
 * sent later. `plans.ts` calculates the costs of each solution, `resolve-shortage.ts` applies the chosen one. Amounts
 * are in US dollars.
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
