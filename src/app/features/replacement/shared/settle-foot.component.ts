import { Component, EventEmitter, Input, Output } from '@angular/core';
import { LocalAmount } from '../../../core/money/amount-types';
import { SettlementData } from '../../../core/records/replacement';
import { AppSharedModule } from '../../../shared/app-shared';
import { PriceComponent } from '../../../shared/price/price.component';
import { toOrderCurrency } from './order-money';

/** Footer with the amount to be paid or refunded, and the button that places the order. */
@Component({
  selector: 'app-settle-foot',
  imports: [AppSharedModule, PriceComponent],
  template: `
    @if (data.isShowPayTitle && data.showPayTitle) {
      <div class="sum">
        <span [innerHTML]="data.showPayTitle | zvtranslate | keepHtml"></span>
        <zv-price class="l" [amount]="amount" [currency]="data.appCurrency" />
      </div>
    }
    <button type="button" class="zv-btn main" [disabled]="disabled" (click)="placeTapped.emit()">
      {{ label | zvtranslate }}
    </button>
  `,
  styles: `
    .sum {
      display: grid;
    }
    .sum + .zv-btn {
      flex-grow: 3;
    }
  `,
  host: { class: 'zv-foot', role: 'contentinfo' },
})
export class SettleFootComponent {
  @Input({ required: true }) data!: SettlementData;
  @Input({ required: true }) label!: string;
  @Input() disabled = false;
  @Output() readonly placeTapped = new EventEmitter<void>();

  get amount(): LocalAmount {
    return toOrderCurrency(this.data.showPayAmount, this.data.appCurrency);
  }
}
