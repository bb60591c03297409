export const MAX_WEIGHT_LENGTH = 20;
const NUMBER = /^\d*\.?\d*$/;
const MAX_3_DECIMALS = /^\d*\.?\d{0,3}$/;

/** Splits a weight at its decimal point. `BigInt` keeps all digits of a long number. */
const splitWeight = (weight: string) => {
  const [whole, fraction = ''] = weight.split('.');
  return { whole: BigInt(whole || 0), fraction };
};
const joinWeight = (whole: bigint, fraction: string) => (fraction ? `${whole}.${fraction}` : String(whole));

/**
 * Cuts a typed weight in kilograms to three decimals. Returns an empty text if it is blank or not above 0, and undefined if
 * it is not a valid weight.
 */
export function normalizeWeight(typed: string): string | undefined {
  const weight = typed.trim();
  if (!weight || Number(weight) <= 0) return '';
  if (!NUMBER.test(weight) || weight.length > MAX_WEIGHT_LENGTH) return undefined;
  const { whole, fraction } = splitWeight(weight);
  return MAX_3_DECIMALS.test(weight) ? weight : joinWeight(whole, fraction.slice(0, 3));
}

/** Adds or subtracts a kilogram, but keeps the decimals: 0.5 minus 1 is 0.5. An empty or invalid weight becomes "0". */
export function stepWeight(weight: string, kilograms: 1 | -1): string {
  if (!weight || !NUMBER.test(weight)) return '0';
  const { whole, fraction } = splitWeight(weight);
  const next = whole + BigInt(kilograms);
  const result = joinWeight(next < 0n ? 0n : next, fraction);
  return result.length > MAX_WEIGHT_LENGTH ? weight : result;
}
