import { Component, Input } from '@angular/core';
import { DailyCoupon } from '../../../core/records/offers';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';
import { TicketComponent } from './ticket.component';

/** The coupons of the daily offer, in the words of the shop. */
@Component({
  selector: 'app-daily-tickets',
  imports: [AppSharedModule, TicketComponent],
  template: `
    @for (coupon of coupons; track coupon) {
      <app-ticket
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
export class DailyTicketsComponent {
  @Input({ required: true }) coupons!: DailyCoupon[];

  amountOf({ couponType, payVar, couponValue }: DailyCoupon): string {
    if (couponType !== 6 && couponType !== 7) return couponValue ?? '';
    // Spanish and Russian customers know the English word
    const off = ['es', 'ru'].includes(ClientInfo.instance.lang) ? 'OFF' : 'OFF'.zvtranslate();
    return `${payVar}% ${off}`;
  }
}
