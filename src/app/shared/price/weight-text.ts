import Big from 'big.js';
import { NumberFormat } from '../../core/money/number-format';

/**
 * Formats a weight without its unit: in whole grams, or in kilograms with up to three decimals. Rounds up. Returns "0" if
 * the weight is missing.
 */
export function weightText(grams: number | null | undefined, inKilograms = false): string {
  if (!grams) return '0';
  const weight = inKilograms ? Big(grams).div(1000).round(3, Big.roundUp) : Big(grams).round(0, Big.roundUp);
  return NumberFormat.format(weight.toFixed());
}
