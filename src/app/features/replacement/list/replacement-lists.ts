/** Lists in which the customer can find replacements. */
export enum ListType {
  /** Products that are similar to one of the missing goods. */
  Similar = 0,
  /** All products of the shop that can be replacements. */
  Stock = 1,
  Cart = 2,
  Wishes = 3,
}

export const TITLES: Record<ListType, string> = {
  [ListType.Similar]: 'Select Similars',
  [ListType.Stock]: 'Find in Stock',
  [ListType.Cart]: 'Find in My Shopping Cart',
  [ListType.Wishes]: 'Find in My Wish List',
};

/** Names of the kinds of packages. The index is the server's number. */
export const PACKAGE_KINDS = ['All', 'Wholesale', 'Small Lot'];

export interface ReplacementListQuery {
  list: ListType;
  /** Index in `PACKAGE_KINDS`. */
  packageKind: number;
  /** The missing product for which similar ones are listed. */
  productId?: string | number;
}

/** Returns how many packages one tap adds: first the minimum quantity, then one. */
export const qtyStep = (currentQty = 0, minQty = 1): number => (currentQty >= minQty ? 1 : minQty);
