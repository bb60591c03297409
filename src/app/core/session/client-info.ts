import { builtInDictionaries, Dictionary } from '../i18n/built-in-dictionaries';
import { Currency, Customer, GlobalNotice } from '../records/session';
import { EventBus } from './event-bus';
import type { UpdatePrompt } from './update-prompt';

/**
 * Who is using the app and how. One object for the whole run: pages, services and REST clients read and write its
 * fields directly. What must survive a restart is stored by `StorageService`.
 */
export class ClientInfo {
  static readonly instance = new ClientInfo();

  customer?: Customer;
  /** Whose pages are still open, after the shop has ended a session in the middle of a visit. */
  expiredCustomerId?: number;
  /** Login token; without a customer record it does not count as signed in. */
  loginInfo?: string;
  /** Visitor id: owner of a visitor's cart. */
  cookieCustomerId?: number;

  lang = 'en';
  /** Language named by an app link: wins over the stored and the site language at the home page's start. */
  linkLang?: string;
  langMap: Record<string, Dictionary> = { ...builtInDictionaries };
  /** What the app itself has to say, by language: no shop has it in its dictionaries. */
  readonly appDictionaries: Record<string, Dictionary> = {};
  currency: Currency = this.defaultCurrency;
  /** "open" once an app link held the word appfilter. */
  appfilter = '';

  cartNum = 0;
  unreadMsgNum = 0;
  /** Cart lines ticked for checkout; absent means that the server decides. */
  checkedItemIds?: number[] = [];
  /** Lines that the visitor had ticked before signing in. */
  visitorCheckedCartIds?: number[];
  /** Coupons and gift cards that the customer chose for this order; absent until then, and the shop proposes some. */
  ckCouponCode?: string[];
  /** Whether the customer wants to pay with the cash balance; absent until they said so, and then it pays along. */
  isUseCash?: boolean;
  /** The free gift that the customer chose or refused; absent until they said so, and then there is one when it is earned. */
  giftChoice?: { productId: number; isRefused: boolean };
  /** 0 none, 1 to 99 percent off, 100 the VIP price. */
  batchDiscount = 0;
  /** 1 two columns, 0 one row per product. */
  listMode = 0;

  hadBuyJbac = false;
  payPalNoSupportCurr?: string[];
  isOvertimePaymentSwitch = false;
  isNewImgSearch = false;
  /** A switch of the shop, as home and orders bring it. No page of today asks for it. */
  openShippingGroup = false;
  showFreeShipping = false;
  /** For whoever lets the app begin at the promotion page, which takes it back. */
  initToPromotionIndex = false;
  readonly maxProductQty = 9999;
  maxSendPictureNum = 5;
  globalNotification?: GlobalNotice[];
  /** An update of the app that lies over the tabs, and keeps the side menu shut. */
  update?: UpdatePrompt;

  isFirstOpenApp = false;
  /** Countdown to the new-customer page on a first start. */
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

  /** A copy, which the sign-in calls send along. */
  get getCurrentCheckedItemIds(): number[] {
    return [...(this.checkedItemIds ?? [])];
  }

  set language(lang: string) {
    this.lang = lang;
  }

  /** The customer whose things may be on the screen. */
  get lastCustomerId(): number | undefined {
    return this.customerId ?? this.expiredCustomerId;
  }

  isLogin(): boolean {
    return this.customerId != null;
  }

  /** The owner of cart and wish-list calls: the customer, else the visitor. */
  getCartCustomerId(): number | undefined {
    return this.customerId ?? this.cookieCustomerId;
  }
}
