import { Component, Input } from '@angular/core';
import { DailyCoupon } from '../../../core/records/offers';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';
import { PopUpCouponComponent } from './pop-up-coupon.component';

@Component({
  selector: 'app-daily-coupons',
  imports: [AppSharedModule, PopUpCouponComponent],
  template: `
    @for (coupon of coupons; track coupon) {
      <app-pop-up-coupon
        [amount]="amountOf(coupon)"
        [min]="coupon.minUseAmount"
        [code]="coupon.couponCode"
        [until]="coupon.expireDate"
        [scope]="coupon.platformEnumType | convertPlatform"
      />
    }
  `,
  styles: ':host { display: contents }',
})
export class DailyCouponsComponent {
  @Input({ required: true }) coupons!: DailyCoupon[];

  /** Returns the value of the coupon: an amount, or for types 6 and 7 a percentage such as "10% OFF". */
  amountOf({ couponType, payVar: percent, couponValue }: DailyCoupon): string {
    if (couponType !== 6 && couponType !== 7) return couponValue ?? '';
    // the Spanish and Russian apps use the English word
    const off = ['es', 'ru'].includes(ClientInfo.instance.lang) ? 'OFF' : 'OFF'.zvtranslate();
    return `${percent}% ${off}`;
  }
}
