/**
 * How parcels travel: `methods.ts` is the price list, `offers.ts` what an order can choose from, with its discounts, and
 * `taxes.ts` what is collected for tax offices. Amounts are in US dollars.
 */
export { costOf, kindsOfId, methodsTo } from './methods';
export { activitiesTo, methodRecord, type Offer, offersFor, rebateOf, taxKinds } from './offers';
export { rates, taxesOn, usTariff, vatSetting } from './taxes';
