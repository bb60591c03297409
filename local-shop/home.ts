import type {
  EuThemeData,
  HomeAd,
  HomeCustomerData,
  HomeData,
  HomeGuestData,
  HomeNavigation,
  HomeOtherData,
  PromotionHomeData,
  RecommendationCategory,
} from '../src/app/core/records/home';
import type { HomeCouponAds } from '../src/app/core/records/offers';
import { AreaType } from '../src/app/core/search/area-type';
import type { Call } from './call';
import {
  banners,
  bargains,
  boughtBefore,
  categories,
  type Condition,
  DealKind,
  findProducts,
  firstCards,
  pictureUrl,
  type Product,
  recentlyViewed,
  youMayLike,
} from './catalogue';
import { adUrl } from './catalogue/ads';
import { couponRecord } from './coupons';
import { dateIn } from './dates';
import { couponPicture } from './rewards/coupon-pictures';
import { ensureVisitorId } from './sign-in';
import { translate } from './translations';

const MAX_TILES = 6;
const NEW_ITEMS_PERCENT_OFF = 20;
/** Duration of a flash deal. The next one starts right after it. */
const FLASH_SECONDS = 3 * 86_400;

const withTranslatedTitles = <T extends { title?: string }>(items: T[], { lang }: Call): T[] =>
  items.map((item) => ({ ...item, title: item.title && translate(item.title, lang) }));

/** Translates the titles and chooses pictures with text in the customer's language. */
const localizeAds = (files: HomeAd[], call: Call): HomeAd[] =>
  withTranslatedTitles(files, call).map((ad) => ({ ...ad, imageUrl: adUrl(ad.imageUrl!, call.lang) }));

const productListTarget = (cond: Condition): Condition => ({ page: 1, sort: 8, ...cond });
const pageTarget = (appRoutePath: string): Condition => ({ type: 4, appRoutePath });

const departmentsNamed = (...names: string[]) => categories.filter(({ name }) => names.includes(name));

/** Path of a category on the web site. */
const categoryUrl = (name: string, id: number) => `/${name.toLowerCase().replace(/\W+/g, '-')}-c${id}.html`;

/** Returns a tile for each category with matching products. It shows the picture of the first one. */
function categoryTiles(cond: Condition, call: Call): HomeAd[] {
  const shown = new Map<number, HomeAd>();
  for (const { categories: path, pictures } of findProducts(cond, call)) {
    const { id, name } = path[1];
    if (shown.has(id)) continue;
    const target = productListTarget({ ...cond, categoryId: id });
    shown.set(id, { imageUrl: pictureUrl(pictures[0]), title: name, url: categoryUrl(name, id), cond: target });
    if (shown.size === MAX_TILES) break;
  }
  return withTranslatedTitles([...shown.values()], call);
}

const bannerAds: HomeAd[] = banners.map(({ image, title, cond }) => {
  const subject = image.slice(image.indexOf('banner-') + 'banner-'.length, -'.webp'.length);
  return { imageUrl: `ad-${subject}.webp`, title, url: categoryUrl(subject, cond.categoryId!), cond };
});

const bargainsAd: HomeAd = {
  imageUrl: 'ad-bargains.webp',
  title: 'Special Bargains For You',
  url: '/special-bargains-for-you',
  cond: pageTarget('spec-barg'),
};

const stockUpAd: HomeAd = {
  imageUrl: 'ad-europe.webp',
  title: 'Stock up for the EU',
  url: '/eu-stock-up',
  cond: pageTarget('eu-theme'),
};

const navigation: HomeNavigation[] = [
  { title: 'Home', cond: {} },
  ...departmentsNamed('Gemstone Beads', 'Seed Beads').map(({ id, name }) => ({
    title: name.replace(/stone Beads$/, 'stones'),
    cond: productListTarget({ categoryId: id }),
  })),
  { title: 'Clearance', cond: productListTarget({ areaType: AreaType.Closeout }) },
  { title: 'Promotion', cond: { type: 1 } },
  { title: 'Top Brands', cond: pageTarget('brand-list') },
  { title: 'Gift Cards', cond: pageTarget('gift-card') },
  { title: 'New Customers', cond: pageTarget('new-user') },
  { title: 'Shipping Offers', cond: pageTarget('help-freight-activity') },
  { title: 'Invite Friends', cond: pageTarget('invite-user') },
  { title: 'Free Coupons', cond: pageTarget('coupon-index') },
].map((tab, i) => ({ ...tab, id: i, navigationType: i }));

export const recommendationCategories = ({ lang }: Call): RecommendationCategory[] =>
  [{ id: 0, name: 'All' }, ...categories.slice(0, 10)].map(({ id, name }) => ({ id, name: translate(name, lang) }));

/** Returns the part of the home page that is the same for all customers. */
export const homeGuestRecord = (call: Call): HomeGuestData => ({
  cookieCustomerId: ensureVisitorId(call),
  newArrivals: categoryTiles({ areaType: AreaType.NewArrivals, sort: 4 }, call),
  topRankings: categoryTiles({ areaType: AreaType.BestSellers, sort: 11 }, call),
  wholesaleJewelry: categoryTiles({ areaType: AreaType.Jewelry }, call).slice(0, 4),
});

/** Returns the bargains for this customer. Only customers with VIP prices have some. */
export const bargainsFor = (call: Call): Product[] => (call.customer?.batchDiscount === 100 ? bargains(call) : []);

const maxPercentOff = (bargains: Product[]) => Math.max(0, ...bargains.map(({ deal }) => deal?.percent ?? 0));

/** Returns the largest discount in percent, or 0 without bargains. */
export const maxBargainPercent = (call: Call): number => maxPercentOff(bargainsFor(call));

/** Returns the part of the home page with offers for this customer. */
export function homeCustomerRecord(call: Call): HomeCustomerData {
  const { customer } = call;
  const bargains = bargainsFor(call);
  const newItems = findProducts({ promotionType: DealKind.NewItems }, call);
  return {
    specialBargainsMaxDiscount: maxPercentOff(bargains),
    specialBargainsForYou: firstCards(bargains, call),
    newProductPromotions: firstCards(
      newItems.filter(({ deal }) => deal?.percent === NEW_ITEMS_PERCENT_OFF),
      call,
    ),
    newProductDiscount: NEW_ITEMS_PERCENT_OFF,
    recommendedForYou: customer ? firstCards(youMayLike(call), call) : [],
    batchDiscount: customer?.batchDiscount ?? 0,
  };
}

/** Returns the last part of the home page: categories for recommendations, and the browsing history. */
export const homeOtherRecord = (call: Call): HomeOtherData => ({
  showCategoryNames: recommendationCategories(call),
  historyList: firstCards(recentlyViewed(call), call),
});

/** Returns the first part of the home page: navigation, banners, coupons and flash deals. */
export function homeRecord(call: Call): HomeData {
  const { customer, currency } = call;
  const flash = productListTarget({ areaType: AreaType.DailyDeals });
  return {
    appCurrency: currency,
    navigationLists: withTranslatedTitles(navigation, call),
    adses: localizeAds([...bannerAds.slice(0, 5), bargainsAd], call),
    smallBanners: localizeAds(bannerAds.slice(5, 10), call),
    coupons: customer?.advertisedCoupons.length
      ? customer.advertisedCoupons.map((code) => couponRecord(code, currency))
      : undefined,
    nowTime: dateIn(0),
    homeAds: customer?.isNew ? couponAds(call) : undefined,
    flashDeals: firstCards(findProducts(flash, call), call),
    totalSecond: FLASH_SECONDS - (Math.floor(Date.now() / 1000) % FLASH_SECONDS),
    special: { cond: flash, url: '/flash-deals' },
  };
}

const couponAds = ({ lang, currency }: Call): HomeCouponAds => ({
  img: adUrl('ad-coupons.webp', lang),
  bgColor: '#fff6f0',
  textColor: '#c54800',
  coupons: ['BEADS5', 'SHINE10', 'SOON15'].map((code) => ({
    code,
    img: couponPicture(code, false, lang, currency),
    activeImg: couponPicture(code, true, lang, currency),
  })),
});

export const promotionRecord = (call: Call): PromotionHomeData => ({
  adses: localizeAds([...bannerAds.slice(5, 7), stockUpAd, ...bannerAds.slice(7, 9)], call),
  recommendCategories: categories.slice(0, 8).map(({ id, name }) => ({
    imageUrl: adUrl(`department-${id}.webp`, call.lang),
    title: translate(name, call.lang),
    url: categoryUrl(name, id),
    cond: productListTarget({ categoryId: id, areaType: AreaType.Promotion }),
  })),
});

/** Categories for European customers, grouped by the titles of the app's pictures. */
const STOCK_UP_CATEGORIES: Record<string, string[]> = {
  'Jewelry Beads': ['Glass Beads', 'Gemstone Beads', 'Pearls', 'Seed Beads'],
  'Jewelry Findings': ['Jewelry Findings', 'Charms & Pendants'],
  'Jewelry & Watches': ['Finished Pieces', 'Packaging & Display'],
  'Stringing Materials': ['Chain, Cord & Wire', 'Tools & Storage'],
};

export const euThemeRecord = (call: Call): EuThemeData => ({
  recentlyVieweds: firstCards(recentlyViewed(call), call),
  frequentlyPurchased: firstCards(boughtBefore(call), call),
  categoryList: Object.entries(STOCK_UP_CATEGORIES).map(([categoryName, names]) => ({
    categoryName: translate(categoryName, call.lang),
    absList: departmentsNamed(...names).map(({ id, name }) => ({
      title: translate(name, call.lang),
      cond: productListTarget({ categoryId: id }),
    })),
  })),
});
