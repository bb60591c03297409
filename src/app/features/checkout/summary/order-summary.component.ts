import { Component, Input } from '@angular/core';
import { OrderAmounts } from '../../../core/records/checkout';
import { AppSharedModule } from '../../../shared/app-shared';
import { OrderSummary } from './order-summary';
import { SummaryLine, summaryLines } from './summary-lines';

/** What the order costs, line by line. */
@Component({
  selector: 'app-order-summary',
  imports: [AppSharedModule],
  template: `
    <dl class="zv-sum">
      @for (line of lines; track line.label) {
        <div [class.less]="line.isLess">
          <dt>{{ line.label }}</dt>
          <dd>{{ line.amount }}</dd>
        </div>
        @if (line.note) {
          <p [innerHTML]="line.note | zvhtml"></p>
        }
      }
      <div class="line main due">
        <dt>{{ 'Still Need to Pay:' | zvtranslate }}</dt>
        <dd>{{ summary.stillNeed | money }}</dd>
      </div>
    </dl>
  `,
})
export class OrderSummaryComponent {
  @Input({ required: true }) amounts!: OrderAmounts;
  @Input({ required: true }) summary!: OrderSummary;
  /** US dollars of goods that count for shipping discounts, when some don't. */
  @Input() noDiscountOn?: number;

  get lines(): SummaryLine[] {
    return summaryLines(this.amounts, this.summary, this.noDiscountOn);
  }
}
