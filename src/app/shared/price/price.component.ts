import { ChangeDetectionStrategy, Component, Input, OnChanges } from '@angular/core';
import { formatMoney } from '../../core/money/format-money';
import { Currency } from '../../core/records/session';
import { ClientInfo } from '../../core/session/client-info';
import { unitText } from './unit-text';

/**
 * A price or price range, such as "US $1.88 / 1 Strand", also with the old price crossed out. Doesn't convert currencies.
 */
@Component({
  selector: 'zv-price',
  template: `@if (amount != null) {
    <b
      ><small>{{ sign }}</small
      >{{ priceText }}</b
    >
    @if (maxPriceText) {
      <wbr /><b> - {{ maxPriceText }}</b>
    }
    @if (oldPriceText) {
      <wbr /><i>
        / <s>{{ oldPriceText }}</s></i
      >
    }
    @if (unitLabel) {
      <wbr /><i> / {{ unitLabel }}</i>
    }
  }`,
  styleUrl: './price.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceComponent implements OnChanges {
  /** The price, or the lowest one of a range. Nothing is shown without it, as for some products that are no longer sold. */
  @Input({ required: true }) amount?: number;
  /** The highest price, if the price depends on the quantity. */
  @Input() maxAmount?: number;
  /** The old price, crossed out, or the lowest one of a range. Not shown if it is missing or 0. */
  @Input() oldAmount?: number | null;
  @Input() oldMaxAmount?: number;
  @Input() unit?: Parameters<typeof unitText>[0];
  /** Currency of an order, if it may differ from the customer's current one. */
  @Input() currency?: Currency;

  sign = '';
  priceText = '';
  maxPriceText?: string;
  oldPriceText?: string;
  unitLabel?: string;

  /** Formats the price or price range, the crossed-out old price and the unit. */
  ngOnChanges(): void {
    if (this.amount == null) return;
    this.sign = (this.currency ?? ClientInfo.instance.currency).sign;
    this.priceText = formatMoney(this.amount, /* withoutSign */ true, /* convert */ false, this.currency);
    this.maxPriceText = this.maxAmount == null ? undefined : formatMoney(this.maxAmount, true, false, this.currency);
    const old = [this.oldAmount, this.oldMaxAmount].filter((amount) => !!amount) as number[];
    this.oldPriceText = old.map((amount) => formatMoney(amount, true, false, this.currency)).join(' - ');
    this.unitLabel = this.unit && unitText(this.unit);
  }
}
