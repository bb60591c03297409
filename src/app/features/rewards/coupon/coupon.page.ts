import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { map, tap } from 'rxjs';
import { Coupon, CouponClassify } from '../../../core/records/coupon';
import { CouponRest } from '../../../core/rest/coupon-rest';
import { AreaType } from '../../../core/search/area-type';
import { openHelpPage } from '../../../core/util/help-page';
import { openPage } from '../../../core/util/open-page';
import { copyText } from '../../../platform/clipboard';
import { BasePage } from '../../../shared/base/base-page';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { SignInPromptComponent } from '../../../shared/sign-in-prompt/sign-in-prompt.component';
import { LoadReason } from '../../../shared/stale-data-policy';
import { AddCouponPage } from '../add-coupon/add-coupon.modal';
import { CouponCardComponent } from './coupon-card.component';

type CouponTab = keyof typeof CouponClassify;

const USABLE_TABS: [tab: CouponTab, name: string][] = [
  ['AllTypes', 'All types'],
  ['ExpiringSoon', 'Expiring soon'],
  ['NewlyObtained', 'Newly obtained'],
];

/** Values of `platformEnumType` for coupons that are only valid in the second storefront. */
const SECOND_STOREFRONT_SCOPES = ['AllSelected', 'AndroidSelected', 'IOSSelected'];

/** The customer's coupons and gift cards: usable, used and expired ones. */
@Component({
  selector: 'app-coupon',
  imports: [...PAGE_IMPORTS, AddCouponPage, CouponCardComponent, ListFootComponent, SignInPromptComponent],
  templateUrl: './coupon.page.html',
  styleUrl: './coupon.page.css',
})
export class CouponPage extends BasePage {
  readonly usableTabs = USABLE_TABS;
  readonly coupons = new ListPager<Coupon, { condition: CouponClassify }>(
    (page, { condition }) => this.requestPage(page, condition),
    // a gift card may be listed once for each order that it has paid for
    ({ id, orderId }) => `${id} ${orderId}`,
    { condition: CouponClassify.AllTypes },
  );
  /** The shown tab, as the last response names it. */
  reCouponClassify?: CouponTab;
  /** Whether the menu of the usable tabs is open. */
  showNewOrExpMenu = false;
  couponCode = '';
  /** Ids of the coupons below which the page shows why they can't be used. */
  readonly explained = new Set<number>();

  private readonly couponRest = inject(CouponRest);

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
    this.load('first-load');
  }

  /** Reloads the coupons, because some may have been used meanwhile. */
  ionViewWillEnter(): void {
    if (this.coupons.page) this.load('refresh');
  }

  /** The shown tab, if its coupons can still be used. */
  get usableTab() {
    return USABLE_TABS.find(([tab]) => tab === this.reCouponClassify);
  }

  /** In Japanese, the text has no question mark. */
  get howToUse(): string {
    return 'How to use'.zvtranslate() + (this.clientInfo.lang === 'jp' ? '' : '?');
  }

  /** Reloads the coupons of the shown tab. Does nothing for visitors. */
  load(reason: LoadReason): void {
    if (this.clientInfo.isLogin()) this.coupons.reload(reason);
  }

  /** Loads the coupons of a tab, and closes the menu. */
  showTab(tab: CouponTab): void {
    this.showNewOrExpMenu = false;
    this.coupons.updateQuery({ condition: CouponClassify[tab] });
  }

  /** Shows or hides why the coupon can't be used. */
  toggleExplanation({ id }: Coupon): void {
    if (!this.explained.delete(id)) this.explained.add(id);
  }

  /** Copies a code to the clipboard, and shows a message if that succeeds. */
  copyText(code: string): void {
    copyText(code).then(
      () => this.toasts.show('Copy succeeded'),
      // the customer can still read the code on the screen
      () => undefined,
    );
  }

  /** Opens the home tab, or the second storefront if the coupon is only valid there. */
  toHome({ platformEnumType = '' }: Coupon): void {
    if (!SECOND_STOREFRONT_SCOPES.includes(platformEnumType)) return void this.navCtrl.navigateForward('tabs/home');
    const searchCond = JSON.stringify({ areaType: AreaType.Premium, isPremium: true });
    openPage(this.navCtrl, `product-list/${Date.now()}`, { searchCond });
  }

  toOrderDetail({ orderId }: Coupon): void {
    openPage(this.navCtrl, '/order-detail', { orderId });
  }

  toHowToUse(): void {
    openHelpPage('coupons');
  }

  /** Requests and emits a list page of a tab's coupons. The response also sets the shown tab. */
  private requestPage(page: number, condition: CouponClassify) {
    const { customerId, currencyId } = this.clientInfo;
    return this.couponRest.findPageCouponsByCondition(page, customerId, currencyId, condition).pipe(
      tap((response) => (this.reCouponClassify = response.couponClassify ?? this.reCouponClassify)),
      map((response) => readPage.fromPageData(response.couponViewAppPage)),
    );
  }
}

/** Routes of the page. */
export const CouponPageModule: Routes = [{ path: '', component: CouponPage }];
