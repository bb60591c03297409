/** The parts of a web address; nothing for a text that is none. Older phones have no other way to ask. */
export function readAddress(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}
