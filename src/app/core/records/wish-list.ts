import { PageData } from '../response-state';
import { CatFilterOption } from './category';
import { ProductCard } from './product-card';

export interface WishListDir {
  id: number;
  name: string;
  description?: string;
  /** Others may view the list. */
  isPublic?: boolean;
  /** The list that can't be deleted. */
  isDefault?: boolean;
  /** A picture of the list, where lists are offered for choosing. */
  image?: string;
  /** Chosen beforehand for the products in question. */
  check?: boolean;
}

/** A card of the customer's wish lists. */
export interface WishListHomeEntry {
  wishListDir: WishListDir;
  products?: { image: string }[];
  productCount: number;
}

export interface WishListProductsResult {
  page?: PageData<ProductCard>;
  catFilters?: CatFilterOption[];
  /** Comes without a page. */
  isEmptyWishList?: boolean;
}
