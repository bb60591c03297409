import Big from 'big.js';

// There are two ways to round, since the shop has two: what differs by a cent from its own sum looks wrong to a customer.

/**
 * For amounts that are shown, and for taxes and duties: fixed-point, on the number as it is stored, with ties away from zero.
 * 0.125 becomes 0.13, but 1.005 becomes 1, because it is stored a little below. The shop sends some amounts as text.
 */
export function round(amount: number | string, decimals: number): number {
  // `+ 0` takes the minus away from a rounded zero
  return Number(Number(amount).toFixed(decimals)) + 0;
}

/** For discounts, fees and sums in exact decimals: a half goes up, so that 1.005 becomes 1.01. */
export const roundHalfUp = (amount: Big, decimals: number): Big => amount.round(decimals, Big.roundHalfUp);
