import { PageData } from '../response-state';
import { CatFilterOption } from './category';
import { ProductCard } from './product-card';

export interface WishListDir {
  id: number;
  name: string;
  description?: string;
  /** Whether other customers can view the list. */
  isPublic?: boolean;
  /** Whether this is the default list, which can't be deleted. */
  isDefault?: boolean;
  /** Picture of the list. Only set where the customer selects lists. */
  image?: string;
  /** Whether the list is selected by default for these products. */
  check?: boolean;
}

/** Wish list, as shown on a card. */
export interface WishListHomeEntry {
  wishListDir: WishListDir;
  products?: { image: string }[];
  productCount: number;
}

export interface WishListProductsResult {
  page?: PageData<ProductCard>;
  catFilters?: CatFilterOption[];
  /** Whether the list is empty. Then `page` is missing. */
  isEmptyWishList?: boolean;
}
