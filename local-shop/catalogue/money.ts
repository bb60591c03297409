import { MoneyUtils } from '../../src/app/core/money/money-utils';
import type { Currency } from '../../src/app/core/records/session';
import type { Product } from './product';

/** Converts US dollars for display, with the app's own rounding. */
export const displayAmount = (usd: number, currency: Currency): number =>
  MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);

/** Returns a percentage of an amount. Calculates in cents, because 0.3 × 95 is 28.499999999999996. */
export const percentOf = (usd: number, percent: number): number =>
  Math.round((Math.round(usd * 100) * percent) / 100) / 100;

/** Returns the price of one package at this quantity, in US dollars before any discount. */
export const fullPrice = ({ usd, tiers }: Product, qty = 1): number =>
  tiers?.findLast(({ from }) => from <= qty)?.usd ?? usd;
