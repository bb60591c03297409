import { SearchCond } from '../search/search-cond';
import { DailyCoupon, HomeCouponAds } from './offers';
import { ProductCard } from './product-card';
import { Currency } from './session';

/** A banner or tile and where it leads. */
export interface HomeAd {
  imageUrl: string;
  /** The target on the web site. */
  url?: string;
  title?: string;
  cond?: Partial<SearchCond>;
}

/** A tab above the content of the home page. */
export interface HomeNavigation {
  id?: number;
  title: string;
  /** 0 for the home content itself; every other tab has a number of its own. */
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
  /** In percent; banners of the special bargains show only above 0. */
  specialBargainsMaxDiscount: number;
  specialBargainsForYou: ProductCard[];
  newProductPromotions: ProductCard[];
  /** In percent. */
  newProductDiscount: number;
  recommendedForYou: ProductCard[];
  /** 0 none, 1 to 99 percent off, 100 the VIP price. */
  batchDiscount: number;
}

/** A category whose recommendations the customer can choose; id 0 stands for all. */
export interface RecommendationCategory {
  id: number;
  name: string;
}

export interface HomeOtherData {
  showCategoryNames: RecommendationCategory[];
  /** Products looked at last. */
  historyList: ProductCard[];
}

export interface HomeData {
  appCurrency: Currency;
  navigationLists: HomeNavigation[];
  /** The banners that turn by themselves. */
  adses: HomeAd[];
  smallBanners: HomeAd[];
  /** Offered to the customer once per `nowTime`. */
  coupons?: DailyCoupon[];
  nowTime?: string | number;
  homeAds?: HomeCouponAds;
  flashDeals: ProductCard[];
  /** Seconds until the flash deals end. */
  totalSecond: number;
  /** Where "More" of the flash deals leads. */
  special?: Pick<HomeAd, 'cond' | 'url'>;
  openShippingGroup?: boolean;
}

export interface PromotionHomeData {
  adses: HomeAd[];
  recommendCategories: HomeAd[];
}

/** What to stock up on before the import duties of the European Union change. */
export interface EuThemeData {
  recentlyVieweds: ProductCard[];
  frequentlyPurchased: ProductCard[];
  categoryList?: EuThemeCategory[];
}

export interface EuThemeCategory {
  categoryName: string;
  absList: { title: string; cond: Partial<SearchCond> }[];
}
