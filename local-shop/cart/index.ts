/**
 * The carts of customers and visitors. `billOf` says what an owner would order, what each line costs and what the whole
 * comes to; `obstacleOf` why a line can't be ordered. Goods come in by `putIn`, which knows stock, limits and minimums.
 * Amounts are in US dollars; the records for the app are in its currency.
 */
export { billOf, unavailableReason, productOf, type Bill, type BilledLine, type CartOwner } from './bill';
export { chooseGift, firstOrderGifts, giftActivities, giftRecord } from './gifts';
export { isHeavy, isRestricted, lineRecord, filteredLineRecords, linesOf, cartStatistic } from './records';
export { changeQty, tryAddToCart, mergeVisitorCart, wholeQty } from './rules';
