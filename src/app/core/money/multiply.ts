import Big from 'big.js';

/** In decimals, since 1.15 × 100 is 114.99999999999999 in floating point. */
export const multiply = (amount: number | string, factor: number): number => new Big(amount).times(factor).toNumber();

/** A part as whole percent, ties upwards: 0.145 is 15. */
export const toPercent = (part: number | null | undefined): number => Math.round(multiply(part ?? 0, 100));
