import { Component, Input } from '@angular/core';
import { NumberFormat } from '../../../core/money/number-format';
import { Currency } from '../../../core/records/session';
import { AppSharedModule } from '../../../shared/app-shared';

/** Shown if more is due than the method accepts in one payment. */
@Component({
  selector: 'page-max-amount-tip',
  imports: [AppSharedModule],
  template: `
    <div class="zv-tip money">
      <zv-icon name="information-circle-outline" />
      <p
        [innerHTML]="
          (isPaypal ? 'PaypalmaxAmountTip' : 'CreditmaxAmountTip') | zvhtml: maxAmountStr : tipCommonCurr.code
        "
      ></p>
    </div>
  `,
})
export class MaxAmountTipPage {
  @Input({ required: true }) maxAmount!: number;
  /** Currency of `maxAmount`. */
  @Input({ required: true }) tipCommonCurr!: Currency;
  @Input() isPaypal = false;

  get maxAmountStr(): string {
    return NumberFormat.format(this.maxAmount.toFixed(this.tipCommonCurr.scale));
  }
}
