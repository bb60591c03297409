import { ProductCard } from '../../../core/records/product-card';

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

export type RowPart = 'box' | 'heart' | 'cart' | 'delete' | 'move';

/** What the customer can do with a row. */
const PARTS: Record<ProductListType, RowPart[]> = {
  [ProductListType.OnlyForYou]: ['heart', 'cart'],
  [ProductListType.SpecBarg]: ['heart', 'cart'],
  [ProductListType.WishList]: ['box', 'cart', 'delete', 'move'],
  // each bin leads to the other container as well
  [ProductListType.RecycleBinCart]: ['box', 'heart', 'delete'],
  [ProductListType.RecycleBinWish]: ['box', 'cart', 'delete'],
};

/** What customers have put together themselves: it is changed only in edit mode, and keeps what is no longer sold. */
const isCollection = (type: ProductListType) => type >= ProductListType.WishList;

export function hasPart(part: RowPart, { base }: ProductCard, type: ProductListType, isEdit: boolean): boolean {
  if (!PARTS[type].includes(part)) return false;
  if (!isCollection(type)) return true;
  if (part === 'cart') return isEdit && !!base.display && !base.isImitationBrand;
  // only what is still shown can go back into the cart
  if (part === 'box' && type === ProductListType.RecycleBinCart) return isEdit && !!base.display;
  return isEdit;
}

export function isUnavailable({ base }: ProductCard, type: ProductListType): boolean {
  if (type === ProductListType.SpecBarg) return false;
  return !!base.isImitationBrand || (isCollection(type) && !base.display);
}
