import { createPublicKey } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { LANGUAGES } from '../src/app/core/languages';
import { DEFAULT_RESPONSE_STATES, type Settings } from '../src/app/core/settings';

type ShopSettings = Partial<Omit<Settings, 'states'>> & { serverUrl: string; states?: Partial<Settings['states']> };

/** Domains that the e-mail fields suggest, before the shop's own domain. */
const COMMON_EMAIL_DOMAINS = [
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

/** Returns the contact for a language other than English: all share one number. The last line says which orders it is for. */
const europeanPhone = (...lines: string[]) => ({ number: '+353 1 555 0167', lines });

const LOCAL_CONTACT: Settings['contact'] = {
  email: 'service@zorvani.test',
  company: 'Zorvani Limited',
  address: '20 Bead Lane, Cork, Ireland',
  phones: {
    en: { number: '+353 1 555 0142', place: '(Dublin)', lines: ['08:00 - 17:00 GMT', 'Monday to Friday'] },
    fr: europeanPhone(
      '09h00 - 18h00 (heure d’été)',
      '08h00 - 17h00 (heure d’hiver)',
      'Pour vos commandes sur notre site français.',
    ),
    de: europeanPhone(
      '09:00 - 18:00 Uhr (Sommerzeit)',
      '08:00 - 17:00 Uhr (Winterzeit)',
      'Für Bestellungen auf unserer deutschen Seite.',
    ),
    es: europeanPhone(
      '09:00 - 18:00 (horario de verano)',
      '08:00 - 17:00 (horario de invierno)',
      'Para los pedidos de nuestra web española.',
    ),
    it: europeanPhone(
      '09:00 - 18:00 (ora legale)',
      '08:00 - 17:00 (ora solare)',
      'Per gli ordini del nostro sito italiano.',
    ),
    ru: europeanPhone('11:00 - 20:00 по московскому времени', 'По вопросам заказов на нашем русском сайте.'),
    jp: europeanPhone('17:00 - 翌2:00(日本時間)', '日本語サイトのご注文に関するお問い合わせ専用です。'),
  },
};

/** Returns the settings for a local shop with this URL. */
export async function localSettings(serverUrl: string): Promise<Settings> {
  const [{ API_KEY }, { publicKey }] = await Promise.all([import('../local-shop/shop'), import('../local-shop/keys')]);
  const socialSignIn = {
    googleWebClientId: 'local-web.apps.googleusercontent.com',
    googleIosClientId: 'local-ios.apps.googleusercontent.com',
    facebookAppId: '100000000000001',
    facebookClientToken: '0123456789abcdef0123456789abcdef',
  };
  const paypalScript = `${serverUrl}paypal/sdk/js`;
  return addDefaults({ serverUrl, apiKey: API_KEY, publicKey, socialSignIn, paypalScript, contact: LOCAL_CONTACT });
}

/** Returns the settings of a real shop from settings.json, or undefined if there is no such file. Exits if they are invalid. */
export function readShopSettings(): Settings | undefined {
  if (!existsSync('settings.json')) return undefined;
  try {
    const shopSettings = JSON.parse(readFileSync('settings.json', 'utf8'));
    checkSettings(shopSettings);
    return addDefaults(shopSettings);
  } catch (error) {
    console.error(`settings.json can't be used: ${(error as Error).message}`);
    process.exit(1);
  }
}

/** Throws an error if a setting is invalid: the app would open, but no customer could sign in, or links would lead nowhere. */
export function checkSettings(shopSettings: Partial<ShopSettings> | null): void {
  const { serverUrl = '', apiKey, publicKey = '', webDomain = '', states } = shopSettings ?? {};
  if (!/^https?:\/\/[^\s?#]+\/$/i.test(serverUrl) || !URL.canParse(serverUrl)) {
    throw new Error('serverUrl must be a complete URL, with "https://" and a final "/".');
  }
  if (typeof apiKey !== 'string' || !/^[!-~]([ -~]*[!-~])?$/.test(apiKey)) {
    throw new Error('apiKey must be one line of ASCII text, without spaces around it.');
  }
  if (!isRsaKey(publicKey)) {
    throw new Error(
      'publicKey must be an RSA key in Base64 (DER, SubjectPublicKeyInfo), without the BEGIN and END lines.',
    );
  }
  if (!/^(?!www\.)[a-z\d-]+(\.[a-z\d-]+)+$/.test(webDomain)) {
    throw new Error('webDomain must be a domain such as example.com, in lower case, without "https://" and "www.".');
  }
  const missing = Object.keys(DEFAULT_RESPONSE_STATES).filter(
    (name) => typeof (states ?? DEFAULT_RESPONSE_STATES)[name as keyof typeof DEFAULT_RESPONSE_STATES] !== 'number',
  );
  if (missing.length) throw new Error(`states must contain a number for ${missing.join(', ')}.`);
}

function isRsaKey(base64: string): boolean {
  try {
    // decoded as in the app
    const key = Buffer.from(atob(base64), 'latin1');
    return createPublicKey({ key, format: 'der', type: 'spki' }).asymmetricKeyType === 'rsa';
  } catch {
    return false;
  }
}

function addDefaults(shopSettings: ShopSettings): Settings {
  const { webDomain = 'zorvani.test' } = shopSettings;
  const webSites = Object.fromEntries(
    LANGUAGES.map((lang) => [lang, `https://${lang === 'en' ? 'www' : lang}.${webDomain}`]),
  ) as Settings['webSites'];
  const emailDomains = [...COMMON_EMAIL_DOMAINS, webDomain];
  const sisterShops: Settings['sisterShops'] = [`selected.${webDomain}`, `studio.${webDomain}`];
  const paypalScript = 'https://www.paypal.com/sdk/js';
  const contact = { email: `service@${webDomain}`, phones: {} };
  const defaults = { apiKey: '', publicKey: '', webDomain, emailDomains, sisterShops, paypalScript, contact };
  return {
    ...defaults,
    ...shopSettings,
    webSites: { ...webSites, ...shopSettings.webSites },
    states: { ...DEFAULT_RESPONSE_STATES, ...shopSettings.states },
  };
}

/** Returns the option of `ng build` that adds the settings to the app. */
export const defineOption = (settings: Settings) => `--define=ZV_SETTINGS=${JSON.stringify(settings)}`;
