import { AddressFieldRule } from '../../../../core/records/address';

/** Converts full-width characters, as typed on Japanese keyboards, to normal ones. */
export function fullToHalf(text: string): string {
  return text
    .replace(/[\uff01-\uff5e]/g, (character) => String.fromCharCode(character.charCodeAt(0) - 0xfee0))
    .replace(/\u3000/g, ' ');
}

/** Whether the text matches the server's pattern. An empty or invalid pattern accepts every text. */
export function matches({ regex = '' }: AddressFieldRule, text: string): boolean {
  try {
    return new RegExp(unescapePattern(regex)).test(fullToHalf(text));
  } catch {
    return true;
  }
}

/** Whether the pattern seems to accept only digits, perhaps with blanks and hyphens. */
export function isNumericPattern(rule: AddressFieldRule | undefined): boolean {
  const withoutDigits = unescapePattern(rule?.regex ?? '.').replace(/\\d/g, '');
  if (!rule || /[a-z.\\]/i.test(withoutDigits)) return false;
  // an empty or invalid pattern also accepts letters
  return [3, 4, 5, 6, 7, 8].some((length) => matches(rule, '1'.repeat(length)) && !matches(rule, 'A'.repeat(length)));
}

export const allowsBlank = (rule: AddressFieldRule | undefined): boolean => !!rule?.regex?.includes(' ');

/** Replaces doubled backslashes, which some of the server's patterns contain, by single ones. */
const unescapePattern = (regex: string) => regex.replace(/\\\\/g, '\\');
