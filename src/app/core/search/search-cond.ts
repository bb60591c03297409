import type { NavController } from '@ionic/angular/nav-controller';
import type { TrackPosition } from '../tracking/codes';
import { BrowserOpener } from '../util/browser-opener';
import { CommonUtils } from '../util/common-utils';
import { isAppRoute, openPage } from '../util/open-page';
import { AreaType } from './area-type';
import { LinkTarget } from './link-target';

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
  /** A `LinkTarget`. */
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

  /**
   * Follows a link target: of a banner, a message, a coupon or an app link. Without a target it leads home.
   * @param options `position`: where it was tapped; `url`: web address of the link, which the list shares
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
    // the time makes each list a page of its own, also when it is opened from a list
    const list = `product-list/${Date.now()}`;
    openPage(navCtrl, list, { searchCond: JSON.stringify(condition), webUrl, position });
  }

  static openBrowser(address: string): void {
    BrowserOpener.open(address);
  }
}

/** Names of the sort codes, to be translated. */
export const SORT_LABELS: Record<number, string> = {
  1: 'Price Low To High',
  2: 'Price High To Low',
  4: 'Newest',
  5: 'Best Selling',
  8: 'Best Match',
  10: 'Discount',
  11: 'Best Selling',
};
