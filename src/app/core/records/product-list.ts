import { PageData } from '../response-state';
import { NamedChoice, SearchCond } from '../search/search-cond';
import { ProductCard } from './product-card';
import { SupplierInfo } from './supplier';

/** Answer of `product/list`. */
export interface ProductListResult {
  /** A shop may leave out an empty one. */
  page?: PageData<ProductCard>;
  /** Sent when the condition asked for it. */
  filter?: FilterFacets;
  /** The list holds this supplier's products alone. */
  supplierVo?: SupplierInfo;
  /** The supplier's main categories. */
  categoryProducts?: { categoryId2: number; name: string }[];
  /** Sent with the first page. */
  adsList?: ListAd[];
  /** The keyword found nothing; the products are those of this word. */
  correctWord?: string;
  /** Forget this answer and ask for this condition. */
  redirectCond?: Partial<SearchCond>;
  /** Open the one product found instead of the list. */
  isSearchNoData?: boolean;
  /** Asks `product/tooFewResults` for company to a short result. */
  fewProductId?: number;
}

/** An advertisement among the products of a list. */
export interface ListAd {
  img1: string;
  /** Headline. */
  info2: string;
  info3: string;
  cond: Partial<SearchCond>;
}

/** What the products found by a condition have in common and apart. */
export interface FilterFacets {
  categories: FilterCategoryNode[];
  offers: { vals: FilterOffer[] };
  protections: FilterProtection[];
  /** Absent when there is nothing left to tell the products apart by. */
  properties?: FilterProperty[];
  propertyValueObjs: FilterChip[];
  propertyValueGroupObjs: FilterChip[];
  /** Chosen values by property id. */
  PropertyValueIds: Record<string, number[]>;
  PropertyValueGroupIds: Record<string, number[]>;
}

export interface FilterCategoryNode {
  id: number;
  /** HTML. */
  name: string;
  productQty: number;
  /** The current category; on the filter screen also: the children are shown. */
  on: boolean;
  subList: FilterCategoryNode[] | null;
}

export interface FilterOffer extends NamedChoice {
  on: boolean;
}

export interface FilterProtection {
  protectionType: number;
  /** A dictionary key. */
  protectionName: string;
  productQty: number;
  on: boolean;
}

/** The property whose values are suppliers. */
export const SUPPLIER_PROPERTY_ID = 143;

export interface FilterProperty {
  id: number;
  /** HTML. */
  name: string;
  /** The list of values is clipped. */
  on: boolean;
  vals: FilterPropertyValue[];
}

export interface FilterPropertyValue extends NamedChoice {
  count: number;
  on: boolean;
  /** Stands for several values, and is chosen in `propertyValueGroups`. */
  group: boolean;
}

export interface FilterChip extends NamedChoice {
  /** The property that the value belongs to. */
  pvId: number;
}
