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
      [class.end]="qty <= least"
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
      [value]="qty"
      [disabled]="disabled"
      [attr.aria-label]="'Quantity' | zvtranslate"
      (input)="set(parse(field.value))"
      (change)="check(); field.value = '' + qty; picked.emit(qty)"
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
  @Input() disabled = false;
  /** Follows the customer's typing, also below the least quantity. */
  @Output() readonly qtyChange = new EventEmitter<number>();
  /** A button was tapped, or the field left with another number. */
  @Output() readonly picked = new EventEmitter<number>();

  private readonly toasts = inject(ToastHelper);

  get least(): number {
    return this.minOrder || 1;
  }

  parse(text: string): number {
    return parseInt(text, 10) || 0;
  }

  set(qty: number): void {
    this.qty = Math.max(0, Math.min(qty, ClientInfo.instance.maxProductQty));
    this.qtyChange.emit(this.qty);
  }

  step(by: 1 | -1): void {
    this.set(Math.max(1, this.qty + by));
    this.check();
    this.picked.emit(this.qty);
  }

  /** Whether the quantity is enough; if not, it becomes the least, and the customer is told. */
  check(): boolean {
    if (this.qty >= this.least) return true;
    const message = 'Sorry, the minimum quantity for this item cannot be less than {0}'.zvtranslate(this.least);
    void this.toasts.showBottom(message);
    this.set(this.least);
    return false;
  }
}
