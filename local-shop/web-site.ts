import { LANGUAGES } from '../src/app/core/languages';
import type { Currency } from '../src/app/core/records/session';
import type { DeepLinkTarget } from '../src/app/core/records/start';
import { AreaType } from '../src/app/core/search/area-type';
import type { SearchCond } from '../src/app/core/search/search-cond';
import { products } from './catalogue';

const LIST_TARGET = 0;
const PRODUCT_TARGET = 1;
const SIGN_IN_TARGET = 2;
const PAGE_TARGET = 3;
const HOME_TARGET: DeepLinkTarget = { type: 4 };

/** Returns a search condition with the usual page and sort order. */
const condition = (wanted: Partial<SearchCond>) => ({ page: 1, sort: 8, ...wanted }) as SearchCond;
const list = (wanted: Partial<SearchCond>) => ({ type: LIST_TARGET, cond: condition(wanted) });
const page = (appUrl: string, paramMap?: Record<string, string>) => ({ type: PAGE_TARGET, appUrl, paramMap });

function productPage(code: string, query: Record<string, string>): DeepLinkTarget {
  const found = products.find((product) => product.code === code.toUpperCase());
  return found ? { type: PRODUCT_TARGET, param: found.id, paramMap: query } : HOME_TARGET;
}

/** Pages of the web site by path. The first matching pattern is used. */
const PAGES: [RegExp, (found: string, query: Record<string, string>) => DeepLinkTarget][] = [
  [/^\/p\/(\w+)$/, productPage],
  [/-c(\d+)\.html$/, (id) => list({ categoryId: Number(id) })],
  [/^\/search/, (_, { keyword = '' }) => list({ areaType: AreaType.SearchArea, keyword })],
  [/^\/new-arrivals/, () => list({ areaType: AreaType.NewArrivals })],
  [/^\/best-sellers/, () => list({ areaType: AreaType.BestSellers, sort: 11 })],
  [/^\/clearance/, () => list({ areaType: AreaType.Closeout })],
  [/^\/flash-deals/, () => list({ areaType: AreaType.DailyDeals })],
  [/^\/promotion/, () => list({ type: 1 })],
  [/^\/customer\/signin/, () => ({ type: SIGN_IN_TARGET })],
  [/^\/customer\/register/, () => ({ type: SIGN_IN_TARGET, param: 'jsregister' })],
  [/^\/customer\/coupons/, () => page('coupon')],
  [/^\/free-coupons/, () => page('coupon-index')],
  [/^\/gift-cards/, () => page('gift-card')],
  [/^\/customer\/orders/, () => page('order-list')],
  [/^\/special-bargains-for-you/, () => page('spec-barg')],
  [/^\/newusers/, () => page('new-user')],
  [/^\/invite-friends/, () => page('invite-user')],
  [/^\/shipping-offers/, () => page('help-freight-activity')],
  [/^\/advertisement/, () => page('ads-coupon')],
  [/^\/eu-import/, () => page('eu-theme')],
  [/^\/newsletter\/unsubscribe/, (_, query) => page('cancel-mail', query)],
  [/^\/projects\/(\d+)/, (projectId) => page('discovery-info', { projectId })],
  [/^\/cart/, () => page('cart')],
];

/** Returns the page of the app that corresponds to a URL of the web site. Unknown URLs open the home page. */
function targetOf(url: string | undefined): DeepLinkTarget {
  if (!url || !URL.canParse(url, 'https://www.zorvani.test')) return HOME_TARGET;
  const { pathname, searchParams } = new URL(url, 'https://www.zorvani.test');
  const path = pathname.toLowerCase();
  for (const [pattern, createTarget] of PAGES) {
    const found = pattern.exec(path);
    if (found) return createTarget(found[1], Object.fromEntries(searchParams));
  }
  return HOME_TARGET;
}

export const linkTarget = (url: string | undefined, ac: Currency): DeepLinkTarget => ({ ...targetOf(url), ac });

/** Returns the language of the URL's subdomain, if it has one. */
export const linkLanguage = (url: string) => LANGUAGES.find((lang) => new URL(url).hostname.startsWith(`${lang}.`));

/** Returns the link's target as a search condition, or undefined for the home page. */
export function linkCond(url: string | undefined): SearchCond | undefined {
  const { type, cond, param, appUrl } = targetOf(url);
  if (type === LIST_TARGET) return cond;
  const routes: Record<number, string | undefined> = {
    [PRODUCT_TARGET]: `product/detail?productId=${param}`,
    [SIGN_IN_TARGET]: 'tabs/myaccount',
    [PAGE_TARGET]: appUrl,
  };
  return routes[type] ? condition({ type: 4, appRoutePath: routes[type] }) : undefined;
}
