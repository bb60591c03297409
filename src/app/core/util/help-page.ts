import { BrowserOpener } from './browser-opener';
import { CommonUtils } from './common-utils';

/** Shows an article of the shop's help centre above the app: openHelpPage('articleId=189&categoryId=10'). */
export function openHelpPage(article: string): void {
  BrowserOpener.open(`${CommonUtils.getSiteWeb()}/HelpCenter/HelpDetail?${article}`);
}
