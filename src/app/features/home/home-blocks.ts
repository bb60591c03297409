import { HomeAd, HomeData } from '../../core/records/home';
import { ProductCard } from '../../core/records/product-card';
import { AreaType } from '../../core/search/area-type';
import { SearchCond } from '../../core/search/search-cond';
import { ClientInfo } from '../../core/session/client-info';
import { TrackPosition } from '../../core/tracking/codes';
import { ListKind } from '../catalogue/shared/product-facts';
import { HomeResponses } from './home-content.service';

/** Target of a "More" button: a search condition, or a page of the app. */
export interface MoreLink {
  cond?: Partial<SearchCond>;
  path?: string;
  /** Tracking code of the button. */
  position?: TrackPosition;
  /** Second tracking code, for the page that opens. For visitors, it is tracked with their visitor id. */
  pageEntryPosition?: TrackPosition;
  requiresSignIn?: boolean;
}

interface BlockBase {
  title: string;
  part: keyof HomeResponses;
  /** Whether most customers have this block. Only such a block shows a skeleton and errors. */
  isExpected?: boolean;
  /** Name of the block in analytics events. */
  zone?: string;
  moreLink?: (home: HomeResponses) => MoreLink | undefined;
}

/** A block with products in a row that scrolls horizontally. */
export interface ProductStrip extends BlockBase {
  kind: ListKind;
  products: (home: HomeResponses) => ProductCard[] | undefined;
  /** Tracking code of the products. */
  position?: TrackPosition;
  /** Discount in percent on new products during their first 7 days. */
  discount?: (home: HomeResponses) => number | undefined;
  hasCountdown?: boolean;
}

/** A block with pictures that open product lists. */
export interface AdTiles extends BlockBase {
  perRow: 2 | 3;
  ads: (home: HomeResponses) => HomeAd[] | undefined;
  /** Tracking codes of the first tiles. */
  positions?: TrackPosition[];
}

/** From top to bottom. */
export const BLOCKS: (ProductStrip | AdTiles)[] = [
  {
    title: 'Special Bargains For You',
    part: 'customer',
    kind: 'homeBargain',
    products: ({ customer }) => customer?.specialBargainsForYou,
    zone: 'Special Bargains For You',
    position: TrackPosition.HOMESPECIAL,
    moreLink: () => ({ path: '/spec-barg', position: TrackPosition.HOMESPECIALMORE }),
  },
  {
    title: 'NEW ITEMS',
    part: 'customer',
    isExpected: true,
    kind: 'home',
    products: ({ customer }) => customer?.newProductPromotions,
    discount: ({ customer }) => customer?.newProductDiscount,
    // promotion 31: new products
    moreLink: () => ({ cond: productListCond({ promotionType: 31, areaType: AreaType.Promotion }) }),
  },
  {
    title: 'FLASH DEALS',
    part: 'main',
    isExpected: true,
    kind: 'home',
    products: ({ main }) => main?.flashDeals,
    hasCountdown: true,
    zone: 'FLASH DEALS',
    position: TrackPosition.HOMEFLASH,
    moreLink: ({ main }) => moreDealsLink(main),
  },
  {
    title: 'New Arrivals',
    part: 'guest',
    isExpected: true,
    perRow: 3,
    ads: ({ guest }) => guest?.newArrivals,
    zone: 'New Arrivals',
    positions: [TrackPosition.HOMENABA1, TrackPosition.HOMENABA2],
    moreLink: () => ({ cond: productListCond({ areaType: AreaType.NewArrivals }), position: TrackPosition.HOMENAMORE }),
  },
  {
    title: 'Top Rankings',
    part: 'guest',
    isExpected: true,
    perRow: 3,
    ads: ({ guest }) => guest?.topRankings,
    zone: 'Top Rankings',
    positions: [TrackPosition.HOMETRBA1, TrackPosition.HOMETRBA2],
    moreLink: () => ({ cond: productListCond({ areaType: AreaType.BestSellers }), position: TrackPosition.HOMETRMORE }),
  },
  {
    title: 'Wholesale Jewelry',
    part: 'guest',
    isExpected: true,
    perRow: 2,
    ads: ({ guest }) => guest?.wholesaleJewelry,
    moreLink: () => ({ cond: productListCond({ categoryId: 6 }) }),
  },
  {
    title: 'Recently Viewed',
    part: 'other',
    kind: 'homeRated',
    products: ({ other }) => other?.historyList,
    position: TrackPosition.RecentlyViewedHOME,
    moreLink: () => ({
      path: 'history-browsing',
      position: TrackPosition.RecentlyViewedHOMEMORE,
      requiresSignIn: true,
    }),
  },
  {
    title: 'RECOMMENDED FOR YOU',
    part: 'customer',
    kind: 'home',
    products: ({ customer }) => customer?.recommendedForYou,
    zone: 'RECOMMENDED FOR YOU',
  },
];

/** Completes the search condition of a list. Sort 8 is "Best Match". */
function productListCond(cond: Partial<SearchCond>): Partial<SearchCond> {
  return { page: 1, needFilter: false, sort: 8, onlyFilter: false, type: 0, ...cond };
}

/**
 * Returns the target of "More" at the flash deals, if any. The sign-in of the web site is replaced by personal
 * recommendations, or for visitors by the page for new customers.
 */
function moreDealsLink({ special }: Partial<HomeData> = {}): MoreLink | undefined {
  const position = TrackPosition.HOMEFLASHMORE;
  if (special?.url?.includes('/Customer/SignIn')) {
    return ClientInfo.instance.isLogin()
      ? { path: '/you-may-also-like', position, pageEntryPosition: TrackPosition.EnterIntoYouMayAlsoLike }
      : { path: '/new-user', position, pageEntryPosition: TrackPosition.EnterIntoNUser };
  }
  return special?.cond && { cond: special.cond, position };
}
