import Big from 'big.js';

/** Converts a price multiplier to the discount in percent: 0.95 to 5. */
export const percentOff = (multiplier: number): number => Big(1).minus(multiplier).times(100).toNumber();

/** Converts a fraction to percent: 0.1 to 10. */
export const percent = (fraction = 0): number => Big(fraction).times(100).toNumber();
