type OptionalNumber = number | null | undefined;

/** Parses a typed number, such as "1,234.50" or "1.234,50". Returns undefined for other text. */
export function parseNumber(text: string): number | undefined {
  // a separator before three digits separates thousands, unless the number starts with 0: prices have two decimals
  const digits = text.trim().startsWith('0') ? text : text.replace(/[.,'\s](?=\d{3}(?!\d))/g, '');
  const value = Number(digits.replace(',', '.'));
  return digits.trim() && !isNaN(value) ? value : undefined;
}

const clampPercent = (value: number) => Math.min(Math.max(value, 0), 100);

/** Corrects a typed minimum discount to a whole percentage that is not above the maximum. */
export function clampMinDiscount(start: number, end: OptionalNumber): number {
  return Math.min(clampPercent(Math.floor(start)), end ?? 100);
}

/** Corrects a typed maximum discount to a whole percentage that is not below the minimum. 0 counts as 100: no limit. */
export function clampMaxDiscount(end: number, start: OptionalNumber): number {
  return Math.max(clampPercent(Math.floor(end) || 100), clampPercent(start ?? 0));
}

/** Corrects a typed minimum price, so that it is not above the maximum. A negative one is removed. */
export function clampMinPrice(min: OptionalNumber, max: OptionalNumber): number | undefined {
  if (min == null || min < 0) return undefined;
  return max ? Math.min(min, max) : min;
}

/** Corrects a typed maximum price, so that it is not below the minimum. Removes a negative one, and 0 without a minimum. */
export function clampMaxPrice(max: OptionalNumber, min: OptionalNumber): number | undefined {
  if (max == null || max < 0) return undefined;
  return Math.max(max, min ?? 0) || undefined;
}
