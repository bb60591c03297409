import { Component, Input } from '@angular/core';
import { OrderAmounts } from '../../../core/records/checkout';
import { AppSharedModule } from '../../../shared/app-shared';
import { CheckoutSummary } from './order-summary';
import { SummaryLine, summaryLines } from './summary-lines';

@Component({
  selector: 'app-order-summary',
  imports: [AppSharedModule],
  template: `
    <dl class="zv-sum">
      @for (line of lines; track line.label) {
        <div [class.less]="line.isDeduction">
          <dt>{{ line.label }}</dt>
          <dd>{{ line.amount }}</dd>
          @if (line.note) {
            <dd class="note" [innerHTML]="line.note | zvhtml"></dd>
          }
        </div>
      }
      <div class="line main due">
        <dt>{{ 'Still Need to Pay:' | zvtranslate }}</dt>
        <dd>{{ summary.stillNeed | money }}</dd>
      </div>
    </dl>
  `,
  styles: `
    /* puts the note on its own line below the amount */
    div {
      flex-wrap: wrap;
    }
    dt {
      flex: 1;
    }
    .note {
      flex: 1 0 100%;
      max-width: none;
      text-align: left;
      color: inherit;
    }
  `,
})
export class OrderSummaryComponent {
  @Input({ required: true }) amounts!: OrderAmounts;
  @Input({ required: true }) summary!: CheckoutSummary;
  @Input() discountableUsd?: number;

  get lines(): SummaryLine[] {
    return summaryLines(this.amounts, this.summary, this.discountableUsd);
  }
}
