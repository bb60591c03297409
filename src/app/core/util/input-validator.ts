import { CommonUtils } from './common-utils';

type TextField = EventTarget & { value: string };

/** Handlers that filter the input of text fields: (ionInput)="validLength($event, 100)". */
export class InputValidator {
  static isNumeric(value: unknown): boolean {
    return CommonUtils.isNumeric(value);
  }

  /** Shortens the text to `maxLength` characters. */
  validLength(event: Event, maxLength: number): void {
    filterInput(event, (text) => text.slice(0, maxLength));
  }

  /** Shortens the text to `maxLength` characters, and keeps only the whole number at its start: "12.5kg" becomes "12". */
  validInt(event: Event, maxLength: number): void {
    filterInput(event, (text) => trimToNumber(text.slice(0, maxLength)).split('.')[0]);
  }

  /**
   * Shortens the text to `maxLength` characters, and keeps only the decimal number at its start: "12,5kg" becomes "12.5".
   */
  validDouble(event: Event, maxLength: number): void {
    filterInput(event, (text) => trimToNumber(normalizeSeparators(text.slice(0, maxLength))));
  }
}

/** Removes characters from the end until the text is a number. The first character stays, since it may be a sign. */
function trimToNumber(text: string): string {
  return text.length > 1 && !CommonUtils.isNumeric(text) ? trimToNumber(text.slice(0, -1)) : text;
}

/** Removes thousands separators and converts a decimal comma to a point. The last separator is the decimal one. */
function normalizeSeparators(text: string): string {
  const [thousands, decimals] = text.lastIndexOf(',') > text.lastIndexOf('.') ? ['.', ','] : [',', '.'];
  return text.replaceAll(thousands, '').replace(decimals, '.');
}

/**
 * Filters the text of the field. If that changes it, corrects the field and repeats the event, so that the form gets the
 * corrected text.
 */
function filterInput(event: Event, filter: (text: string) => string): void {
  const field = event.target as TextField;
  const text = String((event as CustomEvent<{ value?: string }>).detail?.value || field.value || '');
  const allowed = filter(text);
  if (allowed === text) return;
  field.value = allowed;
  field.dispatchEvent(new CustomEvent(event.type, { detail: { value: allowed }, bubbles: true }));
}
