import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { ToastHelper } from '../../../core/toast-helper';
import { AppSharedModule } from '../../../shared/app-shared';

/** Field and buttons for a number of packages, limited to the maximum of a cart line. */
@Component({
  selector: 'zv-quantity',
  imports: [AppSharedModule],
  template: `
    <button
      type="button"
      class="zv-tap"
      [class.end]="isAtMin"
      [disabled]="disabled"
      [attr.aria-label]="'Less' | zvtranslate"
      (click)="step(-1)"
    >
      <zv-icon class="s" name="remove" />
    </button>
    <input
      #field
      inputmode="numeric"
      enterkeyhint="done"
      maxlength="6"
      [value]="fieldText"
      [disabled]="disabled"
      [attr.aria-label]="'Quantity' | zvtranslate"
      (focus)="qtyOnFocus = qty"
      (click)="field.select()"
      (input)="onFieldInput(field, $event)"
      (compositionend)="onFieldInput(field)"
      (blur)="onFieldBlur(field)"
      (keydown.enter)="$event.preventDefault(); field.blur()"
    />
    <button
      type="button"
      class="zv-tap"
      [disabled]="disabled"
      [attr.aria-label]="'More' | zvtranslate"
      (click)="step(1)"
    >
      <zv-icon class="s" name="add" />
    </button>
  `,
  styleUrl: './quantity.component.css',
  // exempts the buttons from the app's protection against double taps
  host: { 'data-quick': '' },
})
export class QuantityComponent {
  @Input({ required: true }) qty!: number;
  @Input() minOrder?: number;
  /** Number of packages in stock, if it is limited. */
  @Input() max = Infinity;
  @Input() disabled = false;
  /**
   * If set, the field accepts only digits, and at most this many. By default it accepts 6 characters, enough for "12.000", so
   * that a quantity that is too large is clamped, not cut off.
   */
  @Input() maxDigits?: number;
  /** Emits each change at once, also to a quantity below the minimum. */
  @Output() readonly qtyChange = new EventEmitter<number>();
  /** Emits after a tap on a button, and when a field that was typed into loses the focus, even with the same number. */
  @Output() readonly committed = new EventEmitter<number>();
  /** Emits when the customer reduces the quantity to 0. Without a listener, the minimum is the lowest quantity. */
  @Output() readonly removeRequested = new EventEmitter<void>();

  qtyOnFocus = 0;
  /** Text in the field while it has the focus. */
  typedText?: string;
  /** Quantity that a Japanese keyboard is composing. If its digits were changed meanwhile, they would be inserted twice. */
  private composedQty?: number;

  private readonly toasts = inject(ToastHelper);

  get min(): number {
    return this.minOrder || 1;
  }

  /** Whether a tap on "Less" would neither reduce the quantity nor request the removal. */
  get isAtMin(): boolean {
    return this.qty <= this.min && !(this.qty === 1 && this.removeRequested.observed);
  }

  /** The typed text as long as it stands for the current quantity, otherwise the quantity. */
  get fieldText(): string {
    const { typedText } = this;
    const isKept = typedText !== undefined && [this.composedQty, this.parseQty(typedText)].includes(this.qty);
    return isKept ? typedText : String(this.qty);
  }

  /** Updates the quantity while the customer types, and emits `qtyChange`, even below the minimum. */
  onFieldInput(field: HTMLInputElement, event?: Event): void {
    const isComposing = !!(event as InputEvent | undefined)?.isComposing;
    this.composedQty = undefined;
    let text = field.value;
    if (this.maxDigits) {
      const digits = text.normalize('NFKC').replace(/\D/g, '');
      // ignore another digit in a full field, also before the last one, as `maxlength` does
      const isIgnored = digits.length > this.maxDigits && this.fieldText.length === this.maxDigits;
      text = isIgnored ? this.fieldText : digits.slice(0, this.maxDigits);
      if (!isComposing) field.value = text;
    }
    this.typedText = field.value;
    this.setQty(this.parseQty(text));
    if (isComposing) this.composedQty = this.qty;
  }

  /** Parses a quantity, also with a thousands separator or wide digits. Returns 0 if there is no positive number. */
  private parseQty(text: string): number {
    const typed = text.normalize('NFKC').replace(/[^-.,\d]/g, '');
    const digits = typed.replace(/^([1-9]\d*)[.,](?=\d{3}$)/, '$1');
    return Math.max(0, parseInt(digits, 10) || 0);
  }

  /** Sets the quantity, up to the maximum of a cart line, and emits `qtyChange`. */
  setQty(qty: number): void {
    this.qty = Math.min(qty, ClientInfo.instance.maxProductQty);
    this.qtyChange.emit(this.qty);
  }

  /**
   * Changes the quantity by one, and emits `committed`. Below the minimum or above the stock, shows a message and corrects
   * the quantity. Reducing 1 may request the removal instead.
   */
  step(change: 1 | -1): void {
    if (change < 0 && this.qty <= 1 && this.removeRequested.observed) return this.removeRequested.emit();
    this.setQty(Math.max(1, this.qty + change));
    this.clampToAvailable();
    this.committed.emit(this.qty);
  }

  /**
   * After typing, corrects a wrong quantity with a message, and emits `committed`. Typing 0 may request the removal instead.
   * Not called on `change`, which iPhones omit if the app has corrected the last typed character.
   */
  onFieldBlur(field: HTMLInputElement): void {
    const { typedText } = this;
    if (typedText === undefined) return;
    this.typedText = undefined;
    if (!this.qty && this.removeRequested.observed) this.requestRemoval(typedText);
    else {
      this.clampToAvailable();
      this.committed.emit(this.qty);
    }
    field.value = String(this.qty);
  }

  /**
   * Restores the quantity from before typing. Then requests the removal, which the customer may cancel, or shows a message if
   * the number is negative. After an empty text, only restores the quantity.
   */
  private requestRemoval(text: string): void {
    this.setQty(this.qtyOnFocus);
    if (Number(text) < 0) void this.toasts.showBottom('Sorry! You have enter an invalid number. Please retry.');
    else if (text.trim()) this.removeRequested.emit();
  }

  /**
   * Corrects a quantity below the minimum or above the stock, and shows a message. Returns false if it had to be corrected.
   */
  clampToAvailable(): boolean {
    if (this.qty > this.max) {
      void this.toasts.showBottom('Sorry, product only have {0} units in stock.', this.max);
      this.setQty(this.max);
      return false;
    }
    if (this.qty >= this.min) return true;
    const message = 'Sorry, the minimum quantity for this item cannot be less than {0}'.zvtranslate(this.min);
    void this.toasts.showBottom(message);
    this.setQty(this.min);
    return false;
  }
}
