import { AreaType } from './area-type';

/** A chosen filter value, group or offer, shown as a chip. */
export interface NamedChoice {
  id: number;
  name: string;
}

/**
 * What a product list shows: the body of its request, the target of banners, links and messages, and what screens hand
 * to one another as JSON text in the route.
 */
export class SearchCond {
  page = 1;
  sort = 8;
  needFilter = false;
  onlyFilter = false;
  /** 1: only the main shop's products. */
  productType = 0;
  /** List of the second storefront. */
  isSelected?: boolean = false;
  /** The server does not record the request. */
  noRecord = false;
  inStore = 0;
  fiveStarProduct = 0;
  areaType?: AreaType;
  categoryId?: number;
  keyword?: string;
  /** The words as typed, when the list searches a corrected form. */
  oldKeyword?: string;
  correctWord?: string;
  promotionType?: number;
  /** Kind of a link target: 1 promotion page, 4 app route, 5 web address, anything else a product list. */
  type?: number;
  appRoutePath?: string;
  title?: string;
  content?: string;
  supplierId?: number[];
  supplierListName?: string[];
  supplierName?: string;
  minprice?: number;
  maxprice?: number;
  discountType?: number;
  startDiscount?: number;
  endDiscount?: number;
  protectionType?: number;
  /** Property id to value ids. */
  propertyValues?: Record<string, number[]>;
  propertyValueGroups?: Record<string, number[]>;
  propertyOffers?: number[];
  propertyValueObjs?: NamedChoice[];
  propertyValueGroupObjs?: NamedChoice[];
  propertyOfferObjs?: NamedChoice[];
  finishedTypeId?: number;
  isPremium?: boolean;
  /** Layout that the server asks for. */
  showMode?: number;
  customerId?: number;
  currencyId?: number;
}
