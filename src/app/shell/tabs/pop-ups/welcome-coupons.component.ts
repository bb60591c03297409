import { Component, Input } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';
import { PopUpCouponComponent } from './pop-up-coupon.component';

/** Coupons for the first sign-in on a phone: value and minimum order amount, always in US dollars. */
const COUPONS = [
  { code: 'App_1st_Coupon_1', japan: ['5.00', '59.00'], elsewhere: ['6.00', '85.00'] },
  { code: 'App_1st_Coupon_2', japan: ['10.00', '109.00'], elsewhere: ['12.00', '155.00'] },
  { code: 'App_1st_Coupon_3', japan: ['15.00', '159.00'], elsewhere: ['22.00', '255.00'] },
];

@Component({
  selector: 'app-welcome-coupons',
  imports: [AppSharedModule, PopUpCouponComponent],
  template: `
    @for (coupon of coupons; track coupon.code) {
      <app-pop-up-coupon
        [amount]="'US $' + coupon[region][0]"
        [min]="'US $' + coupon[region][1]"
        [code]="coupon.code"
        [until]="until"
        [scope]="'All' | zvtranslate"
      />
    }
  `,
  styles: ':host { display: contents }',
})
export class WelcomeCouponsComponent {
  @Input({ required: true }) until!: string;

  readonly coupons = COUPONS;

  get region(): 'japan' | 'elsewhere' {
    return ClientInfo.instance.lang === 'jp' ? 'japan' : 'elsewhere';
  }
}
