import { SearchCond } from '../search/search-cond';
import { DailyCoupon, HomeCouponAds } from './offers';
import { ProductCard } from './product-card';
import { Currency } from './session';

/** Banner or tile with its target. */
export interface HomeAd {
  imageUrl: string;
  /** URL of the target on the web site. */
  url?: string;
  title?: string;
  cond?: Partial<SearchCond>;
}

/** Tab at the top of the home page. */
export interface HomeNavigation {
  id?: number;
  title: string;
  /** 0: the home content itself. Other tabs have other numbers. */
  navigationType: number;
  cond?: Partial<SearchCond>;
}

export interface HomeGuestData {
  cookieCustomerId: number;
  newArrivals: HomeAd[];
  topRankings: HomeAd[];
  wholesaleJewelry: HomeAd[];
}

export interface HomeCustomerData {
  /** In percent. Banners of the special bargains are only shown above 0. */
  specialBargainsMaxDiscount: number;
  specialBargainsForYou: ProductCard[];
  newProductPromotions: ProductCard[];
  /** In percent. */
  newProductDiscount: number;
  recommendedForYou: ProductCard[];
  /** 0: no discount, 1 to 99: percent off, 100: VIP price. */
  batchDiscount: number;
}

/** Category for which the customer can list recommendations. Id 0 means all categories. */
export interface RecommendationCategory {
  id: number;
  name: string;
}

export interface HomeOtherData {
  /** Categories for which there are recommendations. */
  showCategoryNames: RecommendationCategory[];
  /** Products that the customer has viewed last. */
  historyList: ProductCard[];
}

export interface HomeData {
  appCurrency: Currency;
  navigationLists: HomeNavigation[];
  /** Banners of the carousel. */
  adses: HomeAd[];
  smallBanners: HomeAd[];
  /** Shown to the customer once for each `nowTime`. */
  coupons?: DailyCoupon[];
  nowTime?: string | number;
  homeAds?: HomeCouponAds;
  flashDeals: ProductCard[];
  /** Seconds until the flash deals end. */
  totalSecond: number;
  /** Target of "More" at the flash deals. */
  special?: Pick<HomeAd, 'cond' | 'url'>;
  openShippingGroup?: boolean;
}

export interface PromotionHomeData {
  adses?: HomeAd[];
  recommendCategories?: HomeAd[];
}

/** Products for the page on the coming import duties of the European Union. */
export interface EuThemeData {
  recentlyVieweds: ProductCard[];
  frequentlyPurchased: ProductCard[];
  categoryList?: EuThemeCategory[];
}

export interface EuThemeCategory {
  categoryName: string;
  absList: { title: string; cond: Partial<SearchCond> }[];
}
