import { PageData } from '../response-state';
import { NamedChoice, SearchCond } from '../search/search-cond';
import { ProductCard } from './product-card';
import { SupplierInfo } from './supplier';

/** Response of `product/list`. */
export interface ProductListResult {
  /** May be missing if it is empty. */
  page?: PageData<ProductCard>;
  /** Only sent if the query requests it by `needFilter`. */
  filter?: FilterFacets;
  /** Set if the list only contains products of this supplier. */
  supplierVo?: SupplierInfo;
  /** Main categories of the supplier. `categoryId2` is the id of the category. */
  categoryProducts?: { categoryId2: number; name: string }[];
  /** Only sent with the first list page. */
  adsList?: ListAd[];
  /** Corrected keyword. Set if the typed one had no results and the products belong to this one. */
  correctWord?: string;
  /** If set, ignore the rest of the response and load this query instead. */
  redirectCond?: Partial<SearchCond>;
  /** If true, open the only product that was found instead of the list. */
  isSearchNoData?: boolean;
  /** Parameter for `product/tooFewResults`, which adds products to a short list. */
  fewProductId?: number;
}

/** Advertisement between the products of a list. */
export interface ListAd {
  img1: string;
  /** Headline. */
  info2: string;
  info3: string;
  cond: Partial<SearchCond>;
}

/** Filter options for the products of a query. */
export interface FilterFacets {
  categories: FilterCategoryNode[];
  offers: { vals: FilterOffer[] };
  /** Safety standards, such as "Lead Free". */
  protections: FilterProtection[];
  /** Missing if there are no further properties by which to filter. */
  properties?: FilterProperty[];
  propertyValueObjs: FilterChip[];
  propertyValueGroupObjs: FilterChip[];
  /** Selected values by property id. */
  PropertyValueIds: Record<string, number[]>;
  PropertyValueGroupIds: Record<string, number[]>;
}

export interface FilterCategoryNode {
  id: number;
  /** HTML. */
  name: string;
  productQty: number;
  /** Whether this is the current category. On the filter page also: whether its children are shown. */
  on: boolean;
  subList: FilterCategoryNode[] | null;
}

export interface FilterOffer extends NamedChoice {
  on: boolean;
}

export interface FilterProtection {
  protectionType: number;
  /** Untranslated. */
  protectionName: string;
  productQty: number;
  on: boolean;
}

/** Id of the property whose values are suppliers. */
export const SUPPLIER_PROPERTY_ID = 143;

export interface FilterProperty {
  id: number;
  /** HTML. */
  name: string;
  /** Whether the list of values is collapsed. */
  on: boolean;
  vals: FilterPropertyValue[];
}

export interface FilterPropertyValue extends NamedChoice {
  count: number;
  on: boolean;
  /** Whether the value is a group of values. Its selection is stored in `propertyValueGroups`. */
  group: boolean;
}

export interface FilterChip extends NamedChoice {
  /** Id of the property to which the value belongs. */
  pvId: number;
}
