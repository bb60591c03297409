import { Component, ElementRef, EventEmitter, inject, Input, Output } from '@angular/core';
import { AppSharedModule } from '../app-shared';
import { GrowDirective } from '../directives/grow.directive';
import { FormErrors } from './form-errors';

/** How the phone helps to type, and what is never kept of the typed text. */
interface Typing {
  keyboard?: string;
  capitals?: string;
  tidy?: (typed: string) => string;
}

const withoutBlanks = (typed: string) => typed.replace(/\s/g, '');

const KINDS = {
  text: {},
  textarea: {},
  /** Keyboards add a blank to what they complete. */
  email: { keyboard: 'email', capitals: 'none', tidy: withoutBlanks },
  tel: { keyboard: 'tel' },
  number: { keyboard: 'decimal', tidy: (typed) => typed.replace(',', '.').replace(/[^\d.]/g, '') },
  password: { capitals: 'none' },
  /** Letters and digits in a row, as a tax office or a coupon has them. */
  code: { capitals: 'characters', tidy: withoutBlanks },
  digits: { keyboard: 'numeric', tidy: withoutBlanks },
  /** Shows its value and opens a picker: (choose)="pickCountry()". */
  choice: {},
} satisfies Record<string, Typing>;

let notes = 0;

/**
 * A field of a form, with its label and whatever there is to say about it:
 *
 *     <zv-field name="city" label="City/Town:" autocomplete="address-level2" [required]="true" [(value)]="city" />
 *
 * It translates its texts. With the class "ask" label and field share a line where there is room. A mistake that the form
 * finds under its name stands below it until something is typed.
 */
@Component({
  selector: 'zv-field',
  imports: [AppSharedModule, GrowDirective],
  templateUrl: './field.component.html',
  styleUrl: './field.component.css',
  // what the form writes here belongs to the input alone
  host: { '[attr.placeholder]': 'null' },
})
export class FieldComponent {
  /** Its name in the form, and the id of the input. */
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
  /** Of a choice: says at its end what it opens. */
  @Input() trailingIcon = 'chevron-forward';
  /** Stands under the field unless something is wrong there. */
  @Input() hint?: string;
  /** Stands at the end of the label's line, such as "(14/35)". */
  @Input() counter?: string;

  /** Stands behind what is typed, such as "USD". */
  @Input() unit?: string;

  @Input() maxlength: number | string = 100;
  @Input() autocomplete = 'off';
  @Input() autocapitalize?: string;
  /** What the keyboard's own key does: "next" goes to the next field, anything else sends the form. */
  @Input() enterKey = 'next';

  isPasswordVisible = false;
  readonly noteId = `zv-note-${++notes}`;
  private readonly errors = inject(FormErrors, { optional: true });
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  get typing(): Typing {
    return KINDS[this.kind];
  }

  /** Names and codes have them, and are in no dictionary. */
  get capitals(): string | undefined {
    return this.autocapitalize ?? this.typing.capitals;
  }

  get error(): string | undefined {
    return this.errors?.get(this.name);
  }

  onInput(field: HTMLInputElement | HTMLTextAreaElement): void {
    if (this.typing.tidy) this.tidy(field, this.typing.tidy);
    this.errors?.delete(this.name);
    this.valueChange.emit(field.value);
  }

  private tidy(field: HTMLInputElement | HTMLTextAreaElement, kept: (typed: string) => string): void {
    const text = kept(field.value).slice(0, Number(this.maxlength));
    if (text === field.value) return;
    const caret = kept(field.value.slice(0, field.selectionStart ?? undefined)).length;
    field.value = text;
    field.setSelectionRange(caret, caret);
  }

  focus(): void {
    this.host.querySelector('input')?.focus();
  }
}
