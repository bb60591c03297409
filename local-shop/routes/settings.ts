import type { Currency } from '../../src/app/core/records/session';
import type { Call, Routes } from '../call';

/** The name as people who speak the language write it at the head of a row. */
function nameIn(lang: string, { code, name }: Currency): string {
  if (lang === 'en') return name;
  const known = new Intl.DisplayNames(lang === 'jp' ? 'ja' : lang, { type: 'currency' }).of(code) ?? name;
  return known[0].toUpperCase() + known.slice(1);
}

export const settingsRoutes: Routes = {
  'GET settings/getCurrencies': ({ state, lang }: Call): Currency[] =>
    state.currencies.map((currency) => ({ ...currency, name: nameIn(lang, currency) })),
};
