import type { Routes } from '../call';

export const settingsRoutes: Routes = {
  'GET settings/getCurrencies': ({ state }) => state.currencies,
};
