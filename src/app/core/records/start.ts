import { SearchCond } from '../search/search-cond';
import { Currency, Customer, GlobalNotice } from './session';

/** What the app learns about its customer at the start. */
export interface CustomerInitInfo {
  appCurrency: Currency;
  /** Codes of the currencies that PayPal does not take. */
  payPalNoSupportCurr?: string[];
  isOvertimePaymentSwitch?: boolean;
  isNewImgSearch?: boolean;
  maxSendPictureNum?: number;
  cookieCustomerId?: number;
  notifications?: GlobalNotice[];
  /** Only for a login token that the server knows. */
  customerResponse?: { customer?: Customer; cartNum: number; hadBuyJbac: boolean } | null;
  /** Measure conversions of this customer on the device. */
  googleAds?: boolean;
}

/** The shop's guess from the network address. */
export interface SiteByIpResult {
  /** A language code. */
  site: string;
  /** At least its id. */
  appCurrency: Partial<Currency>;
}

/** Currency and language that the customer's account keeps. */
export interface CurrencyAndLanguage {
  appCurrency: Currency;
  /** A language code. */
  site: string;
}

/** Where a link into the app leads. */
export interface DeepLinkTarget {
  /** The currency to switch to. */
  ac?: Currency;
  /** 0 product list, 1 product, 2 sign-in or registration, 3 app route, anything else the home tab. */
  type: number;
  cond?: SearchCond;
  /** The product id, or "jsregister" for registration. */
  param?: number | string;
  paramMap?: Record<string, string | number> | null;
  appUrl?: string;
  /** Only of a link followed before the app was installed. */
  lang?: string;
}
