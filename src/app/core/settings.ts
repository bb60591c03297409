import type { SocialSignInIds } from '../platform/social-sign-in';
import { Language, LANGUAGES } from './languages';

/** How to reach the shop's people. Only the company's lines have translations. */
export interface Contact {
  email: string;
  company?: string;
  address?: string;
  /** By language, with the hours as they are shown. */
  phones: Record<string, { number: string; place?: string; lines: string[] } | undefined>;
}

/** How the shop may answer, with the local shop's numbers. A real one has its own. */
export const DEFAULT_RESPONSE_STATES = {
  /** Done. */
  Success: 1,
  SystemError: 500,

  // putting something into the cart
  ProductOffShelf: 1001,
  NeedLogin: 1002,
  StockNotEnough: 1003,

  /** The customer has a wish list of this name. */
  NameExists: 1101,

  // adding a coupon
  CouponAlreadyAdded: 1201,
  CouponAlreadyUsed: 1202,
  /** Not for this customer. */
  CouponNotEligible: 1203,
  /** `message` says from when. */
  CouponNotStarted: 1204,
  /** `message` says for how much. */
  CouponMinAmount: 1205,
  /** `message` says for what. */
  CouponRestricted: 1206,

  // saving an address
  /** First and last name have more than 35 characters. */
  NameTooLong: 1301,
  /** The answer has the address as the shop writes it. */
  AddressCorrected: 1302,
  /** Only companies may import into this country. */
  CompanyRequired: 1303,

  // checking out and ordering
  BackToCart: 1401,
  /** As `BackToCart`, from placing the order. */
  OrderBackToCart: 1402,
  ShipAddressInvalid: 1403,
  BillAddressInvalid: 1404,
  /** The order is there, and nothing is left to pay. */
  OrderPaid: 1405,
  /** The order is there. */
  OrderToPay: 1406,
  /** The order is there, but PayPal has not paid it. */
  PayPalExpressError: 1407,
  ReloadCheckout: 1408,
  /** `data` has the postal code that would fit. */
  ZipCodeMismatch: 1409,

  /** The number that confirms a new mail address. */
  WrongVerifyCode: 1501,
  /** Today's points are earned. */
  AlreadySignedIn: 1502,
};

/** What a build knows of its shop. The build script fills it; `settings.example.json` explains each value. */
export interface Settings {
  /** Base address of the REST server, with a final "/". */
  serverUrl: string;
  /** Sent in the header `zv-key`. */
  apiKey: string;
  /** The server's RSA public key: Base64 of its DER SubjectPublicKeyInfo. */
  publicKey: string;
  /** Domain of the shop's web site, without a host part: app links and push links are tested against it. */
  webDomain: string;
  /** The server's number for each state that it answers. */
  states: typeof DEFAULT_RESPONSE_STATES;
  /** The web site in each language, without a trailing "/". */
  webSites: Record<Language, string>;
  /** Web addresses of the two sister shops that share their accounts with this one. */
  sisterShops: [string, string];
  /** Mail domains that e-mail fields offer, in this order. */
  emailDomains: string[];
  contact: Contact;
  /** Ids of the app at Google and Facebook; without them there is no signing in with a social account. */
  socialSignIn?: SocialSignInIds;
  /** PayPal's script, which brings its buttons. */
  paypalScript: string;
  /** The official notice of the European Union on import duties for small parcels. */
  euNotice?: string;
}

declare const ZV_SETTINGS: Settings | undefined;

const unset: Settings = {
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

// the local shop runs without a build
export const settings: Settings = typeof ZV_SETTINGS === 'object' ? ZV_SETTINGS : unset;
