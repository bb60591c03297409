/** Parses a typed number, such as "1,234.50", "1.234,50" or a Japanese keyboard's "２０". Returns undefined for other text. */
export function parseNumber(typed: string): number | undefined {
  const text = typed.normalize('NFKC');
  // Prices have two decimals, so a separator before three digits separates thousands, as does each one but the last. Only a
  // number below 1 may have more decimals.
  const digits = /^\s*0*[.,]/.test(text) ? text : text.replace(/[.,'\s](?=\d{3}|.*[.,])/g, '');
  const value = Number(digits.replace(',', '.'));
  return digits.trim() && !isNaN(value) ? value : undefined;
}
