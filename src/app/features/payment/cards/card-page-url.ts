type Value = string | number | undefined;

/** Encodes the values. 0 becomes an empty value. */
export function cardPageUrl(page: string, query: Record<string, Value>): string {
  const params = Object.entries(query).map(([key, value]) => `${key}=${value ? encodeURIComponent(value) : ''}&`);
  return `${page}?${params.join('')}`;
}

/** For the company that expects plain values in a URL that is encoded as a whole. */
export function unencodedCardPageUrl(page: string, query: Record<string, Value>): string {
  const params = Object.entries(query).map(([key, value]) => `${key}=${value ?? ''}`);
  return encodeURI(`${page}?${params.join('&')}`);
}
