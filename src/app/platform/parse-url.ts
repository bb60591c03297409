/**
 * The parts of a web address, or of one that is short for a page of the site; nothing for a text that is none. Older phones
 * have no other way to ask.
 */
export function parseUrl(text: string, site?: string): URL | undefined {
  try {
    return new URL(text, site);
  } catch {
    return undefined;
  }
}
