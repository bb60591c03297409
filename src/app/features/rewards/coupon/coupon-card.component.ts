import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { Coupon, CouponClassify } from '../../../core/records/coupon';
import { AppSharedModule } from '../../../shared/app-shared';
import { isMoreThanZero, offText } from '../shared/amounts';

const PERCENT_OFF_TYPES = [6, 7];
const GIFT_CARD_TYPE = 8;

/** A coupon or gift card of the customer. */
@Component({
  selector: 'article[appCouponCard]',
  imports: [AppSharedModule],
  templateUrl: './coupon-card.component.html',
  host: { class: 'zv-coupon', '[class.spent]': 'isSpent' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CouponCardComponent {
  @Input({ required: true }) coupon!: Coupon;
  @Input({ required: true }) tab?: keyof typeof CouponClassify;
  /** Whether the page shows why the coupon can't be used. */
  @Input() isExplained = false;

  @Output() readonly explainTapped = new EventEmitter<void>();
  @Output() readonly copyTapped = new EventEmitter<void>();
  @Output() readonly useTapped = new EventEmitter<void>();
  @Output() readonly orderTapped = new EventEmitter<void>();

  /** Whether the coupon was used or has expired. */
  get isSpent(): boolean {
    return this.tab === 'Used' || this.tab === 'Historical';
  }

  get isGiftCard(): boolean {
    return this.coupon.couponType === GIFT_CARD_TYPE;
  }

  /** Discount in percent, if it is not a fixed amount. */
  get percent(): number | undefined {
    return PERCENT_OFF_TYPES.includes(this.coupon.couponType) ? this.coupon.payVar : undefined;
  }

  get off(): string {
    return offText();
  }

  /** The value, split before the first digit, because the currency sign is shown smaller. */
  get signAndNumber(): string[] {
    return /^(\D*)(.*)$/s.exec(String(this.coupon.couponValue ?? ''))!.slice(1);
  }

  get hasMinimum(): boolean {
    return isMoreThanZero(this.coupon.minUseAmount);
  }

  get wasForFirstOrder(): boolean {
    return this.isSpent && this.coupon.platformEnumType === 'SingkekAllZVAndAllSelected';
  }
}
