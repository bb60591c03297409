type Value = string | number | undefined;

/** Values are encoded, and 0 is written as nothing. */
export function cardPageUrl(page: string, query: Record<string, Value>): string {
  const text = Object.entries(query).map(([key, value]) => `${key}=${value ? encodeURIComponent(value) : ''}&`);
  return `${page}?${text.join('')}`;
}

/** The third company wants all values as they are, and the whole address encoded at once. */
export function unencodedCardPageUrl(page: string, query: Record<string, Value>): string {
  const text = Object.entries(query).map(([key, value]) => `${key}=${value ?? ''}`);
  return encodeURI(`${page}?${text.join('&')}`);
}
