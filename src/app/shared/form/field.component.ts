import { Component, ElementRef, EventEmitter, inject, Input, Output } from '@angular/core';
import { parseNumber } from '../../core/money/parse-number';
import { AppSharedModule } from '../app-shared';
import { GrowDirective } from '../directives/grow.directive';
import { TextDirective } from '../directives/text.directive';
import { FormErrors } from './form-errors';

/** The keyboard for a kind of field, how its text is cleaned, and how it is read if the value is not the text itself. */
interface TypingRules {
  keyboard?: string;
  autocapitalization?: string;
  clean?: (typed: string) => string;
  read?: (typed: string) => string;
}

/** Japanese keyboards may type wide letters and digits, such as "２０". */
const withoutWideLetters = (typed: string) => typed.normalize('NFKC');
const removeSpaces = (typed: string) => withoutWideLetters(typed).replace(/\s/g, '');

const KINDS = {
  text: {},
  textarea: {},
  /** Without spaces, since keyboards add a space after a suggestion. */
  email: { keyboard: 'email', autocapitalization: 'none', clean: removeSpaces },
  tel: { keyboard: 'tel' },
  /** A quantity, yen, or money that the form corrects. May have thousands separators, unlike the value: "1,250" is 1250. */
  amount: {
    keyboard: 'decimal',
    clean: (typed) => withoutWideLetters(typed).replace(/[^\d.,]/g, ''),
    read: (typed) => String(parseNumber(typed) ?? ''),
  },
  /**
   * Any number of decimals, such as a weight: "1,250" is one and a quarter. Also for payments, which are refused with three
   * decimals. Thousands separators are removed only from numbers such as "1,250.00".
   */
  number: {
    keyboard: 'decimal',
    clean: (typed) =>
      withoutWideLetters(typed)
        .replace(/[^\d.,]/g, '')
        .replace(/[.,](?=\d{3}[.,]\d)/g, '')
        .replace(',', '.'),
  },
  password: { autocapitalization: 'none' },
  /** Letters and digits without spaces, such as a tax number or a coupon code. */
  code: { autocapitalization: 'characters', clean: removeSpaces },
  /** Only the keyboard is numeric. */
  digits: { keyboard: 'numeric', clean: removeSpaces },
  /** A button that shows the value and opens a picker: (choose)="pickCountry()". */
  choice: {},
} satisfies Record<string, TypingRules>;

let lastDescriptionId = 0;

/**
 * A field of a form, with its label, hint and error:
 *
 *     <zv-field name="city" label="City/Town:" autocomplete="address-level2" [required]="true" [(value)]="city" />
 *
 * Translates its texts. With the class "ask", label and field share a line if there is room. Shows the error that
 * `FormErrors` has for its name, until the customer types.
 */
@Component({
  selector: 'zv-field',
  imports: [AppSharedModule, GrowDirective, TextDirective],
  templateUrl: './field.component.html',
  styleUrl: './field.component.css',
  // `placeholder` is an input of the component, and must not also be an attribute of its element
  host: { '[attr.placeholder]': 'null' },
})
export class FieldComponent {
  /** Name of the field in `FormErrors`, and id of the input. */
  @Input({ required: true }) name!: string;
  @Input() kind: keyof typeof KINDS = 'text';
  @Input() value?: string = '';
  @Output() readonly valueChange = new EventEmitter<string>();
  @Output() readonly choose = new EventEmitter<void>();

  @Input() label?: string;
  @Input() required = false;
  @Input() disabled = false;
  @Input() placeholder?: string;
  @Input() icon?: string;
  /** Icon at the end of a `choice` field. */
  @Input() trailingIcon = 'chevron-forward';
  /** Text below the field, replaced by an error. */
  @Input() hint?: string;
  /** Text after the label, such as "(14/35)". */
  @Input() counter?: string;

  /** Text after the input, such as "USD". */
  @Input() unit?: string;

  @Input() maxlength: number | string = 100;
  @Input() autocomplete = 'off';
  @Input() autocapitalize?: string;
  /** Label of the keyboard's enter key. "next" moves to the next field, any other value submits the form. */
  @Input() enterKey = 'next';

  isPasswordVisible = false;
  /** Whether the keyboard is composing a word. If its text were changed meanwhile, the keyboard would insert it twice. */
  private isComposing = false;
  readonly descriptionId = `zv-note-${++lastDescriptionId}`;
  private readonly errors = inject(FormErrors, { optional: true });
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  get typingRules(): TypingRules {
    return KINDS[this.kind];
  }

  /** The attribute `autocapitalize`. Fields for ordinary text don't have it, and only their spelling is checked. */
  get autocapitalization(): string | undefined {
    return this.autocapitalize ?? this.typingRules.autocapitalization;
  }

  get error(): string | undefined {
    return this.errors?.get(this.name);
  }

  /** Returns the value that the typed text stands for. */
  read(typed: string): string {
    const text = this.clean(typed);
    return this.typingRules.read?.(text) ?? text;
  }

  /** Returns the text for the field: the typed one if it stands for the value, so that typing is not disturbed. */
  textFor(typed: string): string {
    return this.isComposing || this.read(typed) === this.value ? typed : (this.value ?? '');
  }

  /** Cleans the typed text once the keyboard has finished it, removes the error and emits the value. */
  onInput(field: HTMLInputElement | HTMLTextAreaElement, event?: Event): void {
    this.isComposing = !!(event as InputEvent | undefined)?.isComposing;
    if (!this.isComposing) this.cleanField(field);
    // an old text was too long, and now the field has another one, see `keepLongText()`
    const limit = Number(this.maxlength);
    if (field.maxLength > limit && field.value.length <= limit) field.maxLength = limit;
    const value = this.read(field.value);
    // the end of a word alone must not remove an error, such as that of a code which the enter key has sent
    if (!event && value === this.value) return;
    this.errors?.delete(this.name);
    this.valueChange.emit(value);
  }

  /** If the `kind` of the field requires it, cleans the text and cuts it to `maxlength`. */
  private clean(typed: string): string {
    return this.typingRules.clean?.(typed).slice(0, Number(this.maxlength)) ?? typed;
  }

  /** Cleans the text in the field. The caret stays at its place in it. */
  private cleanField(field: HTMLInputElement | HTMLTextAreaElement): void {
    const text = this.clean(field.value);
    if (text === field.value) return;
    const caret = this.clean(field.value.slice(0, field.selectionStart ?? undefined)).length;
    field.value = text;
    field.setSelectionRange(caret, caret);
    // iPhones omit `change` if the last typed character was corrected: send it when the focus leaves the field
    const sendChange = () => field.dispatchEvent(new Event('change', { bubbles: true }));
    field.addEventListener('blur', sendChange, { once: true });
    field.addEventListener('change', () => field.removeEventListener('blur', sendChange), { once: true });
  }

  focus(): void {
    this.host.querySelector('input')?.focus();
  }
}
