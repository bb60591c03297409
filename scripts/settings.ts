import { existsSync, readFileSync } from 'node:fs';
import { LANGUAGES } from '../src/app/core/languages';
import type { Settings } from '../src/app/core/settings';

type ShopSettings = Partial<Settings> & Pick<Settings, 'serverUrl'>;

/** Where most customers have their mail; the shop's own domain comes last. */
const MAIL_DOMAINS = [
  'gmail.com',
  'yahoo.com',
  'hotmail.com',
  'aol.com',
  'comcast.net',
  'hotmail.co.uk',
  'yahoo.co.uk',
  'hotmail.fr',
  'live.com',
];

/** Settings for the local shop at this address. */
export async function localSettings(serverUrl: string): Promise<Settings> {
  const [{ API_KEY }, { publicKey }] = await Promise.all([import('../local-shop/shop'), import('../local-shop/keys')]);
  const socialSignIn = {
    googleWebClientId: 'local-web.apps.googleusercontent.com',
    googleIosClientId: 'local-ios.apps.googleusercontent.com',
    facebookAppId: '100000000000001',
    facebookClientToken: '0123456789abcdef0123456789abcdef',
  };
  const paypalScript = `${serverUrl}paypal/sdk/js`;
  return complete({ serverUrl, apiKey: API_KEY, publicKey, socialSignIn, paypalScript });
}

/** Settings of a real shop, when the checkout has them. */
export function shopSettings(): Settings | undefined {
  return existsSync('settings.json') ? complete(JSON.parse(readFileSync('settings.json', 'utf8'))) : undefined;
}

function complete(given: ShopSettings): Settings {
  const { webDomain = 'zorvani.test' } = given;
  const webSites = Object.fromEntries(
    LANGUAGES.map((lang) => [lang, `https://${lang === 'en' ? 'www' : lang}.${webDomain}`]),
  ) as Settings['webSites'];
  const emailDomains = [...MAIL_DOMAINS, webDomain];
  const sisterShops: Settings['sisterShops'] = [`selected.${webDomain}`, `studio.${webDomain}`];
  const paypalScript = 'https://www.paypal.com/sdk/js';
  const known = { apiKey: '', publicKey: '', webDomain, emailDomains, sisterShops, paypalScript };
  return { ...known, ...given, webSites: { ...webSites, ...given.webSites } };
}

/** The option that puts the settings into a build. */
export const define = (settings: Settings) => `--define=ZV_SETTINGS=${JSON.stringify(settings)}`;
