import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { ToastHelper } from '../../../core/toast-helper';
import { AppSharedModule } from '../../../shared/app-shared';

/** How many packages: a whole number, never more than a cart line takes. */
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
      [attr.maxlength]="maxDigits ?? 6"
      [value]="text"
      [disabled]="disabled"
      [attr.aria-label]="'Quantity' | zvtranslate"
      (focus)="qtyOnFocus = qty"
      (input)="type(field)"
      (change)="onFieldChange(field)"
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
  host: { 'data-quick': '' },
})
export class QuantityComponent {
  @Input({ required: true }) qty!: number;
  /** Least quantity of the product, if it has one. */
  @Input() minOrder?: number;
  /** Packages that are to be had, if there is an end to them. */
  @Input() max = Infinity;
  @Input() disabled = false;
  /**
   * Maximum number of digits. If it is set, the field accepts nothing but digits. Otherwise it has room for "12.000", so that
   * a quantity that is too large is clamped, not cut off.
   */
  @Input() maxDigits?: number;
  /** Follows the customer's typing, also below the least quantity. */
  @Output() readonly qtyChange = new EventEmitter<number>();
  /** A button was tapped, or the field left with another number. */
  @Output() readonly committed = new EventEmitter<number>();
  /** The customer wants none at all. Where nobody listens the least quantity is the end. */
  @Output() readonly removeRequested = new EventEmitter<void>();

  /** When the customer began to type. */
  qtyOnFocus = 0;
  /** What stands in the field until it is left: also nothing, which is no quantity. */
  typed?: string;

  private readonly toasts = inject(ToastHelper);

  get min(): number {
    return this.minOrder || 1;
  }

  /** Less is not to be had, unless the goods may go altogether. */
  get isAtMin(): boolean {
    return this.qty <= this.min && !(this.qty === 1 && this.removeRequested.observed);
  }

  /** As the customer writes it, for as long as it is this quantity. */
  get text(): string {
    return this.typed !== undefined && this.read(this.typed) === this.qty ? this.typed : String(this.qty);
  }

  type(field: HTMLInputElement): void {
    if (this.maxDigits) field.value = field.value.replace(/\D/g, '');
    this.typed = field.value;
    this.set(this.read(field.value));
  }

  private read(text: string): number {
    const thousands = /^([1-9]\d*)[.,](?=\d{3}$)/;
    return Math.max(0, parseInt(text.replace(/[^-.,\d]/g, '').replace(thousands, '$1'), 10) || 0);
  }

  set(qty: number): void {
    this.qty = Math.min(qty, ClientInfo.instance.maxProductQty);
    this.qtyChange.emit(this.qty);
  }

  step(by: 1 | -1): void {
    if (by < 0 && this.qty <= 1 && this.removeRequested.observed) return this.removeRequested.emit();
    this.set(Math.max(1, this.qty + by));
    this.clampToAvailable();
    this.committed.emit(this.qty);
  }

  onFieldChange(field: HTMLInputElement): void {
    const { typed = '' } = this;
    this.typed = undefined;
    if (!this.qty && this.removeRequested.observed) this.putBack(typed);
    else {
      this.clampToAvailable();
      this.committed.emit(this.qty);
    }
    field.value = String(this.qty);
  }

  /** What stood there counts until the customer has said that the goods may go. */
  private putBack(typed: string): void {
    this.set(this.qtyOnFocus);
    if (Number(typed) < 0) void this.toasts.showBottom('Sorry! You have enter an invalid number. Please retry.');
    else if (typed.trim()) this.removeRequested.emit();
  }

  /** Whether so many can be had; if not, it becomes the nearest that can, and the customer is told. */
  clampToAvailable(): boolean {
    if (this.qty > this.max) {
      void this.toasts.showBottom('Sorry, product only have {0} units in stock.', this.max);
      this.set(this.max);
      return false;
    }
    if (this.qty >= this.min) return true;
    const message = 'Sorry, the minimum quantity for this item cannot be less than {0}'.zvtranslate(this.min);
    void this.toasts.showBottom(message);
    this.set(this.min);
    return false;
  }
}
