/** Returns undefined if the URL is invalid. Older phones have no `URL.parse()`. */
export function parseUrl(text: string, site?: string): URL | undefined {
  try {
    return new URL(text, site);
  } catch {
    return undefined;
  }
}
