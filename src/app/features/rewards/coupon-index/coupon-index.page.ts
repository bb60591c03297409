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
import { Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { LatestRequest } from '../../../shared/request-guards';
import { RuleListComponent } from '../shared/rule-list.component';
import { DISCOUNTS, NOTICES } from './texts';

/**
 * Returns the discount of a coupon and the minimum value of the order, which is always the larger amount. For Japanese, the
 * server may send both in the order in which the sentence names them.
 */
export function amountsOf({ subPrice, fullPrice }: Pick<CouponInfo, 'subPrice' | 'fullPrice'>) {
  const isMinimumFirst = Number(fullPrice) > 0 && Number(subPrice) > Number(fullPrice);
  return isMinimumFirst ? { off: fullPrice, minimum: subPrice } : { off: subPrice, minimum: fullPrice };
}

/** Free coupons for all customers, and current discounts. */
@Component({
  selector: 'app-coupon-index',
  imports: [...PAGE_IMPORTS, LazyImageDirective, RuleListComponent],
  templateUrl: './coupon-index.page.html',
  styleUrl: './coupon-index.page.css',
})
export class CouponIndexPage extends BasePage {
  readonly amountsOf = amountsOf;
  readonly claiming = new Mutation();
  private readonly indexRest = inject(IndexRest);
  private readonly couponRest = inject(CouponRest);
  private readonly latestJump = new LatestRequest();
  readonly offers = new RecordLoader<CouponIndexResult>(() => this.indexRest.getCouponIndex());

  constructor() {
    super();
    this.onSessionChange(() => this.offers.load('session-changed'));
    this.offers.load('first-load');
  }

  /** Cancels a pending `jumpPage()`, so that its target doesn't open over the next page. */
  ionViewWillLeave(): void {
    this.latestJump.cancel();
  }

  get lang(): Language {
    return this.clientInfo.lang as Language;
  }

  get notice() {
    return NOTICES[this.lang];
  }

  /**
   * Returns a discount in words, such as "Jusqu'à 30 %", to show before the name of the products if `display` is set,
   * otherwise after it. English has no such words.
   */
  discountText({ display, discountInfo, title }: DiscountInfo): string | undefined {
    const [beforeProducts, afterProducts] = DISCOUNTS[this.lang] ?? [];
    return (display ? beforeProducts : afterProducts)
      ?.replace('{0}', () => discountInfo)
      .replace('{1}', () => title ?? '');
  }

  /** Opens the home tab. */
  getHome(): void {
    void this.navCtrl.navigateRoot('tabs/home');
  }

  /** Adds a free coupon to the customer's account, if necessary after a sign-in. Shows the result, and reloads the coupons. */
  receiveCoupon(coupon: CouponInfo): void {
    this.checkLogin(() => {
      const { customerId, currencyId } = this.clientInfo;
      // the coupon is not added for an order
      const amounts = { selectedProductAmount: null, zvProductAmount: null };
      const request = { customerId, currencyId, couponCode: coupon.code, ...amounts };
      this.claiming.run(this.couponRest.bandingCoupon(request), {
        onSuccess: () => {
          void this.toasts.show('Added successfully!');
          // until the coupons have been reloaded
          coupon.display = false;
          this.offers.load('refresh');
        },
        onRefused: (response) => void this.toasts.show(getCouponError(response)),
        onUnknownOutcome: () => this.offers.load('invalidated'),
      });
    });
  }

  /** Asks the server for the target of a coupon, banner or discount, usually a product list, and opens it. */
  jumpPage(skipPath: string): void {
    this.latestJump.switchTo(this.indexRest.jumpPage(skipPath)).subscribe({
      next: (condition) => SearchCond.toCondPage({ navCtrl: this.navCtrl }, condition),
      // a toast has already shown the error
      error: () => undefined,
    });
  }

  toCoupon(): void {
    void this.navCtrl.navigateForward('/coupon');
  }
}

/** Routes of the page. */
export const CouponIndexPageModule: Routes = [{ path: '', component: CouponIndexPage }];
