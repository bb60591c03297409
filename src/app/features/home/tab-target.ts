import { LinkTarget } from '../../core/search/link-target';
import { SearchCond } from '../../core/search/search-cond';
import { settings } from '../../core/settings';
import { CommonUtils } from '../../core/util/common-utils';
import { isAppRoute } from '../../core/util/open-page';

/** What a navigation tab does: it shows something in place of the home content, or leads away. */
export interface TabTarget {
  content?: 'list' | 'promotion' | 'brands';
  /** A page of the app. */
  route?: string;
  /** A web address. */
  web?: string;
}

export function tabTarget(cond: Partial<SearchCond> = {}): TabTarget {
  const type = Number(cond.type);
  const path = cond.appRoutePath;
  if (type === LinkTarget.Promotion) return { content: 'promotion' };
  if (type === LinkTarget.WebPage) return { web: webAddress(path ?? '') };
  if (type !== LinkTarget.AppPage || !isAppRoute(path)) return { content: 'list' };
  return path.includes('brand-list') ? { content: 'brands' } : { route: path };
}

/** A path alone is one of the shop's web site in the customer's language. */
function webAddress(path: string): string {
  return path.includes(settings.webDomain) ? path : new URL(path, `${CommonUtils.getSiteWeb()}/`).href;
}
