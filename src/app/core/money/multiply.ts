import Big from 'big.js';

/** Multiplies in decimals: in floating point, 1.15 × 100 is 114.99999999999999. */
export const multiply = (amount: number | string, factor: number): number => new Big(amount).times(factor).toNumber();

/** Converts a fraction to whole percent, with halves rounded up: 0.145 becomes 15. */
export const toPercent = (part: number | null | undefined): number => Math.round(multiply(part ?? 0, 100));
