/** The most characters of a weight. */
export const MAX_WEIGHT_LENGTH = 20;
const NUMBER = /^\d*\.?\d*$/;
const MAX_3_DECIMALS = /^\d*\.?\d{0,3}$/;

/** Weights are texts of kilograms: a number would lose digits of a long one. */
const splitWeight = (weight: string) => {
  const [whole, fraction = ''] = weight.split('.');
  return { whole: BigInt(whole || 0), fraction };
};
const joinWeight = (whole: bigint, fraction: string) => (fraction ? `${whole}.${fraction}` : String(whole));

/** What the field keeps when the customer leaves it: grams at most, and nothing for 0. Absent when it is no weight. */
export function normalizeWeight(typed: string): string | undefined {
  const weight = typed.trim();
  if (!weight || Number(weight) <= 0) return '';
  if (!NUMBER.test(weight) || weight.length > MAX_WEIGHT_LENGTH) return undefined;
  const { whole, fraction } = splitWeight(weight);
  return MAX_3_DECIMALS.test(weight) ? weight : joinWeight(whole, fraction.slice(0, 3));
}

/** A kilogram more or less; the grams stay. A weight that has no room for more digits stays as it is. */
export function stepWeight(weight: string, kilograms: 1 | -1): string {
  if (!weight || !NUMBER.test(weight)) return '0';
  const { whole, fraction } = splitWeight(weight);
  const next = whole + BigInt(kilograms);
  const result = joinWeight(next < 0n ? 0n : next, fraction);
  return result.length > MAX_WEIGHT_LENGTH ? weight : result;
}
