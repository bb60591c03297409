import type { NavController } from '@ionic/angular/nav-controller';
import type { TrackPosition } from '../tracking/codes';
import { BrowserOpener } from '../util/browser-opener';
import { CommonUtils } from '../util/common-utils';
import { isAppRoute, openPage } from '../util/open-page';
import { AreaType } from './area-type';
import { LinkTarget } from './link-target';

/** Filter value, group or offer, shown as a chip. */
export interface NamedChoice {
  id: number;
  name: string;
}

/** Query of a product list. Used in requests, as the target of banners, links and messages, and as JSON in routes. */
export class SearchCond {
  page = 1;
  /** See `SORT_LABELS`. */
  sort = 8;
  /** Whether the response contains the filter options besides the products. */
  needFilter = false;
  onlyFilter = false;
  /** 1: no products of the second storefront. */
  productType = 0;
  /** Whether the list belongs to the second storefront. */
  isSelected?: boolean = false;
  /** If true, the server doesn't record the search. */
  noRecord = false;
  /** 1: only products in stock. */
  inStore = 0;
  /** 1: only products with four stars or more, in spite of the name. */
  fiveStarProduct = 0;
  areaType?: AreaType;
  categoryId?: number;
  keyword?: string;
  /** Keyword as typed, if it was corrected. */
  oldKeyword?: string;
  /** The server's correction of the keyword. */
  correctWord?: string;
  /** Code of a promotion. */
  promotionType?: number;
  /** A `LinkTarget`. */
  type?: number;
  /** Route or URL of the target, if it isn't a product list. */
  appRoutePath?: string;
  title?: string;
  /** Introduction above the products of a brand. */
  content?: string;
  supplierId?: number[];
  supplierListName?: string[];
  /** If set, the list shows only products of this supplier. */
  supplierName?: string;
  minprice?: number;
  maxprice?: number;
  /** One of the predefined ranges of discounts. A typed range is in `startDiscount` and `endDiscount`. */
  discountType?: number;
  startDiscount?: number;
  endDiscount?: number;
  /** Safety standard that the products meet, such as "Lead Free". 0 for none. */
  protectionType?: number;
  /** Property id to value ids. */
  propertyValues?: Record<string, number[]>;
  /** Property id to ids of groups of values. */
  propertyValueGroups?: Record<string, number[]>;
  /** Ids of selected filters such as "On Sale". */
  propertyOffers?: number[];
  /** Selected property values, with the names for their chips. */
  propertyValueObjs?: NamedChoice[];
  propertyValueGroupObjs?: NamedChoice[];
  propertyOfferObjs?: NamedChoice[];
  /** Filter that customers can't choose. Only links from the server set it. */
  finishedTypeId?: number;
  isPremium?: boolean;
  /** Layout that the server prescribes. */
  showMode?: number;
  customerId?: number;
  currencyId?: number;

  /**
   * Opens the target of a banner, message, coupon or app link: a page of the app, a web page or a product list. Opens the
   * home tab if `condition` is missing.
   * @param options `position`: tracking code of the tapped element; `url`: URL for sharing the product list
   */
  static toCondPage(
    page: { navCtrl: NavController },
    condition: Partial<SearchCond> | null | undefined,
    options: { position?: TrackPosition; url?: string } = {},
  ): void {
    const { navCtrl } = page;
    const { position, url: webUrl } = options;
    if (!condition) return void navCtrl.navigateRoot('tabs/home');
    const type = Number(condition.type);
    const path = condition.appRoutePath;
    if (type === LinkTarget.Promotion) return openPage(navCtrl, 'promotion-index');
    if (type === LinkTarget.AppPage && isAppRoute(path)) return openPage(navCtrl, path, { position });
    if (type === LinkTarget.WebPage && CommonUtils.isNotBlank(path)) return this.openBrowser(path);
    // the time makes the route unique, so that one list can open another
    const list = `product-list/${Date.now()}`;
    openPage(navCtrl, list, { searchCond: JSON.stringify(condition), webUrl, position });
  }

  static openBrowser(url: string): void {
    BrowserOpener.open(url);
  }
}

/** Not translated yet. */
export const SORT_LABELS: Record<number, string> = {
  1: 'Price Low To High',
  2: 'Price High To Low',
  4: 'Newest',
  5: 'Best Selling',
  8: 'Best Match',
  10: 'Discount',
  11: 'Best Selling',
};
