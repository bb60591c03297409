import { LANGUAGES } from '../src/app/core/languages';
import type { Currency } from '../src/app/core/records/session';
import type { DeepLinkTarget } from '../src/app/core/records/start';
import { AreaType } from '../src/app/core/search/area-type';
import type { SearchCond } from '../src/app/core/search/search-cond';
import { products } from './catalogue';

const LIST = 0;
const PRODUCT = 1;
const SIGN_IN = 2;
const ROUTE = 3;
const HOME: DeepLinkTarget = { type: 4 };

/** A condition names only what it wants. */
const condition = (wanted: Partial<SearchCond>) => ({ page: 1, sort: 8, ...wanted }) as SearchCond;
const list = (wanted: Partial<SearchCond>) => ({ type: LIST, cond: condition(wanted) });
const route = (appUrl: string, paramMap?: Record<string, string>) => ({ type: ROUTE, appUrl, paramMap });

function productPage(code: string, query: Record<string, string>): DeepLinkTarget {
  const found = products.find((product) => product.code === code.toUpperCase());
  return found ? { type: PRODUCT, param: found.id, paramMap: query } : HOME;
}

/** Pages of the web site: the first pattern that fits an address decides. */
const PAGES: [RegExp, (found: string, query: Record<string, string>) => DeepLinkTarget][] = [
  [/^\/p\/(\w+)$/, productPage],
  [/-c(\d+)\.html$/, (id) => list({ categoryId: Number(id) })],
  [/^\/search/, (_, { keyword = '' }) => list({ areaType: AreaType.SearchArea, keyword })],
  [/^\/new-arrivals/, () => list({ areaType: AreaType.NewArrivals })],
  [/^\/best-sellers/, () => list({ areaType: AreaType.BestSellers, sort: 11 })],
  [/^\/clearance/, () => list({ areaType: AreaType.Closeout })],
  [/^\/flash-deals/, () => list({ areaType: AreaType.DailyDeals })],
  [/^\/promotion/, () => list({ type: 1 })],
  [/^\/customer\/signin/, () => ({ type: SIGN_IN })],
  [/^\/customer\/register/, () => ({ type: SIGN_IN, param: 'jsregister' })],
  [/^\/customer\/coupons/, () => route('coupon')],
  [/^\/free-coupons/, () => route('coupon-index')],
  [/^\/gift-cards/, () => route('gift-card')],
  [/^\/customer\/orders/, () => route('order-list')],
  [/^\/special-bargains-for-you/, () => route('spec-barg')],
  [/^\/newusers/, () => route('new-user')],
  [/^\/invite-friends/, () => route('invite-user')],
  [/^\/shipping-offers/, () => route('help-freight-activity')],
  [/^\/advertisement/, () => route('ads-coupon')],
  [/^\/eu-import/, () => route('eu-theme')],
  [/^\/newsletter\/unsubscribe/, (_, query) => route('cancel-mail', query)],
  [/^\/projects\/(\d+)/, (projectId) => route('discovery-info', { projectId })],
  [/^\/cart/, () => route('cart')],
];

/** Where an address of the web site leads in the app. */
function wayTo(address: string | undefined): DeepLinkTarget {
  if (!address || !URL.canParse(address, 'https://www.zorvani.test')) return HOME;
  const { pathname, searchParams } = new URL(address, 'https://www.zorvani.test');
  const path = pathname.toLowerCase();
  for (const [pattern, way] of PAGES) {
    const found = pattern.exec(path);
    if (found) return way(found[1], Object.fromEntries(searchParams));
  }
  return HOME;
}

export const linkTarget = (address: string | undefined, ac: Currency): DeepLinkTarget => ({ ...wayTo(address), ac });

/** The language whose site the address is on, if it has one of its own. */
export const linkLanguage = (address: string) =>
  LANGUAGES.find((lang) => new URL(address).hostname.startsWith(`${lang}.`));

/** The same as a condition, for those who know nothing but conditions; none for the home page. */
export function linkCond(address: string | undefined): SearchCond | undefined {
  const { type, cond, param, appUrl } = wayTo(address);
  if (type === LIST) return cond;
  const routes: Record<number, string | undefined> = {
    [PRODUCT]: `product/detail?productId=${param}`,
    [SIGN_IN]: 'tabs/myaccount',
    [ROUTE]: appUrl,
  };
  return routes[type] ? condition({ type: 4, appRoutePath: routes[type] }) : undefined;
}
