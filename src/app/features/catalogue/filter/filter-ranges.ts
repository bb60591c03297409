/** A field's number; null when it is empty or holds no number. */
type Typed = number | null | undefined;

/** Phones write 12.50 in many ways. What has three digits behind it groups thousands: no price is that exact. */
export function typedNumber(text: string): number | undefined {
  const digits = text.trim().startsWith('0') ? text : text.replace(/[.,'\s](?=\d{3}(?!\d))/g, '');
  const value = Number(digits.replace(',', '.'));
  return digits.trim() && !isNaN(value) ? value : undefined;
}

const percent = (value: number) => Math.min(Math.max(value, 0), 100);

// What becomes of a number when its field is left. A range never ends below its start.

export function minDiscount(start: number, end: Typed): number {
  return Math.min(percent(Math.floor(start)), end ?? 100);
}

/** Nobody looks for "up to 0 % off". */
export function maxDiscount(end: number, start: Typed): number {
  return Math.max(percent(Math.floor(end) || 100), percent(start ?? 0));
}

export function minPrice(min: Typed, max: Typed): number | undefined {
  if (min == null || min < 0) return undefined;
  return max ? Math.min(min, max) : min;
}

/** Without a minimum, a maximum of 0 is none. */
export function maxPrice(max: Typed, min: Typed): number | undefined {
  if (max == null || max < 0) return undefined;
  return Math.max(max, min ?? 0) || undefined;
}
