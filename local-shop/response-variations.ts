import { createHash } from 'node:crypto';
import { NULLABLE_FIELDS } from '../src/app/core/http/without-nulls';
import { isRefusal, ResponseState } from '../src/app/core/response-state';

/** A response state that neither the shop nor the app defines. */
const UNKNOWN_STATE = 4711;

/** Endpoints whose responses may vary, grouped by what may vary. The seed determines the variant. */
const ENDPOINTS = {
  /** The app ignores the response, except for a refusal or a message. Any other response means success. */
  bodyIgnored: [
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
  /** Any truthy value means success. */
  truthyIsSuccess: ['customer/delCustomerAddress'],
  /** State 0 means success, any other number means failure. */
  zeroIsSuccess: [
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
  /** The app uses the data and ignores the state, unless it is a refusal. */
  stateIgnored: [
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
  /** An empty response may be null instead. */
  nullIfEmpty: [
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
  /** The order of the list has no meaning. */
  anyOrder: [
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

/** Whether the response has nothing to show: no text, no field and no row. Some lists have no rows, but a total. */
const isEmpty = (response: unknown) => {
  if (response == null || response === '') return true;
  if (typeof response !== 'object') return false;
  const { datas = response, total } = response as ResponseRecord;
  return !total && !Object.keys(datas).length;
};

/** Varies responses in ways that the app must accept from a real server. */
export class ResponseVariations {
  /** How empty fields are sent. */
  private readonly emptyFields: 'left out' | 'null' | 'kept';

  /** @param seed determines the variants. Without a seed, the responses don't vary. */
  constructor(private readonly seed?: string) {
    this.emptyFields = this.choose('empty fields', ['left out', 'null', 'kept']);
  }

  /** Returns the response itself or an equivalent one. */
  vary(endpoint: string, response: unknown): unknown {
    const is = (kind: Kind) => (ENDPOINTS[kind] as string[]).includes(endpoint);
    const { state, message } = (response ?? {}) as ResponseRecord;
    const successStates = [0, ResponseState.Success, UNKNOWN_STATE];
    if (is('bodyIgnored') && !isRefusal(state) && !message) {
      return this.choose(endpoint, [
        response,
        null,
        {},
        'OK',
        true,
        ...successStates.map((number) => ({ state: number })),
      ]);
    }
    if (is('truthyIsSuccess') && response)
      return this.choose(endpoint, [response, 1, 'OK', { state: ResponseState.Success }]);
    if (is('nullIfEmpty') && (!response || isEmpty(response))) return this.choose(endpoint, [response, null]);
    if (is('anyOrder') && Array.isArray(response)) return this.choose(endpoint, [response, response.toReversed()]);
    if (is('stateIgnored') && !isRefusal(state))
      return { ...(response as object), state: this.choose(endpoint, successStates) };
    if (is('zeroIsSuccess') && state)
      return { ...(response as object), state: this.choose(endpoint, [state, -1, UNKNOWN_STATE]) };
    return response;
  }

  /** Returns a replacer for `JSON.stringify` that drops empty fields (default), sets them to null or keeps them. */
  jsonReplacer() {
    const { emptyFields } = this;
    return function (this: unknown, key: string, value: unknown): unknown {
      if (!isEmpty(value) || !key || Array.isArray(this) || NULLABLE_FIELDS.includes(key) || emptyFields === 'kept')
        return value;
      return emptyFields === 'null' ? null : undefined;
    };
  }

  /** Returns the variant that the seed selects for this key, or the first one without a seed. */
  private choose<T>(key: string, variants: T[]): T {
    if (!this.seed) return variants[0];
    return variants[createHash('sha1').update(`${this.seed} ${key}`).digest().readUInt32BE() % variants.length];
  }
}
