import Big from 'big.js';

// Two ways to round, as the server uses both, and the amounts must match the server's to the cent.

/**
 * Rounds amounts for display, taxes and duties, with halves away from zero. Rounds the number as it is stored: 0.125 becomes
 * 0.13, but 1.005 becomes 1, because it is stored as a little less. The server sends some amounts as text.
 */
export function round(amount: number | string, decimals: number): number {
  // `+ 0` turns -0 into 0
  return Number(Number(amount).toFixed(decimals)) + 0;
}

/** Rounds discounts, fees and sums in exact decimals, with halves up: 1.005 becomes 1.01. */
export const roundHalfUp = (amount: Big, decimals: number): Big => amount.round(decimals, Big.roundHalfUp);
