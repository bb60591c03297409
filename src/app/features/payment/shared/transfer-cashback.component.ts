import { Component, Input } from '@angular/core';
import { formatMoney } from '../../../core/money/format-money';
import { CashbackStep, TransferCashback } from '../../../core/records/payment';
import { Currency } from '../../../core/records/session';
import { AppSharedModule } from '../../../shared/app-shared';

const HIGHLIGHT_STYLE = 'style=color:#f9ff48;font-weight:bold';

/**
 * English texts, by which the dictionaries find the translations. The styles below override their colours, which are made for
 * a dark background.
 */
const TITLE = `Discount for <span ${HIGHLIGHT_STYLE};font-size:15px;margin-bottom:10px;>Bank Transfer</span> Payments`;
const UNDER = `Orders under {0}: <span ${HIGHLIGHT_STYLE}>{1}%</span> cashback.`;
const BETWEEN = `Orders between {0} and {1}: <span ${HIGHLIGHT_STYLE}>{2}%</span> cashback.`;
const OVER = `Orders over {0}: <span ${HIGHLIGHT_STYLE}>{1}%</span> cashback.`;

@Component({
  selector: 'app-transfer-cashback',
  imports: [AppSharedModule],
  template: `
    <div class="zv-tip good">
      <div>
        <p class="title" [innerHTML]="title | zvhtml"></p>
        @for (step of cashback.details ?? []; track $index) {
          @if (stepText(step); as text) {
            <p [innerHTML]="text[0] | zvhtml: text[1] : text[2] : text[3]"></p>
          }
        }
        @if (cashback.showTimePeriod) {
          <p>{{ 'Time Period:' | zvtranslate }} {{ cashback.startTime | zvdate }} - {{ cashback.endTime | zvdate }}.</p>
        }
        <p>{{ '* Cashback will be added to your Cash account after shipment.' | zvtranslate }}</p>
      </div>
    </div>
  `,
  styles: `
    .zv-tip {
      background: var(--zv-card);
    }
    .title {
      font-weight: 600;
    }
    .title,
    p ::ng-deep span {
      font: inherit !important;
      font-weight: 600 !important;
      color: var(--zv-success) !important;
    }
  `,
})
export class TransferCashbackComponent {
  @Input({ required: true }) cashback!: TransferCashback;
  @Input({ required: true }) currency!: Currency;

  readonly title = TITLE;

  /**
   * Returns the English text for a range of order values, with the values for its placeholders, or undefined if there is
   * nothing to say.
   */
  stepText(step: CashbackStep): [string, ...string[]] | undefined {
    const { ordersUnder: hasNoMinimum, ordersOver: hasNoMaximum, minAmount = 0, maxAmount = 0, discount } = step;
    const [from, to] = [minAmount, maxAmount].map((usd) => formatMoney(usd, false, true, this.currency));
    if ((hasNoMinimum && hasNoMaximum) || !discount) return undefined;
    if (hasNoMinimum) return [UNDER, to, String(discount)];
    return hasNoMaximum ? [OVER, from, String(discount)] : [BETWEEN, from, to, String(discount)];
  }
}
