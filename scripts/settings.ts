import { createPublicKey } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { LANGUAGES } from '../src/app/core/languages';
import { DEFAULT_RESPONSE_STATES, type Settings } from '../src/app/core/settings';

type ShopSettings = Partial<Omit<Settings, 'states'>> & { serverUrl: string; states?: Partial<Settings['states']> };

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

/** One number for the whole of Europe beside the English one; the last line says what it is for. */
const abroad = (...lines: string[]) => ({ number: '+353 1 555 0167', lines });

const LOCAL_CONTACT: Settings['contact'] = {
  email: 'service@zorvani.test',
  company: 'Zorvani Limited',
  address: '20 Bead Lane, Cork, Ireland',
  phones: {
    en: { number: '+353 1 555 0142', place: '(Dublin)', lines: ['08:00 - 17:00 GMT', 'Monday to Friday'] },
    fr: abroad(
      '09h00 - 18h00 (heure d’été)',
      '08h00 - 17h00 (heure d’hiver)',
      'Pour vos commandes sur notre site français.',
    ),
    de: abroad(
      '09:00 - 18:00 Uhr (Sommerzeit)',
      '08:00 - 17:00 Uhr (Winterzeit)',
      'Für Bestellungen auf unserer deutschen Seite.',
    ),
    es: abroad(
      '09:00 - 18:00 (horario de verano)',
      '08:00 - 17:00 (horario de invierno)',
      'Para los pedidos de nuestra web española.',
    ),
    it: abroad('09:00 - 18:00 (ora legale)', '08:00 - 17:00 (ora solare)', 'Per gli ordini del nostro sito italiano.'),
    ru: abroad('11:00 - 20:00 по московскому времени', 'По вопросам заказов на нашем русском сайте.'),
    jp: abroad('17:00 - 翌2:00(日本時間)', '日本語サイトのご注文に関するお問い合わせ専用です。'),
  },
};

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
  return complete({ serverUrl, apiKey: API_KEY, publicKey, socialSignIn, paypalScript, contact: LOCAL_CONTACT });
}

/** Settings of a real shop, when the checkout has them. With wrong ones nothing begins. */
export function readShopSettings(): Settings | undefined {
  if (!existsSync('settings.json')) return undefined;
  try {
    const given = JSON.parse(readFileSync('settings.json', 'utf8'));
    checkSettings(given);
    return complete(given);
  } catch (error) {
    console.error(`settings.json can't be used: ${(error as Error).message}`);
    process.exit(1);
  }
}

/** What would make an app that opens and lets nobody in. */
export function checkSettings(given: Partial<ShopSettings> | null): void {
  const { serverUrl = '', apiKey, publicKey = '', states } = given ?? {};
  if (!/^https?:\/\/[^\s?#]+\/$/i.test(serverUrl) || !URL.canParse(serverUrl)) {
    throw new Error('serverUrl must be a whole address, with "https://" and a final "/".');
  }
  if (typeof apiKey !== 'string' || !/^[!-~]([ -~]*[!-~])?$/.test(apiKey)) {
    throw new Error('apiKey must be a text of one line, without blanks around it.');
  }
  if (!isRsaKey(publicKey)) {
    throw new Error('publicKey must be an RSA key in Base64 (DER, SubjectPublicKeyInfo), without lines around it.');
  }
  const missing = Object.keys(DEFAULT_RESPONSE_STATES).filter(
    (name) => typeof (states ?? DEFAULT_RESPONSE_STATES)[name as keyof typeof DEFAULT_RESPONSE_STATES] !== 'number',
  );
  if (missing.length) throw new Error(`states needs a number for ${missing.join(', ')}.`);
}

function isRsaKey(base64: string): boolean {
  try {
    // as the app reads it
    const key = Buffer.from(atob(base64), 'latin1');
    return createPublicKey({ key, format: 'der', type: 'spki' }).asymmetricKeyType === 'rsa';
  } catch {
    return false;
  }
}

function complete(given: ShopSettings): Settings {
  const { webDomain = 'zorvani.test' } = given;
  const webSites = Object.fromEntries(
    LANGUAGES.map((lang) => [lang, `https://${lang === 'en' ? 'www' : lang}.${webDomain}`]),
  ) as Settings['webSites'];
  const emailDomains = [...MAIL_DOMAINS, webDomain];
  const sisterShops: Settings['sisterShops'] = [`selected.${webDomain}`, `studio.${webDomain}`];
  const paypalScript = 'https://www.paypal.com/sdk/js';
  const contact = { email: `service@${webDomain}`, phones: {} };
  const known = { apiKey: '', publicKey: '', webDomain, emailDomains, sisterShops, paypalScript, contact };
  return {
    ...known,
    ...given,
    webSites: { ...webSites, ...given.webSites },
    states: { ...DEFAULT_RESPONSE_STATES, ...given.states },
  };
}

/** The option that puts the settings into a build. */
export const defineOption = (settings: Settings) => `--define=ZV_SETTINGS=${JSON.stringify(settings)}`;
