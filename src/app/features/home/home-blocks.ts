import { HomeAd, HomeData } from '../../core/records/home';
import { ProductCard } from '../../core/records/product-card';
import { AreaType } from '../../core/search/area-type';
import { SearchCond } from '../../core/search/search-cond';
import { ClientInfo } from '../../core/session/client-info';
import { TrackPosition } from '../../core/tracking/codes';
import { ListKind } from '../catalogue/shared/product-facts';
import { HomePart, HomeResponses } from './home-content.service';

/** Where "More" of a block leads: to what a condition describes, or to a page of the app. */
export interface MoreLink {
  cond?: Partial<SearchCond>;
  path?: string;
  position?: TrackPosition;
  /** The way into the shop that the tap stands for: recorded as well, also of visitors. */
  entry?: TrackPosition;
  /** Opens only for customers. */
  signedIn?: boolean;
}

interface Common {
  title: string;
  /** The answer that it comes with. */
  from: HomePart;
  /** Nearly everybody has it: its place is kept until the answer is there. */
  isExpected?: boolean;
  /** Its name in analytics. */
  zone?: string;
  more?: (home: HomeResponses) => MoreLink | undefined;
}

/** Products in a row that scrolls sideways. */
export interface ProductStrip extends Common {
  kind: ListKind;
  products: (home: HomeResponses) => ProductCard[] | undefined;
  position?: TrackPosition;
  /** In percent, for some days. */
  discount?: (home: HomeResponses) => number | undefined;
  /** Shows how long it lasts. */
  hasCountdown?: boolean;
}

/** Pictures that lead to lists. */
export interface AdTiles extends Common {
  perRow: 2 | 3;
  ads: (home: HomeResponses) => HomeAd[] | undefined;
  /** Of the first tiles. */
  positions?: TrackPosition[];
}

/** The blocks of the home tab under its banners, from top to bottom. */
export const BLOCKS: (ProductStrip | AdTiles)[] = [
  {
    title: 'Special Bargains For You',
    from: 'customer',
    kind: 'homeBargain',
    products: ({ customer }) => customer?.specialBargainsForYou,
    zone: 'Special Bargains For You',
    position: TrackPosition.HOMESPECIAL,
    more: () => ({ path: '/spec-barg', position: TrackPosition.HOMESPECIALMORE }),
  },
  {
    title: 'NEW ITEMS',
    from: 'customer',
    isExpected: true,
    kind: 'home',
    products: ({ customer }) => customer?.newProductPromotions,
    discount: ({ customer }) => customer?.newProductDiscount,
    more: () => ({ cond: listOf({ promotionType: 31, areaType: AreaType.Promotion }) }),
  },
  {
    title: 'FLASH DEALS',
    from: 'main',
    isExpected: true,
    kind: 'home',
    products: ({ main }) => main?.flashDeals,
    hasCountdown: true,
    zone: 'FLASH DEALS',
    position: TrackPosition.HOMEFLASH,
    more: ({ main }) => moreDeals(main),
  },
  {
    title: 'New Arrivals',
    from: 'guest',
    isExpected: true,
    perRow: 3,
    ads: ({ guest }) => guest?.newArrivals,
    zone: 'New Arrivals',
    positions: [TrackPosition.HOMENABA1, TrackPosition.HOMENABA2],
    more: () => ({ cond: listOf({ areaType: AreaType.NewArrivals }), position: TrackPosition.HOMENAMORE }),
  },
  {
    title: 'Top Rankings',
    from: 'guest',
    isExpected: true,
    perRow: 3,
    ads: ({ guest }) => guest?.topRankings,
    zone: 'Top Rankings',
    positions: [TrackPosition.HOMETRBA1, TrackPosition.HOMETRBA2],
    more: () => ({ cond: listOf({ areaType: AreaType.BestSellers }), position: TrackPosition.HOMETRMORE }),
  },
  {
    title: 'Wholesale Jewelry',
    from: 'guest',
    isExpected: true,
    perRow: 2,
    ads: ({ guest }) => guest?.wholesaleJewelry,
    more: () => ({ cond: listOf({ categoryId: 6 }) }),
  },
  {
    title: 'Recently Viewed',
    from: 'other',
    kind: 'homeRated',
    products: ({ other }) => other?.historyList,
    position: TrackPosition.RecentlyViewedHOME,
    more: () => ({ path: 'history-browsing', position: TrackPosition.RecentlyViewedHOMEMORE, signedIn: true }),
  },
  {
    title: 'RECOMMENDED FOR YOU',
    from: 'customer',
    kind: 'home',
    products: ({ customer }) => customer?.recommendedForYou,
    zone: 'RECOMMENDED FOR YOU',
  },
];

function listOf(cond: Partial<SearchCond>): Partial<SearchCond> {
  return { page: 1, needFilter: false, sort: 8, onlyFilter: false, type: 0, ...cond };
}

/** The web site's address of the sign-in stands for what the shop has for this very person. */
function moreDeals({ special }: Partial<HomeData> = {}): MoreLink | undefined {
  const position = TrackPosition.HOMEFLASHMORE;
  if (special?.url?.includes('/Customer/SignIn')) {
    return ClientInfo.instance.isLogin()
      ? { path: '/you-may-also-like', position, entry: TrackPosition.EnterIntoYouMayAlsoLike }
      : { path: '/new-user', position, entry: TrackPosition.EnterIntoNUser };
  }
  return special?.cond && { cond: special.cond, position };
}
