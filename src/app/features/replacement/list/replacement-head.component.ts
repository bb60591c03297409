import { Component, EventEmitter, Input, Output } from '@angular/core';
import { formatMoney } from '../../../core/money/format-money';
import { ReplacementListInfo } from '../../../core/records/replacement';
import { AppSharedModule } from '../../../shared/app-shared';

/** Shows the value of the missing goods, and the totals of the replacements chosen so far. */
@Component({
  selector: 'app-replacement-head',
  imports: [AppSharedModule],
  template: `
    <button type="button" class="zv-top" [attr.aria-expanded]="isShow" (click)="changeShow()">
      <h2 class="zv-between">
        <span>{{ 'Select Replacement' | zvtranslate }}</span>&ngsp;<span>{{ orderId }}</span>
      </h2>
      <zv-icon [name]="isShow ? 'chevron-up-circle-outline' : 'chevron-down-circle-outline'" />
    </button>
    @if (isShow) {
      @if (head) {
        <button type="button" class="zv-tip" (click)="helpTapped.emit()">
          <span [innerHTML]="'replaceListTip' | zvhtml: orderId : shortageAmount"></span>
        </button>
        <p class="sums">
          <span>
            {{ 'Replacement Price' | zvlabel }} <b>{{ head.replacementPrice ?? 0 | money }}</b>
          </span>
          <span>
            - {{ 'Replacement Redemption' | zvlabel }} <b>{{ head.replacementRedemptionPrice ?? 0 | money }}</b>
          </span>
          <span>
            = {{ 'Replacement Total' | zvlabel }} <b>{{ total | money }}</b>
          </span>
        </p>
      }
      <p class="zv-note">
        {{
          'Note: Final discounted prices are shown here and in your cart, and may differ from product pages.'
            | zvtranslate
        }}
      </p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--zv-2);
    }
    .sums {
      display: flex;
      flex-wrap: wrap;
      gap: 2px var(--zv-2);
      font: var(--zv-small);
      color: var(--zv-ink-2);
    }
    b {
      font-weight: 600;
      white-space: nowrap;
      font-variant-numeric: tabular-nums;
      color: var(--zv-price);
    }
  `,
  host: { class: 'zv-part' },
})
export class ReplacementHeadComponent {
  @Input({ required: true }) orderId!: string;
  @Input() head?: Partial<ReplacementListInfo>;
  @Output() readonly helpTapped = new EventEmitter<void>();

  /** Whether the details are unfolded. */
  isShow = true;

  get shortageAmount(): string {
    return formatMoney(this.head?.sumShortStockAmount ?? 0);
  }

  get total(): number {
    const { replacementPrice = 0, replacementRedemptionPrice = 0 } = this.head ?? {};
    return replacementPrice - replacementRedemptionPrice;
  }

  changeShow(): void {
    this.isShow = !this.isShow;
  }
}
