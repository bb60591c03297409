import { CommonUtils } from './common-utils';

type TextField = EventTarget & { value: string };

/** Filters for the input events of text fields. Every page has them: (ionInput)="validLength($event, 100)". */
export class InputValidator {
  static isNumeric(value: unknown): boolean {
    return CommonUtils.isNumeric(value);
  }

  validLength(event: Event, maxLength: number): void {
    rewrite(event, (text) => text.slice(0, maxLength));
  }

  /** Whole numbers. */
  validInt(event: Event, maxLength: number): void {
    rewrite(event, (text) => numericPart(text.slice(0, maxLength)).split('.')[0]);
  }

  /** Decimals, also with the comma that half of Europe types. */
  validDouble(event: Event, maxLength: number): void {
    rewrite(event, (text) => numericPart(withPoint(text.slice(0, maxLength))));
  }
}

/** Drops typed characters that make the text no number. A first one stays: it may be a sign. */
function numericPart(text: string): string {
  return text.length > 1 && !CommonUtils.isNumeric(text) ? numericPart(text.slice(0, -1)) : text;
}

/** Of a comma and a point the last one parts the decimals. */
function withPoint(text: string): string {
  const [thousands, decimals] = text.lastIndexOf(',') > text.lastIndexOf('.') ? ['.', ','] : [',', '.'];
  return text.replaceAll(thousands, '').replace(decimals, '.');
}

function rewrite(event: Event, filter: (text: string) => string): void {
  const field = event.target as TextField;
  const text = String((event as CustomEvent<{ value?: string }>).detail?.value || field.value || '');
  const allowed = filter(text);
  if (allowed === text) return;
  field.value = allowed;
  // the form has taken the longer text from this event already: tell it again
  field.dispatchEvent(new CustomEvent(event.type, { detail: { value: allowed }, bubbles: true }));
}
