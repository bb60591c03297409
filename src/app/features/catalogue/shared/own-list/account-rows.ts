import { ProductCard } from '../../../../core/records/product-card';

/** Kinds of the customer's own lists. */
export enum ProductListType {
  OnlyForYou = 1,
  /** Special bargains for this customer. */
  SpecBarg,
  WishList,
  /** Deleted from the cart. */
  RecycleBinCart,
  /** Deleted from a wish list. */
  RecycleBinWish,
}

export type RowButton = 'heart' | 'cart' | 'delete' | 'move';

const BUTTONS: Record<ProductListType, RowButton[]> = {
  [ProductListType.OnlyForYou]: ['heart', 'cart'],
  [ProductListType.SpecBarg]: ['heart', 'cart'],
  [ProductListType.WishList]: ['cart', 'delete', 'move'],
  // products deleted from the cart can be added to a wish list, and the other way round
  [ProductListType.RecycleBinCart]: ['heart', 'delete'],
  [ProductListType.RecycleBinWish]: ['cart', 'delete'],
};

/** Whether the list is a wish list or a recycle bin, which also contain products that are no longer sold. */
const isCollection = (type: ProductListType) => type >= ProductListType.WishList;

/**
 * Whether a row of the list shows the button. Wish lists and recycle bins only have buttons in edit mode, and no cart button
 * for unavailable products.
 */
export function hasButton(button: RowButton, { base }: ProductCard, type: ProductListType, isEdit: boolean): boolean {
  if (!BUTTONS[type].includes(button)) return false;
  if (!isCollection(type)) return true;
  return isEdit && (button !== 'cart' || (!!base.display && !base.isImitationBrand));
}

/**
 * Whether the product is marked as unavailable: an imitation or, in wish lists and recycle bins, no longer sold. Special
 * bargains are never marked.
 */
export function isUnavailable({ base }: ProductCard, type: ProductListType): boolean {
  if (type === ProductListType.SpecBarg) return false;
  return !!base.isImitationBrand || (isCollection(type) && !base.display);
}
