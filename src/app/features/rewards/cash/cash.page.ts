import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { forkJoin, map, of } from 'rxjs';
import { CashAccountResult, CashLogEntry } from '../../../core/records/rewards';
import { CashRest } from '../../../core/rest/cash-rest';
import { BasePage } from '../../../shared/base/base-page';
import { ConfirmRepeatedTapDirective } from '../../../shared/confirm-repeated-tap.directive';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { byId, ListPager, readPage } from '../../../shared/list-pager';
import { Mutation, wasNotRefused } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { SignInPromptComponent } from '../../../shared/sign-in-prompt/sign-in-prompt.component';
import { LoadReason } from '../../../shared/stale-data-policy';
import { isMoreThanZero } from '../shared/amounts';

/** The customer's cash balance and its history. */
@Component({
  selector: 'app-cash',
  imports: [
    ...PAGE_IMPORTS,
    ConfirmRepeatedTapDirective,
    IonRefresher,
    IonRefresherContent,
    ListFootComponent,
    SignInPromptComponent,
  ],
  templateUrl: './cash.page.html',
  styleUrl: './cash.page.css',
})
export class CashPage extends BasePage {
  readonly cashs = new ListPager<CashLogEntry>((page) => this.requestPage(page), byId);
  /** Formatted by the server. */
  balance?: string | number;
  isShowRefund = false;
  /** Whether to show that a refund was requested. */
  isShowRefundTip = false;
  readonly refunding = new Mutation();
  readonly isMoreThanZero = isMoreThanZero;

  private readonly cashAccountRest = inject(CashRest);

  constructor() {
    super();
    this.onSessionChange(() => {
      this.balance = undefined;
      this.isShowRefund = this.isShowRefundTip = false;
      this.load('session-changed');
    });
  }

  /** Reloads the balance, which may have been used for an order meanwhile. */
  ionViewWillEnter(): void {
    this.load('refresh');
  }

  /**
   * Reloads the balance and its history. Does nothing for visitors.
   * @param pullEvent event of the refresher, completed at the end
   */
  load(reason: LoadReason, pullEvent?: Event): void {
    if (this.clientInfo.isLogin()) this.cashs.reload(reason, pullEvent);
  }

  /** Requests a refund of the balance, and shows that it was requested. */
  onRefund(): void {
    this.refunding.run(this.cashAccountRest.refundRequest(this.clientInfo.customerId), {
      isSuccess: wasNotRefused,
      onSuccess: () => {
        this.isShowRefund = false;
        this.isShowRefundTip = true;
      },
      // the server doesn't tell whether it has received a request, but a second one does no harm
      onUnknownOutcome: () => undefined,
    });
  }

  /** Requests and emits a list page of the history. The first one also updates the balance and the offer of a refund. */
  private requestPage(page: number) {
    const { customerId, currencyId } = this.clientInfo;
    const log = this.cashAccountRest.cashAccount(page, customerId, currencyId);
    const balance = page === 1 ? this.cashAccountRest.getBalance(customerId, currencyId) : of(undefined);
    return forkJoin([log, balance]).pipe(
      map(([response, numericBalance]) => this.readResponse(response, numericBalance)),
    );
  }

  /** Returns the list page of the response. With `numericBalance`, also updates the balance and the offer of a refund. */
  private readResponse(response: CashAccountResult, numericBalance: number | undefined) {
    if (numericBalance !== undefined) {
      this.balance = response.balance;
      this.isShowRefund = numericBalance > 0 && !this.isShowRefundTip;
    }
    return readPage.fromPageCount(response.cashLogViewList, response.page, response.totalPage);
  }
}

/** Routes of the page. */
export const CashPageModule: Routes = [
  { path: '', component: CashPage },
  { path: 'coupon', loadChildren: () => import('../coupon/coupon.page').then((m) => m.CouponPageModule) },
];
