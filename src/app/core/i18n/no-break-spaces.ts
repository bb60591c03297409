/** Replaces spaces where a line must not break: between a number and its unit, and beside French punctuation. */
export function insertNoBreakSpaces(text: string): string {
  return text
    .replace(/(\d) (?=%|€|US\$|k?g\b|\d{3}\b)/g, '$1\u00a0')
    .replace(/« /g, '«\u00a0')
    .replace(/ (?=[:;!?»](\s|<|$))/g, '\u00a0');
}
