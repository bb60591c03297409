import Big from 'big.js';
import type { Currency } from '../../src/app/core/records/session';

/** An amount in US dollars as it is shown in the currency, rounded as the app rounds. */
export function displayAmount(usd: number, { rate, scale }: Currency): number {
  return new Big(usd).round(2).times(rate).round(2).round(scale).toNumber();
}
