/** Inserts no-break spaces where a line must not break, such as between a number and its unit. */
export function insertNoBreakSpaces(text: string): string {
  return text
    .replace(/(\d) (?=%|€|US\$|k?g\b|\d{3}\b)/g, '$1\u00a0')
    .replace(/« /g, '«\u00a0')
    .replace(/ (?=[:;!?»](\s|<|$))/g, '\u00a0');
}
