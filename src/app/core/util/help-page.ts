import { BrowserOpener } from './browser-opener';
import { CommonUtils } from './common-utils';

const PAGES = {
  ask: 'HelpAsk',
  askForGoods: 'HelpAsk?paLb=Rec_Search_Need',
  questions: 'HelpCategory?categoryId=8',
  payment: 'HelpCategory?categoryId=11',
  delivery: 'HelpCategory?categoryId=15',
  photosOfWork: 'HelpCategory?categoryId=18',

  oneAccount: 'HelpDetail?articleId=5&categoryId=1',
  oneAccountInItaly: 'HelpDetail?articleId=5&categoryId=15',
  terms: 'HelpDetail?articleId=119&categoryId=1',
  privacy: 'HelpDetail?articleId=127',
  sizes: 'HelpDetail?articleId=40&articleIndex=1',
  repacking: 'HelpDetail?articleId=11&articleIndex=1',
  afterPaying: 'HelpDetail?articleId=11&categoryId=4',
  onTimeService: 'HelpDetail?articleId=182&categoryId=14',
  onTimePromise: 'HelpDetail?articleId=182&categoryId=13',
  replacements: 'HelpDetail?articleId=121&articleIndex=10',
  duties: 'HelpDetail?articleId=189&categoryId=10',
  swissDuties: 'HelpDetail?articleId=188&categoryId=10',
  shippingDiscount: 'HelpDetail?articleId=165&categoryId=15',
  shippingOffers: 'HelpDetail?articleId=142&categoryId=14',
  freeGift: 'HelpDetail?articleId=154&articleIndex=3',
  coupons: 'HelpDetail?articleId=7&categoryId=2',
  points: 'HelpDetail?articleId=135&categoryId=2',
  memberLevels: 'HelpDetail?articleId=58',
  customersShow: 'HelpDetail?articleId=137&articleIndex=1',
};

export type HelpPage = keyof typeof PAGES;

export function openHelpPage(page: HelpPage): void {
  open(PAGES[page]);
}

export function openHelpArticle(id: number, categoryId: number): void {
  open(`HelpDetail?articleId=${id}&categoryId=${categoryId}`);
}

function open(page: string): void {
  BrowserOpener.open(`${CommonUtils.getSiteWeb()}/HelpCenter/${page}`);
}
