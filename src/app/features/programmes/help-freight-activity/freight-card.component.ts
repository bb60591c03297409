import { Component, Input } from '@angular/core';
import { toPercent } from '../../../core/money/multiply';
import { FreightActivity, FreightRebate } from '../../../core/records/shipping';
import { AppSharedModule } from '../../../shared/app-shared';
import { getFreightWeightText } from './freight-weight';

@Component({
  selector: 'app-freight-card',
  imports: [AppSharedModule],
  templateUrl: './freight-card.component.html',
  styleUrl: './freight-card.component.css',
  host: { class: 'zv-part' },
})
export class FreightCardComponent {
  @Input({ required: true }) offer!: FreightActivity;

  readonly percent = toPercent;

  /** The discount, in `reBate`, and its conditions. */
  get rebate(): Partial<FreightRebate> {
    return this.offer.freightRebate ?? {};
  }

  /** Whether shipping is free, apart from a possible fee or weight limit. */
  get isFree(): boolean {
    return (this.rebate.reBate ?? 0) >= 1;
  }

  get hasWeightLimit(): boolean {
    return this.isFree && (this.rebate.weightLimite ?? 0) > 0;
  }

  get isFreeWithFee(): boolean {
    return this.isFree && !this.hasWeightLimit && (this.rebate.fee ?? 0) > 0;
  }

  /** Whether shipping is free for any weight, even if a handling fee is charged. */
  get isFreeWithoutLimit(): boolean {
    return this.isFree && !this.hasWeightLimit;
  }

  /** Start and end of the offer, up to the second: the time tells whether the last day is included. */
  get period(): string[] | undefined {
    const { startDate, endDate } = this.rebate;
    return startDate && endDate ? [startDate, endDate].map((date) => date.slice(0, 19)) : undefined;
  }

  get minWeight(): string {
    return getFreightWeightText(this.offer);
  }
}
