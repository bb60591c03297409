import { builtInDictionaries, Dictionary } from '../i18n/built-in-dictionaries';
import { Currency, Customer, GlobalNotice } from '../records/session';
import { EventBus } from './event-bus';
import type { UpdatePrompt } from './update-prompt';

/** State of the session, in one object that pages, services and REST clients read and write directly. */
export class ClientInfo {
  static readonly instance = new ClientInfo();

  customer?: Customer;
  /** Customer whose pages are still open after the server has ended the session. */
  expiredCustomerId?: number;
  /** Login token. A token without a customer record doesn't count as signed in. */
  loginInfo?: string;
  /** Id of the visitor, who owns the cart before a sign-in. */
  cookieCustomerId?: number;

  lang = 'en';
  /**
   * Language of the app link that started the app. Takes precedence over the stored language and the server's guess, until
   * the customer chooses a language or signs in.
   */
  linkLang?: string;
  /** The server's dictionaries by language. Until they are loaded, the built-in ones. */
  langMap: Record<string, Dictionary> = { ...builtInDictionaries };
  /** Texts that the server's dictionaries don't have, by language. */
  readonly appDictionaries: Record<string, Dictionary> = {};
  currency: Currency = this.defaultCurrency;
  /** Header `zv-appfilter` of each request: "open" after an app link that contains "appfilter", or else empty. */
  appfilter = '';

  /** Number of cart lines. */
  cartNum = 0;
  unreadMsgNum = 0;
  /** Cart lines selected for checkout. If undefined, the server decides. */
  checkedItemIds?: number[] = [];
  /** Cart lines that the visitor had selected before signing in. */
  visitorCheckedCartIds?: number[];
  /** Coupons and gift cards that the customer has chosen for this order. If undefined, the server proposes some. */
  ckCouponCode?: string[];
  /** Whether the customer wants to pay with the cash balance. If undefined, the balance is used. */
  isUseCash?: boolean;
  /** Free gift that the customer has chosen or refused. If undefined, the order gets a gift when it qualifies. */
  giftChoice?: { productId: number; isRefused: boolean };
  /** What the customer has written to the shop about this order. */
  orderRemark = '';
  /** The customer's discount on all products. 0: none, 1 to 99: percent off, 100: VIP price. */
  batchDiscount = 0;
  /** Layout of product lists. 1: two columns, 0: one product per row. */
  listMode = 0;

  /** Whether crystals are marked with their brand for this customer. */
  hadBuyJbac = false;
  payPalNoSupportCurr?: string[];
  /** Whether products that are not in stock are marked as pre-orders. */
  isOvertimePaymentSwitch = false;
  /** Not used yet. */
  isNewImgSearch = false;
  /** Not used yet. */
  openShippingGroup = false;
  /** Not used yet. */
  showFreeShipping = false;
  /** Whether the app starts at the promotion page. That page resets it; nothing sets it yet. */
  initToPromotionIndex = false;
  readonly maxProductQty = 9999;
  /** For a message to customer service. */
  maxSendPictureNum = 5;
  globalNotification?: GlobalNotice[];
  /** Update prompt that is shown above the tabs. */
  update?: UpdatePrompt;

  isFirstOpenApp = false;
  /** Calls of `newUserSkipCountDown()` left until the page for new customers opens. Only used at the app's first start. */
  latch = 3;
  appVersion = '0.0.0';
  deviceModel = 'browser';
  /** Push registration token. */
  appToken?: string;

  readonly zvEvent = new EventBus();

  get customerId(): number | undefined {
    return this.customer?.id;
  }

  get currencyId(): number {
    return this.currency.id;
  }

  get defaultCurrency(): Currency {
    return { id: 1, code: 'USD', name: 'US Dollar', rate: 1, sign: 'US $', scale: 2 };
  }

  get getCurrentCheckedItemIds(): number[] {
    return [...(this.checkedItemIds ?? [])];
  }

  set language(lang: string) {
    this.lang = lang;
  }

  /** Id of the signed-in customer, or else `expiredCustomerId`. */
  get lastCustomerId(): number | undefined {
    return this.customerId ?? this.expiredCustomerId;
  }

  isLogin(): boolean {
    return this.customerId != null;
  }

  /** Id for cart and wish-list requests: the customer's, or else the visitor's. */
  getCartCustomerId(): number | undefined {
    return this.customerId ?? this.cookieCustomerId;
  }
}
