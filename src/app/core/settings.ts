import type { SocialSignInIds } from '../platform/social-sign-in';
import { Language, LANGUAGES } from './languages';

/** Company and address are translated, all other texts are shown as they are. */
export interface Contact {
  email: string;
  company?: string;
  address?: string;
  /** Phone numbers by language. `lines` are the opening hours. */
  phones: Record<string, { number: string; place?: string; lines: string[] } | undefined>;
}

/** Values of `state` in responses of `local-shop/`, the server for development. A real server has its own. */
export const DEFAULT_RESPONSE_STATES = {
  Success: 1,
  SystemError: 500,

  // adding a product to the cart
  ProductOffShelf: 1001,
  NeedLogin: 1002,
  StockNotEnough: 1003,

  /** The customer already has a wish list with this name. */
  NameExists: 1101,

  // adding a coupon
  CouponAlreadyAdded: 1201,
  CouponAlreadyUsed: 1202,
  CouponNotEligible: 1203,
  /** `message` is the date from which it is valid. */
  CouponNotStarted: 1204,
  /** `message` is the minimum value of the goods. */
  CouponMinAmount: 1205,
  /** `message` names the products or customers for which it is valid. */
  CouponRestricted: 1206,

  // saving an address
  /** Together, first and last name have more than 35 characters. */
  NameTooLong: 1301,
  /** The response contains the corrected address. */
  AddressCorrected: 1302,
  /** Only companies may import into this country. */
  CompanyRequired: 1303,

  // checking out and ordering
  /** Returned by the check of the cart, if it can't be ordered as it is. */
  BackToCart: 1401,
  /** As `BackToCart`, but returned when the order is placed. */
  OrderBackToCart: 1402,
  ShipAddressInvalid: 1403,
  BillAddressInvalid: 1404,
  /** The order was created, and nothing is left to pay. */
  OrderPaid: 1405,
  OrderToPay: 1406,
  /** The order was created, but not paid. */
  PayPalExpressError: 1407,
  /** Goods or amounts have changed, so the checkout must be loaded again. */
  ReloadCheckout: 1408,
  /** `data` is a postal code that fits the address, if known. */
  ZipCodeMismatch: 1409,

  /** Wrong code for the confirmation of a new e-mail. */
  WrongVerifyCode: 1501,
  /** The customer has already claimed the points for today's visit. Not about signing in to the account. */
  AlreadySignedIn: 1502,
};

/** Settings of the shop for which the app was built, see `settings.example.json`. */
export interface Settings {
  /** Base URL of the REST server, with a trailing "/". */
  serverUrl: string;
  apiKey: string;
  /** The server's RSA public key: Base64 of its DER SubjectPublicKeyInfo. */
  publicKey: string;
  /** Without "www". */
  webDomain: string;
  states: typeof DEFAULT_RESPONSE_STATES;
  /** URL of the web site by language, without a trailing "/". */
  webSites: Record<Language, string>;
  /** Hosts of two shops where the customer can use the same account. */
  sisterShops: [string, string];
  /** Suggested by e-mail fields, in this order. */
  emailDomains: string[];
  contact: Contact;
  /** If missing, customers can't sign in with a social account. */
  socialSignIn?: SocialSignInIds;
  paypalScript: string;
  /** URL of the notice on import duties for small parcels. */
  euNotice?: string;
}

declare const ZV_SETTINGS: Settings | undefined;

const defaults: Settings = {
  serverUrl: '/',
  apiKey: '',
  publicKey: '',
  webDomain: 'zorvani.test',
  states: DEFAULT_RESPONSE_STATES,
  webSites: Object.fromEntries(
    LANGUAGES.map((lang) => [lang, `https://${lang === 'en' ? 'www' : lang}.zorvani.test`]),
  ) as Record<Language, string>,
  sisterShops: ['selected.zorvani.test', 'studio.zorvani.test'],
  emailDomains: ['gmail.com', 'zorvani.test'],
  contact: { email: 'service@zorvani.test', phones: {} },
  paypalScript: '/paypal/sdk/js',
};

// `local-shop/` imports this file without a build, so the constant is missing there
export const settings: Settings = typeof ZV_SETTINGS === 'object' ? ZV_SETTINGS : defaults;

/** Whether the host belongs to the shop's web site, in any language. */
export const isWebSiteHost = (hostname: string): boolean => `.${hostname}`.endsWith(`.${settings.webDomain}`);
