import { SearchCond } from '../search/search-cond';
import { Currency, Customer, GlobalNotice } from './session';

/** Data of the customer and settings, loaded at the start. */
export interface CustomerInitInfo {
  appCurrency: Currency;
  /** Codes of currencies that PayPal doesn't accept. */
  payPalNoSupportCurr?: string[];
  /** Whether products that are not in stock are marked as pre-orders. */
  isOvertimePaymentSwitch?: boolean;
  /** Not used yet. */
  isNewImgSearch?: boolean;
  /** Maximum number of pictures in a message to customer service. */
  maxSendPictureNum?: number;
  /** Id of the visitor. */
  cookieCustomerId?: number;
  notifications?: GlobalNotice[];
  /** Missing if the login token is not valid. */
  customerResponse?: { customer?: Customer; cartNum: number; hadBuyJbac: boolean } | null;
  /** Whether to measure conversions of this customer on the phone. */
  googleAds?: boolean;
}

/** Language and currency that the server guesses from the IP address. */
export interface SiteByIpResult {
  /** A language code. */
  site: string;
  /** May contain only the id. */
  appCurrency: Partial<Currency>;
}

/** Currency and language of the customer's account. */
export interface CurrencyAndLanguage {
  appCurrency: Currency;
  /** A language code. */
  site: string;
}

/** Target of an app link. */
export interface DeepLinkTarget {
  /** The currency to switch to. */
  ac?: Currency;
  /** 0: product list, 1: product, 2: sign-in or registration, 3: app route, others: home tab. */
  type: number;
  cond?: SearchCond;
  /** The product id, or "jsregister" for registration. */
  param?: number | string;
  paramMap?: Record<string, string | number> | null;
  appUrl?: string;
  /** Only for a link that was opened before the app was installed. */
  lang?: string;
}
