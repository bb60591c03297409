import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { forkJoin, map, of } from 'rxjs';
import { CashAccountResult, CashLogEntry } from '../../../core/records/rewards';
import { CashRest } from '../../../core/rest/cash-rest';
import { BasePage } from '../../../shared/base/base-page';
import { ConfirmRepeatedTapDirective } from '../../../shared/confirm-repeated-tap.directive';
import { IdPager } from '../../../shared/id-pager';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { readPage } from '../../../shared/list-pager';
import { LongListComponent } from '../../../shared/long-list/long-list.component';
import { Mutation, wasNotRefused } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { SignInPromptComponent } from '../../../shared/sign-in-prompt/sign-in-prompt.component';
import { LoadReason } from '../../../shared/stale-data-policy';
import { isMoreThanZero } from '../shared/coupon-worth.component';

/** What the shop owes the customer, how it came to that, and the way to have it paid out. */
@Component({
  selector: 'app-cash',
  imports: [
    ...PAGE_IMPORTS,
    ConfirmRepeatedTapDirective,
    IonRefresher,
    IonRefresherContent,
    ListFootComponent,
    LongListComponent,
    SignInPromptComponent,
  ],
  templateUrl: './cash.page.html',
  styleUrl: './cash.page.css',
})
export class CashPage extends BasePage {
  readonly cashs = new IdPager<CashLogEntry>((page) => this.ask(page));
  /** As the shop writes it. */
  balance?: string | number;
  isShowRefund = false;
  isShowRefundTip = false;
  readonly refunding = new Mutation();
  readonly isAmount = isMoreThanZero;

  private readonly cashAccountRest = inject(CashRest);

  constructor() {
    super();
    this.onSessionChange(() => {
      this.balance = undefined;
      this.isShowRefund = this.isShowRefundTip = false;
      this.load('session-changed');
    });
  }

  /** The balance may have paid for an order meanwhile. */
  ionViewWillEnter(): void {
    this.load('refresh');
  }

  load(why: LoadReason, pull?: Event): void {
    if (this.clientInfo.isLogin()) this.cashs.reload(why, pull);
  }

  /** The shop tells nobody whether it knows of a request, and a second one does no harm. */
  onRefund(): void {
    this.refunding.run(this.cashAccountRest.refundRequest(this.clientInfo.customerId), {
      isSuccess: wasNotRefused,
      onSuccess: () => {
        this.isShowRefund = false;
        this.isShowRefundTip = true;
      },
      onUnknownOutcome: () => undefined,
    });
  }

  private ask(page: number) {
    const { customerId, currencyId } = this.clientInfo;
    const log = this.cashAccountRest.cashAccount(page, customerId, currencyId);
    // only the first page says how things stand
    const balance = page === 1 ? this.cashAccountRest.getBalance(customerId, currencyId) : of(undefined);
    return forkJoin([log, balance]).pipe(map(([answer, cash]) => this.read(answer, cash)));
  }

  private read(answer: CashAccountResult, cash: number | undefined) {
    if (cash !== undefined) {
      this.balance = answer.balance;
      this.isShowRefund = cash > 0;
    }
    return readPage.fromPageCount(answer.cashLogViewList, answer.page, answer.totalPage);
  }
}

export const CashPageModule: Routes = [
  { path: '', component: CashPage },
  { path: 'coupon', loadChildren: () => import('../coupon/coupon.page').then((m) => m.CouponPageModule) },
];
