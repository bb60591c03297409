/** What the substitutes for an order come to, in the display currency. */
interface ReplacementTotals {
  replacementPrice: number;
  replacementRedemptionPrice: number;
  /** Products among the substitutes. */
  cartCount: number;
}

/** Answer of `replacement/selectReplacement`. With a `message` nothing was added. */
export interface SelectReplacementResult extends Partial<ReplacementTotals> {
  message?: string;
  /** With the message "ERROR_PRODUCT_QTY_NOT_ENOUGH": packages on hand. */
  currentStock?: number;
  batchDiscount?: number;
}

/** Answer of `replacement/getUpdateReplaceListInfo`. */
export interface ReplacementListInfo extends ReplacementTotals {
  sumShortStockAmount: number;
  showShoppingCart: boolean;
  /** Packages of the product asked for that are among the substitutes. */
  replaceCartQty?: number;
}
