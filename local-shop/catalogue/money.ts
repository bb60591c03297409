import type { Currency } from '../../src/app/core/records/session';

const round = (amount: number, digits: number) => Number(amount.toFixed(digits));

/** An amount in US dollars as it is shown in the currency, rounded step by step like in the app. */
export const displayAmount = (usd: number, { rate, scale }: Currency): number =>
  round(round(round(usd, 2) * rate, 2), scale);
