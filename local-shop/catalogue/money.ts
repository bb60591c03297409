import { MoneyUtils } from '../../src/app/core/money/money-utils';
import type { Currency } from '../../src/app/core/records/session';

/** An amount in US dollars as it is shown in the currency, rounded by the app's own rule so that the two agree. */
export const displayAmount = (usd: number, currency: Currency): number =>
  MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);

/** So many percent of an amount, to the cent. In whole cents, since 0.3 × 95 is 28.499999999999996. */
export const percentOf = (usd: number, percent: number): number =>
  Math.round((Math.round(usd * 100) * percent) / 100) / 100;
