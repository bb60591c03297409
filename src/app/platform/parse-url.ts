/** Parses a URL, or a relative one of `site`. Returns undefined if it is invalid. Older phones don't have `URL.parse()`. */
export function parseUrl(text: string, site?: string): URL | undefined {
  try {
    return new URL(text, site);
  } catch {
    return undefined;
  }
}
