import Big from 'big.js';

/** A price multiplier as what it takes off: 0.95 is 5. */
export const percentOff = (multiplier: number): number => Big(1).minus(multiplier).times(100).toNumber();

/** A fraction as percent: 0.1 is 10. */
export const percent = (fraction = 0): number => Big(fraction).times(100).toNumber();
