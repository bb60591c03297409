import { Component, Input } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';

@Component({
  selector: 'app-pop-up-coupon',
  imports: [AppSharedModule],
  template: `
    <div class="stub">
      <b>{{ amount }}</b>
      @if (min) {
        <span class="zv-wrap">{{ '{0} or more' | zvtranslate: min }}</span>
      }
    </div>
    <div class="terms">
      <b>{{ code }}</b>
      <span class="until">
        <span>{{ 'Valid Until:' | zvtranslate }}</span>
        <span>{{ until }},PT</span>
      </span>
      <span class="zv-wrap">{{ scope }}</span>
    </div>
  `,
  styleUrl: './pop-up-coupon.component.css',
})
export class PopUpCouponComponent {
  @Input({ required: true }) amount!: string;
  /** Minimum order amount, formatted. */
  @Input({ required: true }) min!: string;
  @Input({ required: true }) code!: string;
  @Input({ required: true }) until!: string;
  /** Platforms on which the coupon is valid. */
  @Input({ required: true }) scope!: string;
}
