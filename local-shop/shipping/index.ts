/**
 * `methods.ts` has the shipping methods with their prices, `options.ts` the options for an order with its discounts,
 * `taxes.ts` the taxes that the shop collects. Amounts are in US dollars.
 */
export { costOf, kindsOfId, methodsTo } from './methods';
export {
  freightActivitiesFor,
  methodRecord,
  type ShippingOption,
  shippingOptionsFor,
  rebateRecordOf,
  taxKinds,
} from './options';
export { unitsPerUsd, taxesOn, usTariff, vatSetting } from './taxes';
