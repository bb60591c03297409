type Value = string | number | undefined;

/** Encodes each value. 0 and missing values become empty. */
export function cardPageUrl(page: string, query: Record<string, Value>): string {
  const params = Object.entries(query).map(([key, value]) => `${key}=${value ? encodeURIComponent(value) : ''}&`);
  return `${page}?${params.join('')}`;
}

/** Returns a record as the value of a parameter. A missing one becomes "null", which is valid JSON. */
export const jsonValue = (record: unknown): string => encodeURIComponent(JSON.stringify(record ?? null));

/** Encodes the URL as a whole, not each value by itself. One card company expects that. */
export function cardPageUrlWithEncodeUri(page: string, query: Record<string, Value>): string {
  const params = Object.entries(query).map(([key, value]) => `${key}=${value ?? ''}`);
  return encodeURI(`${page}?${params.join('&')}`);
}
