import Big from 'big.js';
import { NumberFormat } from '../../core/money/number-format';

/** A weight in grams as text, rounded up; with `inKilograms` to the gram. The unit is the caller's. */
export function weightText(grams: number | null | undefined, inKilograms = false): string {
  if (!grams) return '0';
  const weight = inKilograms ? Big(grams).div(1000).round(3, Big.roundUp) : Big(grams).round(0, Big.roundUp);
  return NumberFormat.format(weight.toFixed());
}
