/** Where substitutes come from, by the number that each list has in the app. */
export enum ListType {
  Similar = 0,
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

/** Kinds of packages, by the number that the shop knows them by. */
export const PACKAGE_KINDS = ['All', 'Wholesale', 'Small Lot'];

/** What the list shows. */
export interface ReplacementListQuery {
  list: ListType;
  /** Place in `BATCHES`. */
  batch: number;
  /** The item that similar things are wanted for. */
  productId?: string | number;
}

/** What one tap adds: first the least quantity of the product, then one package at a time. */
export const qtyStep = (currentQty = 0, minQty = 1): number => (currentQty >= minQty ? 1 : minQty);
