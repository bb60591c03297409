/**
 * The one rounding of all amounts: fixed-point, on the number as it is stored, with ties away from zero. 0.125 becomes
 * 0.13, but 1.005 becomes 1, because it is stored a little below. The shop sends some amounts as text.
 */
export function round(amount: number | string, decimals: number): number {
  // `+ 0` takes the minus away from a rounded zero
  return Number(Number(amount).toFixed(decimals)) + 0;
}
