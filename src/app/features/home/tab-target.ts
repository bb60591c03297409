import { LinkTarget } from '../../core/search/link-target';
import { SearchCond } from '../../core/search/search-cond';
import { settings } from '../../core/settings';
import { CommonUtils } from '../../core/util/common-utils';
import { isAppRoute } from '../../core/util/open-page';
import { parseUrl } from '../../platform/parse-url';

/** Content that replaces the home content, or another page. */
export interface TabTarget {
  content?: 'list' | 'promotion' | 'brands';
  route?: string;
  web?: string;
}

/**
 * Returns the target of a navigation tab: a product list, unless the search condition names the promotion, the brands, or a
 * page of the app or the web.
 */
export function tabTarget(cond: Partial<SearchCond> = {}): TabTarget {
  const type = Number(cond.type);
  const path = cond.appRoutePath;
  if (type === LinkTarget.Promotion) return { content: 'promotion' };
  if (type === LinkTarget.WebPage) return { web: toWebUrl(path ?? '') };
  if (type !== LinkTarget.AppPage || !isAppRoute(path)) return { content: 'list' };
  return path.includes('brand-list') ? { content: 'brands' } : { route: path };
}

/** Returns the URL of a web page. A path without a domain belongs to the shop's web site in the customer's language. */
function toWebUrl(path: string): string {
  const site = `${CommonUtils.getSiteWeb()}/`;
  return path.includes(settings.webDomain) ? path : (parseUrl(path, site)?.href ?? site);
}
