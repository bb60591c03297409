import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { getCouponError } from '../../../core/coupon-error';
import { HomeCouponAds } from '../../../core/records/offers';
import { ResponseState } from '../../../core/response-state';
import { CouponRest } from '../../../core/rest/coupon-rest';
import { AppEvent } from '../../../core/session/event-bus';
import { sendReport } from '../../../core/tracking/send-report';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { Mutation } from '../../../shared/mutation';
import { PopUpComponent } from './pop-up.component';

type AdvertisedCoupon = NonNullable<HomeCouponAds['coupons']>[number];

@Component({
  selector: 'app-coupon-ads',
  imports: [AppSharedModule, PopUpComponent],
  template: `
    <app-pop-up
      class="corner"
      label="Coupon"
      [style.--pop-up-ground]="ads.bgColor"
      (closed)="closed.emit()"
      (clickedOutside)="clickedOutside.emit()"
    >
      <img [src]="ads.img" alt="" />
      <div>
        @for (coupon of ads.coupons; track coupon) {
          <button
            type="button"
            [disabled]="claiming.isPending || claimed.has(coupon)"
            (click)="clickLeadCoupon(coupon)"
          >
            <img [src]="claimed.has(coupon) ? coupon.activeImg : coupon.img" [alt]="coupon.code" />
          </button>
        }
      </div>
      <button type="button" class="link zv-wrap" [style.color]="ads.textColor" (click)="clickGoToCouponPage()">
        {{ 'Go to "My Account" > "Coupon" to See Your Coupon Codes' | zvtranslate }}
      </button>
    </app-pop-up>
  `,
  styleUrl: './coupon-ads.component.css',
})
export class CouponAdsComponent extends BasePage {
  @Input({ required: true }) ads!: HomeCouponAds;
  @Output() closed = new EventEmitter<void>();
  @Output() clickedOutside = new EventEmitter<void>();

  readonly claiming = new Mutation();
  readonly claimed = new Set<AdvertisedCoupon>();

  private readonly couponRest = inject(CouponRest);

  /** Adds a coupon to the customer's account. Visitors must sign in instead, which reloads the home tab. */
  clickLeadCoupon(coupon: AdvertisedCoupon): void {
    if (this.claimed.has(coupon)) return;
    this.checkLogin((justSignedIn) => {
      if (justSignedIn) this.clientInfo.zvEvent.call(AppEvent.Home_Reload);
      else this.claim(coupon);
    });
  }

  clickGoToCouponPage(): void {
    this.checkLogin(() => void this.navCtrl.navigateForward('coupon'));
  }

  /** Adds the coupon to the customer's account, and marks it as claimed if they have it then. A refusal shows a message. */
  private claim(coupon: AdvertisedCoupon): void {
    const { customerId } = this.clientInfo;
    this.claiming.run(this.couponRest.bandFacebookCoupon(coupon.code, customerId), {
      onSuccess: () => {
        this.claimed.add(coupon);
        sendReport(this.couponRest.recordGetCoupon(coupon.code, customerId));
      },
      onRefused: (response) => {
        if (response.state === ResponseState.CouponAlreadyAdded) this.claimed.add(coupon);
        void this.toasts.show(getCouponError(response));
      },
      // the customer can simply tap again
      onUnknownOutcome: () => undefined,
    });
  }
}
