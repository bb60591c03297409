import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { getCouponError } from '../../../core/coupon-error';
import { Language } from '../../../core/languages';
import { CouponIndexResult, CouponInfo, DiscountInfo } from '../../../core/records/rewards';
import { CouponRest } from '../../../core/rest/coupon-rest';
import { IndexRest } from '../../../core/rest/index-rest';
import { SearchCond } from '../../../core/search/search-cond';
import { BasePage } from '../../../shared/base/base-page';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { ifConfirmed, Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { LatestRequest } from '../../../shared/request-guards';
import { ownsCoupon } from '../shared/owns-coupon';
import { DISCOUNTS, NOTICES } from './texts';

/** Coupons that everybody may have, and what is cheaper at the moment. */
@Component({
  selector: 'app-coupon-index',
  imports: [...PAGE_IMPORTS, LazyImageDirective],
  templateUrl: './coupon-index.page.html',
  styleUrl: './coupon-index.page.css',
})
export class CouponIndexPage extends BasePage {
  readonly claiming = new Mutation();
  /** Codes that the customer has taken on this page. */
  private readonly claimed = new Set<string>();
  private readonly indexRest = inject(IndexRest);
  private readonly couponRest = inject(CouponRest);
  private readonly jumps = new LatestRequest();
  readonly offers = new RecordLoader<CouponIndexResult>(() => this.indexRest.getCouponIndex());

  constructor() {
    super();
    this.onSessionChange(() => {
      this.claimed.clear();
      this.offers.load('session-changed');
    });
    this.offers.load('replace');
  }

  /** Nobody is led away from another page. */
  ionViewWillLeave(): void {
    this.jumps.cancel();
  }

  get lang(): Language {
    return this.clientInfo.lang as Language;
  }

  get notice() {
    return NOTICES[this.lang];
  }

  canClaim({ code, display }: CouponInfo): boolean {
    return !!display && !this.claimed.has(code);
  }

  /** English customers read the figure alone. */
  phraseOf({ display, discountInfo, title }: DiscountInfo): string | undefined {
    const [before, after] = DISCOUNTS[this.lang] ?? [];
    return (display ? before : after)?.replace('{0}', () => discountInfo).replace('{1}', () => title ?? '');
  }

  getHome(): void {
    void this.navCtrl.navigateRoot('tabs/home');
  }

  receiveCoupon({ code: couponCode }: CouponInfo): void {
    this.checkLogin(() => {
      const { customerId, currencyId } = this.clientInfo;
      // they serve no order here
      const amounts = { selectedProductAmount: null, zvProductAmount: null };
      const done = () => {
        this.claimed.add(couponCode);
        void this.toasts.show('Added successfully!');
      };
      this.claiming.run(this.couponRest.bandingCoupon({ customerId, currencyId, couponCode, ...amounts }), {
        onSuccess: done,
        onRefused: (answer) => void this.toasts.show(getCouponError(answer)),
        onUnknownOutcome: () => ifConfirmed(ownsCoupon(this.couponRest, couponCode), done),
      });
    });
  }

  jumpPage(path: string): void {
    // of a failure the customer hears, and stays
    this.jumps.switchTo(this.indexRest.jumpPage(path)).subscribe({
      next: (condition) => SearchCond.toCondPage({ navCtrl: this.navCtrl }, condition),
      error: () => undefined,
    });
  }

  toCoupon(): void {
    void this.navCtrl.navigateForward('/coupon');
  }
}

export const CouponIndexPageModule: Routes = [{ path: '', component: CouponIndexPage }];
