import { BrowserOpener } from '../../core/util/browser-opener';
import { CommonUtils } from '../../core/util/common-utils';

/** Articles of the shop's web site that the cart refers to. */
const ARTICLES = {
  onTimeService: 'articleId=182&categoryId=14',
  freeGift: 'articleId=154&articleIndex=3',
  shippingDiscount: 'articleId=165&categoryId=15',
};

export function openHelpArticle(article: keyof typeof ARTICLES): void {
  BrowserOpener.open(`${CommonUtils.getSiteWeb()}/HelpCenter/HelpDetail?${ARTICLES[article]}`);
}
