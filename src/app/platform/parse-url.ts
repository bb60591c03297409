/**
 * Parses a URL, also one relative to `site`, or of a host without a scheme: "//video.test/a7", "www.shop.test". Returns undefined
 * if it is invalid. Older phones have no `URL.parse()`.
 */
export function parseUrl(text: string, site?: string): URL | undefined {
  try {
    return new URL(text.replace(/^\s*(\/\/|(?=www\.))/i, 'https://'), site);
  } catch {
    return undefined;
  }
}
