import { ProductCard } from '../../../../core/records/product-card';

/** The customer's own lists. */
export enum ProductListType {
  /** Offered to this customer alone. */
  OnlyForYou = 1,
  SpecBarg,
  WishList,
  /** Deleted from the cart. */
  RecycleBinCart,
  /** Deleted from a wish list. */
  RecycleBinWish,
}

export type RowButton = 'heart' | 'cart' | 'delete' | 'move';

/** What the customer can do with a row. */
const BUTTONS: Record<ProductListType, RowButton[]> = {
  [ProductListType.OnlyForYou]: ['heart', 'cart'],
  [ProductListType.SpecBarg]: ['heart', 'cart'],
  [ProductListType.WishList]: ['cart', 'delete', 'move'],
  // each bin leads to the other container as well
  [ProductListType.RecycleBinCart]: ['heart', 'delete'],
  [ProductListType.RecycleBinWish]: ['cart', 'delete'],
};

/** What customers have put together themselves: it is changed only in edit mode, and keeps what is no longer sold. */
const isCollection = (type: ProductListType) => type >= ProductListType.WishList;

export function hasButton(button: RowButton, { base }: ProductCard, type: ProductListType, isEdit: boolean): boolean {
  if (!BUTTONS[type].includes(button)) return false;
  if (!isCollection(type)) return true;
  return isEdit && (button !== 'cart' || (!!base.display && !base.isImitationBrand));
}

export function isUnavailable({ base }: ProductCard, type: ProductListType): boolean {
  if (type === ProductListType.SpecBarg) return false;
  return !!base.isImitationBrand || (isCollection(type) && !base.display);
}
