type Value = string | number | undefined;

/** Returns a URL with encoded values. 0 and missing values become empty ones. */
export function cardPageUrl(page: string, query: Record<string, Value>): string {
  const params = Object.entries(query).map(([key, value]) => `${key}=${value ? encodeURIComponent(value) : ''}&`);
  return `${page}?${params.join('')}`;
}

/** Returns a URL that is encoded as a whole, not each value by itself. One card company expects that. */
export function cardPageUrlWithPlainValues(page: string, query: Record<string, Value>): string {
  const params = Object.entries(query).map(([key, value]) => `${key}=${value ?? ''}`);
  return encodeURI(`${page}?${params.join('&')}`);
}
