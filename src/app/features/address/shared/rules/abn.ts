const CHECKSUM_WEIGHTS = [10, 1, 3, 5, 7, 9, 11, 13, 15, 17, 19];
const LEAVE_BLANK_TEXT =
  'If you don\'t have one, just leave both "Australian Business Numbers" and "Entity Name" blank.';

export const ABN_MISSING_TEXT = `Please enter your australian business numbers.${LEAVE_BLANK_TEXT}`;
export const ENTITY_MISSING_TEXT = `Please enter your entity name.${LEAVE_BLANK_TEXT}`;

/** Returns the error message for an Australian Business Number, or undefined if it is valid. */
export function validateAbn(abn: string): string | undefined {
  const digits = abn.replace(/\s/g, '');
  if (/\D/.test(digits)) return `Invalid ABN.${LEAVE_BLANK_TEXT}`;
  if (digits.length !== CHECKSUM_WEIGHTS.length) return `An ABN must contain 11 digits.${LEAVE_BLANK_TEXT}`;
  // the official checksum subtracts 1 from the first digit
  const sum = CHECKSUM_WEIGHTS.reduce((total, weight, i) => total + weight * (Number(digits[i]) - (i ? 0 : 1)), 0);
  return sum % 89 ? `Invalid ABN.${LEAVE_BLANK_TEXT}` : undefined;
}
