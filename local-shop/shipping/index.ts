/**
 * How parcels travel: `methods.ts` is the price list, `offers.ts` what an order can choose from, with its discounts, and
 * `taxes.ts` what is collected for tax offices. Amounts are in US dollars.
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
