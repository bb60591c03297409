import type { Currency } from '../../src/app/core/records/session';
import type { Call, Routes } from '../call';
import { localizeCurrency } from '../translations';

export const settingsRoutes: Routes = {
  'GET settings/getCurrencies': ({ state, lang }: Call): Currency[] =>
    state.currencies.map((currency) => localizeCurrency(lang, currency)),
};
