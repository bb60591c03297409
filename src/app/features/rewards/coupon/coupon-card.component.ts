import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { Coupon, CouponClassify } from '../../../core/records/coupon';
import { AppSharedModule } from '../../../shared/app-shared';
import { CouponWorthComponent, isMoreThanZero } from '../shared/coupon-worth.component';

const PERCENT_OFF_TYPES = [6, 7];
const GIFT_CARD_TYPE = 8;

/** A coupon or gift card of the customer, with buttons to copy or use it. */
@Component({
  selector: 'article[appCouponCard]',
  imports: [AppSharedModule, CouponWorthComponent],
  templateUrl: './coupon-card.component.html',
  host: { class: 'zv-coupon', '[class.spent]': 'isSpent' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CouponCardComponent {
  @Input({ required: true }) coupon!: Coupon;
  /** The part of the wallet that contains the coupon. */
  @Input({ required: true }) part?: keyof typeof CouponClassify;
  /** Whether the page explains why the coupon couldn't be used. */
  @Input() isExplained = false;

  @Output() readonly explain = new EventEmitter<void>();
  @Output() readonly copied = new EventEmitter<void>();
  @Output() readonly used = new EventEmitter<void>();
  @Output() readonly order = new EventEmitter<void>();

  get isSpent(): boolean {
    return this.part === 'Used' || this.part === 'Historical';
  }

  get isGiftCard(): boolean {
    return this.coupon.couponType === GIFT_CARD_TYPE;
  }

  get percent(): number | undefined {
    return PERCENT_OFF_TYPES.includes(this.coupon.couponType) ? this.coupon.payVar : undefined;
  }

  get hasMinimum(): boolean {
    return isMoreThanZero(this.coupon.minUseAmount);
  }

  /** Whether the coupon could only be used for the first order. */
  get wasForFirstOrder(): boolean {
    return this.isSpent && this.coupon.platformEnumType === 'SingkekAllZVAndAllSelected';
  }
}
