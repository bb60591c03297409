import { openHelpPage } from '../../core/util/help-page';

/** Articles of the shop's web site that the cart refers to. */
const ARTICLES = {
  freeGift: 'articleId=154&articleIndex=3',
  shippingDiscount: 'articleId=165&categoryId=15',
};

export function openHelpArticle(article: keyof typeof ARTICLES): void {
  openHelpPage(ARTICLES[article]);
}
