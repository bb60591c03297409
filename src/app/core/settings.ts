import type { SocialIds } from '../platform/social-sign-in';
import { Language, LANGUAGES } from './languages';

/** How to reach the shop's people. Only the company's lines have translations. */
export interface Contact {
  email: string;
  company?: string;
  address?: string;
  /** By language, with the hours as they are shown. */
  phones: Record<string, { number: string; place?: string; lines: string[] } | undefined>;
}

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
  /** The web site in each language, without a trailing "/". */
  webSites: Record<Language, string>;
  /** Web addresses of the two sister shops that share their accounts with this one. */
  sisterShops: [string, string];
  /** Mail domains that e-mail fields offer, in this order. */
  emailDomains: string[];
  contact: Contact;
  /** Ids of the app at Google and Facebook; without them there is no signing in with a social account. */
  socialSignIn?: SocialIds;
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
  webSites: Object.fromEntries(
    LANGUAGES.map((lang) => [lang, `https://${lang === 'en' ? 'www' : lang}.zorvani.test`]),
  ) as Record<Language, string>,
  sisterShops: ['selected.zorvani.test', 'studio.zorvani.test'],
  emailDomains: ['gmail.com', 'zorvani.test'],
  contact: { email: 'service@zorvani.test', phones: {} },
  paypalScript: '/paypal/sdk/js',
};

export const settings: Settings = ZV_SETTINGS ?? unset;
