/**
 * The carts of customers and visitors. `billOf` calculates an order from a cart, `tryAddToCart` adds products and
 * checks stock, limits and minimums. Amounts are in US dollars, in records for the app in its currency.
 */
export { billOf, unavailableReason, productOf, type Bill, type BilledLine } from './bill';
export { chooseGift, firstOrderGifts, giftActivities, giftRecord } from './gifts';
export { isHeavy, isRestricted, lineRecord, filteredLineRecords, linesOf, cartStatistic } from './records';
export { changeQty, tryAddToCart, mergeVisitorCart, wholeQty } from './rules';
