import Big from 'big.js';

/** In decimals, since 1.15 × 100 is 114.99999999999999 in floating point. */
export const times = (amount: number | string, factor: number): number => new Big(amount).times(factor).toNumber();
