import type { Currency } from '../../src/app/core/records/session';
import type { Call, Routes } from '../call';
import { currencyIn } from '../speech';

export const settingsRoutes: Routes = {
  'GET settings/getCurrencies': ({ state, lang }: Call): Currency[] =>
    state.currencies.map((currency) => currencyIn(lang, currency)),
};
