import Big from 'big.js';

/** The pack size that a customer typed: whole, or cut down to one decimal; nothing when it is none. */
export function packSize(typed: string, hasDecimal: boolean): number | undefined {
  // many keyboards have a comma in place of the point
  const size = parseFloat(typed.replace(',', '.').replace(/[^\d.-]/g, ''));
  if (!(size > 0)) return undefined;
  return new Big(size).round(hasDecimal ? 1 : 0, Big.roundDown).toNumber() || undefined;
}
