import { Injectable } from '@angular/core';
import { HomeData } from '../../core/records/home';
import { ClientInfo } from '../../core/session/client-info';
import { AppEvent } from '../../core/session/event-bus';

/** Lets the page appear before the pop-up with coupon ads. */
const ADS_DELAY_MS = 300;

/** Opens the coupon pop-ups that the home data contain. */
@Injectable({ providedIn: 'root' })
export class HomePopUps {
  /** Whether the next home data open the pop-up with coupon ads: after the start, and after a change of language. */
  areAdsDue = true;

  private resolvePageReady!: () => void;
  private readonly pageReady = new Promise<void>((resolve) => (this.resolvePageReady = resolve));

  /** Call it when the home tab is rendered. The pop-ups wait for that, because their component is missing before. */
  onPageReady(): void {
    this.resolvePageReady();
  }

  async open({ coupons, nowTime, homeAds }: HomeData): Promise<void> {
    const { zvEvent } = ClientInfo.instance;
    await this.pageReady;
    if (coupons) zvEvent.call(AppEvent.Customer_Coupon, { coupons, nowTime });
    if (!this.areAdsDue) return;
    this.areAdsDue = false;
    setTimeout(() => zvEvent.call(AppEvent.App_ShowCoupon, homeAds), ADS_DELAY_MS);
  }
}
