import type { Routes } from '../call';

export const settings: Routes = {
  'GET settings/getCurrencies': ({ state }) => state.currencies,
};
