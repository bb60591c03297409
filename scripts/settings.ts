import { existsSync, readFileSync } from 'node:fs';
import { LANGUAGES } from '../src/app/core/languages';
import type { Settings } from '../src/app/core/settings';

type ShopSettings = Partial<Settings> & Pick<Settings, 'serverUrl'>;

/** Settings for the local shop at this address. */
export async function localSettings(serverUrl: string): Promise<Settings> {
  const [{ API_KEY }, { publicKey }] = await Promise.all([import('../local-shop/shop'), import('../local-shop/keys')]);
  return complete({ serverUrl, apiKey: API_KEY, publicKey });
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
  return { apiKey: '', publicKey: '', webDomain, ...given, webSites: { ...webSites, ...given.webSites } };
}

/** The option that puts the settings into a build. */
export const define = (settings: Settings) => `--define=ZV_SETTINGS=${JSON.stringify(settings)}`;
