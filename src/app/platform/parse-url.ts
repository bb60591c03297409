/** Parses a URL, also one relative to `site`. Returns undefined if it is invalid. Older phones have no `URL.parse()`. */
export function parseUrl(text: string, site?: string): URL | undefined {
  try {
    return new URL(text, site);
  } catch {
    return undefined;
  }
}
