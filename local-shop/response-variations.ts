import { createHash } from 'node:crypto';
import { TELLING } from '../src/app/core/http/without-nulls';
import { isRefusal, ResponseState } from '../src/app/core/response-state';

/** No state of the shop's has this number. */
const UNKNOWN_STATE = 4711;

/**
 * Where the app has to be content with more than one answer. With a seed the shop answers now in one way, now in another, the
 * same each time for the same seed.
 */
const ENDPOINTS = {
  /** Nobody reads the answer, unless it tells of a new wish list: whatever comes says that it is done. */
  unread: [
    'cart/moveToWishListApp',
    'cart/remove',
    'checkout/saveDulicateOrderBtn',
    'checkout/selectAddress',
    'coupon/recordGetCoupon',
    'customer/customerApplyOpenVip',
    'customer/delBrowsingHistoryByPid',
    'customer/keepInCash',
    'customer/mergeCustomerRecently',
    'customer/receiveMessage',
    'customer/refundRequest',
    'customer/saveToken',
    'customer/updateCustomerCurrencyLang',
    'index/addPointTask',
    'index/appLoginDataRecording',
    'index/jslogs',
    'index/pageLoadTracking',
    'index/recordForcedUpdateInfo',
    'index/updateDeepLinkUrlIsOpen',
    'index/uploadAppTrackInfo',
    'order/compressImages',
    'order/compressTestReports',
    'order/keepWaiting',
    'payment/addPaypalAddrsssErrorLog',
    'payment/doCashAndCoupon',
    'payment/recordPayoneerLogs',
    'payment/updateOrderShippingAddress',
    'product/addRecycleBinWish',
    'product/addToBrandsFavorite',
    'product/deleteBrandsFavorite',
    'product/deleteCartRecycleBin',
    'product/deleteWishRecycleBin',
    'product/requestMoreInformation',
    'replacement/deleteReplacement',
    'thirdLogin/bindToCustomer',
    'ticket/saveTicketAttachmentRecord',
    'wishlist/addToWishListApp',
    'wishlist/batchAddToWishList',
    'wishlist/wishListAddLog',
  ],
  /** Whatever is true is a yes. */
  truth: ['customer/delCustomerAddress'],
  /** 0 is a yes, and every other number a no. */
  zero: [
    'checkout/createCouponOrder',
    'checkout/duplicateOrder',
    'checkout/freightRebateInfo',
    'checkout/searchShippingAddressSetting',
    'customer/firstLoginAppToCoupon',
    'customer/getThirdLoginOpen',
    'customer/vipPopUp',
    'help/saveHelpUs',
    'index/addFavoriteVideo',
    'index/cancelMail',
    'index/findVideoFavorite',
    'index/getPrivacyPolicyState',
    'index/increasedPointTask',
    'index/inspirationProjects',
    'index/removeFavoriteVideo',
    'index/removeInspirationLike',
    'order/cancel',
    'order/confirmReceive',
    'order/reOrder',
    'order/review',
    'payment/setExpressCheckout',
    'product/showAddWishList',
    'replacement/checkReplacement',
    'ticket/addTicket',
  ],
  /** What it brings counts, whatever its state. */
  data: [
    'cart/addGiftToCart',
    'cart/recoverProductInRecycleBin',
    'customer/getOldWithNewImg',
    'index/addInspirationLike',
    'index/getPointTask',
    'index/hotCategory',
    'index/likeCategoryName',
    'index/urlParse',
    'index/videoList',
    'payment/getPayoneerUrl',
    'product/getBrandList',
    'product/getWishIdNames',
    'product/getWishLists',
    'product/inStockNotice',
    'product/saveLikeImage',
    'product/uploadSimileSearchImg',
  ],
  /** Nothing may be said of nothing. */
  nothing: [
    'cart/getSensitiveProductIds',
    'checkout/addressList',
    'coupon/getNewPlatformCoupons',
    'customer/customerAddressBook',
    'customer/getAppSignInInfo',
    'customer/getBalance',
    'customer/getInviteActivity',
    'index/getCouponIndex',
    'index/getNewCustomerProducts',
    'index/getNotification',
    'index/hotCategories',
    'index/init',
    'index/inspirationList',
    'index/inspirProject',
    'index/searchHelp',
    'index/suggestion',
    'myAccount/canceledProducts',
    'myAccount/newHistoryBrowsing',
    'myAccount/onlyForYouList',
    'myAccount/purchaseHistory',
    'myAccount/shippingDiscountOnlyForYou',
    'myAccount/stockNoticeProducts',
    'order/getAllItemProductInfo',
    'order/newTracking',
    'product/getBrandsFavorite',
    'product/getFeaturedReviews',
    'product/getImageList',
    'product/getQuestionList',
    'product/getRecentlyVieweds',
    'product/getRecycleBinCartProducts',
    'product/getRecycleBinWishProducts',
    'product/loadHomeAlsolike',
    'product/tooFewResults',
    'replacement/freeShippingMethodInReplacement',
    'replacement/shoppingCartStockProduct',
    'replacement/showStockProduct',
    'replacement/wishListStockProduct',
    'ticket/ticketlist',
    'wishlist/wishListDirHome',
    'wishlist/wishListDirs',
  ],
  /** A list without an order of its own. */
  unordered: [
    'cart/findProductIdListByCartId',
    'cart/getSensitiveProductIds',
    'checkout/addressList',
    'country/getAllCountry',
    'customer/customerAddressBook',
    'wishlist/wishListDirs',
  ],
} satisfies Record<string, string[]>;

type Kind = keyof typeof ENDPOINTS;

interface ResponseRecord {
  state?: number;
  message?: string;
  datas?: unknown[];
  total?: number;
}

/** Nothing stands in it that a customer could see: no text, no field, no row of a page. Some pages only count. */
const isEmpty = (response: unknown) => {
  if (response == null || response === '') return true;
  if (typeof response !== 'object') return false;
  const { datas = response, total } = response as ResponseRecord;
  return !total && !Object.keys(datas).length;
};

/** How the shop says what it is free to say in several ways. */
export class ResponseVariations {
  /** What becomes of a field that is empty. */
  private readonly emptyFields: 'left out' | 'null' | 'kept';

  /** @param seed without one, everything is answered in the usual way */
  constructor(private readonly seed?: string) {
    this.emptyFields = this.choose('empty fields', ['left out', 'null', 'kept']);
  }

  /** The answer, or another one that means the same. */
  vary(endpoint: string, response: unknown): unknown {
    const is = (kind: Kind) => (ENDPOINTS[kind] as string[]).includes(endpoint);
    const { state, message } = (response ?? {}) as ResponseRecord;
    const successStates = [0, ResponseState.Success, UNKNOWN_STATE];
    if (is('unread') && !isRefusal(state) && !message) {
      return this.choose(endpoint, [
        response,
        null,
        {},
        'OK',
        true,
        ...successStates.map((number) => ({ state: number })),
      ]);
    }
    if (is('truth') && response) return this.choose(endpoint, [response, 1, 'OK', { state: ResponseState.Success }]);
    if (is('nothing') && (!response || isEmpty(response))) return this.choose(endpoint, [response, null]);
    if (is('unordered') && Array.isArray(response)) return this.choose(endpoint, [response, response.toReversed()]);
    if (is('data') && !isRefusal(state))
      return { ...(response as object), state: this.choose(endpoint, successStates) };
    if (is('zero') && state)
      return { ...(response as object), state: this.choose(endpoint, [state, -1, UNKNOWN_STATE]) };
    return response;
  }

  /** For `JSON.stringify`. As many servers do, the shop mostly leaves out what is empty. A list keeps its places. */
  jsonReplacer() {
    const { emptyFields } = this;
    return function (this: unknown, key: string, value: unknown): unknown {
      if (!isEmpty(value) || !key || Array.isArray(this) || TELLING.includes(key) || emptyFields === 'kept')
        return value;
      return emptyFields === 'null' ? null : undefined;
    };
  }

  /** One of the ways, the first without a seed. */
  private choose<T>(key: string, variants: T[]): T {
    if (!this.seed) return variants[0];
    return variants[createHash('sha1').update(`${this.seed} ${key}`).digest().readUInt32BE() % variants.length];
  }
}
