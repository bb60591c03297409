/**
 * Parses a URL, which may be relative if `site` is given. Returns undefined if it is invalid. Older phones don't have
 * `URL.parse()`.
 */
export function parseUrl(text: string, site?: string): URL | undefined {
  try {
    return new URL(text, site);
  } catch {
    return undefined;
  }
}
