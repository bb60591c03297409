import Big from 'big.js';

const GRAMS = new Intl.NumberFormat('en-US', { maximumFractionDigits: 0 });
const KILOGRAMS = new Intl.NumberFormat('en-US', { maximumFractionDigits: 3 });

/** A weight in grams as text, rounded up; with `inKilograms` to the gram. The unit is the caller's. */
export function weightText(grams: number | null | undefined, inKilograms = false): string {
  if (!grams) return '0';
  if (!inKilograms) return GRAMS.format(Big(grams).round(0, Big.roundUp).toNumber());
  return KILOGRAMS.format(Big(grams).div(1000).round(3, Big.roundUp).toNumber());
}
