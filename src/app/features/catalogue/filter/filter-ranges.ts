type OptionalNumber = number | null | undefined;

const clampPercent = (value: number) => Math.min(Math.max(value, 0), 100);

/** Corrects a typed minimum discount to a whole percentage that is not above the maximum. */
export function clampMinDiscount(min: number, max: OptionalNumber): number {
  return Math.min(clampPercent(Math.floor(min)), max ?? 100);
}

/** Corrects a typed maximum discount to a whole percentage that is not below the minimum. 0 counts as 100: no limit. */
export function clampMaxDiscount(max: number, min: OptionalNumber): number {
  return Math.max(clampPercent(Math.floor(max) || 100), clampPercent(min ?? 0));
}

/** Lowers a typed minimum price to at most the maximum. A negative price becomes undefined. */
export function clampMinPrice(min: OptionalNumber, max: OptionalNumber): number | undefined {
  if (min == null || min < 0) return undefined;
  return max ? Math.min(min, max) : min;
}

/** Raises a typed maximum price to at least the minimum. A negative price, or 0 without a minimum, becomes undefined. */
export function clampMaxPrice(max: OptionalNumber, min: OptionalNumber): number | undefined {
  if (max == null || max < 0) return undefined;
  return Math.max(max, min ?? 0) || undefined;
}
