import { BrowserOpener } from './browser-opener';
import { CommonUtils } from './common-utils';

/** Shows a page of the shop's help centre above the app, mostly an article: openHelpPage('articleId=189&categoryId=10'). */
export function openHelpPage(query: string, page: 'HelpDetail' | 'HelpAsk' | 'HelpCategory' = 'HelpDetail'): void {
  BrowserOpener.open(`${CommonUtils.getSiteWeb()}/HelpCenter/${page}${query && '?'}${query}`);
}
