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
import { IdPager } from '../../../shared/id-pager';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { readPage } from '../../../shared/list-pager';
import { LongListComponent } from '../../../shared/long-list/long-list.component';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { SignInPromptComponent } from '../../../shared/sign-in-prompt/sign-in-prompt.component';
import { LoadReason } from '../../../shared/stale-data-policy';
import { AddCouponPage } from '../add-coupon/add-coupon.modal';
import { CouponCardComponent } from './coupon-card.component';

type Part = keyof typeof CouponClassify;

/** Parts of the wallet whose coupons can still be used, in the order of the menu. */
const OPEN: [part: Part, name: string][] = [
  ['AllTypes', 'All types'],
  ['ExpiringSoon', 'Expiring soon'],
  ['NewlyObtained', 'Newly obtained'],
];

/** Of the second catalogue alone. */
const SELECTED = ['AllSelected', 'AndroidSelected', 'IOSSelected'];

/** The customer's coupons and gift cards: those to use, those that were used, and those that are over. */
@Component({
  selector: 'app-coupon',
  imports: [
    ...PAGE_IMPORTS,
    AddCouponPage,
    CouponCardComponent,
    ListFootComponent,
    LongListComponent,
    SignInPromptComponent,
  ],
  templateUrl: './coupon.page.html',
  styleUrl: './coupon.page.css',
})
export class CouponPage extends BasePage {
  readonly open = OPEN;
  readonly coupons = new IdPager<Coupon, { condition: CouponClassify }>(
    (page, { condition }) => this.ask(page, condition),
    { condition: CouponClassify.AllTypes },
  );
  /** The part that the shop answered last. */
  reCouponClassify?: Part;
  showNewOrExpMenu = false;
  /** As it was typed. */
  couponCode = '';
  /** Coupons that tell why they didn't serve, by their id. */
  readonly explained = new Set<number>();

  private readonly couponRest = inject(CouponRest);

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
    this.load('replace');
  }

  /** A coupon may have paid for an order meanwhile. */
  ionViewWillEnter(): void {
    if (this.coupons.page) this.load('refresh');
  }

  /** The chosen one of those that can still be used, if one is. */
  get openPart() {
    return OPEN.find(([part]) => part === this.reCouponClassify);
  }

  /** Where Japanese asks, it needs no sign for it. */
  get howToUse(): string {
    return 'How to use'.zvtranslate() + (this.clientInfo.lang === 'jp' ? '' : '?');
  }

  load(why: LoadReason): void {
    if (this.clientInfo.isLogin()) this.coupons.reload(why);
  }

  choose(part: Part): void {
    this.showNewOrExpMenu = false;
    this.coupons.updateQuery({ condition: CouponClassify[part] });
  }

  toggleExplanation({ id }: Coupon): void {
    if (!this.explained.delete(id)) this.explained.add(id);
  }

  copyText(code: string): void {
    copyText(code).then(
      () => this.toasts.show('Copy succeeded'),
      // the code stands there to be read
      () => undefined,
    );
  }

  toHome({ platformEnumType = '' }: Coupon): void {
    if (!SELECTED.includes(platformEnumType)) return void this.navCtrl.navigateForward('tabs/home');
    const searchCond = JSON.stringify({ areaType: AreaType.Premium, isPremium: true });
    openPage(this.navCtrl, `product-list/${Date.now()}`, { searchCond });
  }

  toOrderDetail({ orderId }: Coupon): void {
    openPage(this.navCtrl, '/order-detail', { orderId });
  }

  toHowToUse(): void {
    openHelpPage('coupons');
  }

  private ask(page: number, condition: CouponClassify) {
    const { customerId, currencyId } = this.clientInfo;
    return this.couponRest.findPageCouponsByCondition(page, customerId, currencyId, condition).pipe(
      tap((answer) => (this.reCouponClassify = answer.couponClassify ?? this.reCouponClassify)),
      map((answer) => readPage.fromPageData(answer.couponViewAppPage)),
    );
  }
}

export const CouponPageModule: Routes = [{ path: '', component: CouponPage }];
