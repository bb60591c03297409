type Value = string | number | undefined;

/** Returns the URL of a payment page with encoded values. 0 is written as an empty value. */
export function cardPageUrl(page: string, query: Record<string, Value>): string {
  const params = Object.entries(query).map(([key, value]) => `${key}=${value ? encodeURIComponent(value) : ''}&`);
  return `${page}?${params.join('')}`;
}

/** Returns the URL for the company that expects plain values in a URL that is encoded as a whole. */
export function unencodedCardPageUrl(page: string, query: Record<string, Value>): string {
  const params = Object.entries(query).map(([key, value]) => `${key}=${value ?? ''}`);
  return encodeURI(`${page}?${params.join('&')}`);
}
