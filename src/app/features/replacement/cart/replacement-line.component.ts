import {
  ChangeDetectionStrategy,
  Component,
  EventEmitter,
  inject,
  Input,
  OnChanges,
  Output,
  SimpleChanges,
} from '@angular/core';
import { ReplacementCartLine } from '../../../core/records/replacement';
import { Currency } from '../../../core/records/session';
import { AppSharedModule } from '../../../shared/app-shared';
import { QuantityComponent } from '../../catalogue/shared/quantity.component';
import { GoodsFacts, replacementFacts } from '../shared/goods-facts';
import { GoodsRowComponent } from '../shared/goods-row.component';
import { orderMoney } from '../shared/order-money';
import { ReplacementQuantities } from './replacement-quantities.service';
import { isQtyUnavailable } from './unavailable-lines';

/** Row of the replacement cart: a product that replaces a missing one, with its quantity. */
@Component({
  selector: 'app-replacement-line',
  imports: [AppSharedModule, GoodsRowComponent, QuantityComponent],
  template: `
    <app-goods-row [facts]="facts" [rowNumber]="rowNumber" [currency]="currency" [sum]="sum">
      @if (line.packFee! > 0) {
        <p class="fee">{{ 'Pack' | zvtranslate }}+: {{ packFee }}</p>
      }
      @if (isQtyUnavailable) {
        <p class="short"><zv-icon class="s" name="alert-circle" /> {{ 'Shortage in Stock' | zvtranslate }}</p>
      }
      <div acts class="acts">
        <zv-quantity
          [qty]="qty"
          (qtyChange)="typedQty = $event"
          [minOrder]="line.finalMinOrder"
          [max]="line.stock"
          [disabled]="line.stock < (line.finalMinOrder || 1)"
          (committed)="changeQty($event)"
          (removeRequested)="removeRequested.emit()"
        />
        <span></span>
        @if (!line.isPremium) {
          <button
            type="button"
            class="zv-tap"
            [class.on]="line.packFee! > 0"
            [attr.aria-label]="'Repacking Requirement' | zvtranslate"
            (click)="repackTapped.emit()"
          >
            <zv-icon name="construct-outline" />
          </button>
        }
        <button
          type="button"
          class="zv-tap"
          [attr.aria-label]="'Delete' | zvtranslate"
          (click)="removeRequested.emit()"
        >
          <zv-icon name="trash-outline" />
        </button>
      </div>
    </app-goods-row>
  `,
  styleUrl: './replacement-line.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReplacementLineComponent implements OnChanges {
  @Input({ required: true }) line!: ReplacementCartLine;
  @Input({ required: true }) rowNumber!: number;
  /** Currency of the order. */
  @Input({ required: true }) currency!: Currency;
  @Output() readonly repackTapped = new EventEmitter<void>();
  @Output() readonly removeRequested = new EventEmitter<void>();

  facts!: GoodsFacts;
  /** Quantity that was chosen last. */
  qty = 0;
  /** Quantity in the field, which the customer may still be typing. */
  typedQty = 0;
  private readonly quantities = inject(ReplacementQuantities);

  /** Updates the row. Keeps the quantity in the field, unless the cart's quantity differs from the last choice. */
  ngOnChanges({ line }: SimpleChanges<ReplacementLineComponent>): void {
    this.facts = replacementFacts(this.line, this.currency);
    const qty = this.quantities.displayedQty(this.serverLine);
    if (line && qty !== this.qty) this.qty = this.typedQty = qty;
  }

  /** Price of all packages. */
  get sum(): string {
    return orderMoney(this.line.orderPrice * this.typedQty, this.currency);
  }

  get packFee(): string {
    return orderMoney(this.line.packFee, this.currency);
  }

  get isQtyUnavailable(): boolean {
    return isQtyUnavailable(this.line, this.typedQty);
  }

  /** Shows the chosen quantity and, if it is a new one, sends it to the server. */
  changeQty(qty: number): void {
    this.qty = qty;
    if (qty !== this.quantities.displayedQty(this.serverLine)) this.quantities.requestQty(this.serverLine, qty);
  }

  /** Id and quantity as the server knows them. */
  private get serverLine() {
    return { id: this.line.productId, qty: this.line.orderQty };
  }
}
