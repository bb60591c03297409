import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { last, map, tap } from 'rxjs';
import { PointLogEntry, PointsAccountResult } from '../../../core/records/rewards';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { openHelpPage } from '../../../core/util/help-page';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { LongListComponent } from '../../../shared/long-list/long-list.component';
import { ifConfirmed, withBaseline } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { isMoreThanZero } from '../shared/coupon-worth.component';

/** Points that make a coupon of one US dollar. */
const POINTS_PER_COUPON = 500;

/** The customer's points, how they came and went, and the way to make coupons of them. */
@Component({
  selector: 'app-point',
  imports: [...PAGE_IMPORTS, FieldComponent, ListFootComponent, LongListComponent],
  templateUrl: './point.page.html',
  styleUrl: './point.page.css',
})
export class PointPage extends FormPage {
  readonly points = new ListPager<PointLogEntry>((page) => this.load(page));
  /** What the first page of the log said. */
  account?: Pick<PointsAccountResult, 'totalPoints' | 'pointsCovertRate'>;
  inPoints = '0';
  /** The whole notice is in sight. */
  isShow = false;

  readonly isAmount = isMoreThanZero;
  private readonly customerRest = inject(CustomerRest);
  private readonly loadingCtrl = inject(LoadingController);

  constructor() {
    super();
    this.onSessionChange(() => {
      this.account = undefined;
      this.points.reload('session-changed');
    });
  }

  /** Russian counts points in another form than it names them in. */
  get title(): string {
    return this.clientInfo.lang === 'ru' ? 'Баллы' : 'points';
  }

  /** Points come by what the customer does elsewhere. */
  ionViewWillEnter(): void {
    this.points.reload('refresh');
  }

  /** The nought that stood there is no part of the number. */
  type(text: string): void {
    this.inPoints = text.replace(/\D/g, '').replace(/^0+(?=\d)/, '');
  }

  convertCoupon(): void {
    const total = this.account?.totalPoints ?? 0;
    const points = Number(this.inPoints);
    const checks: [boolean, string][] = [
      [!this.inPoints, 'Please enter your points.'],
      [points > total, 'Insufficient Points.'],
      [points < POINTS_PER_COUPON || points % POINTS_PER_COUPON !== 0, 'Tips: Please enter 500 or a multiple of 500.'],
    ];
    if (!this.validate(checks.map(([wrong, message]) => ['points', wrong, message]))) return;
    const done = () => {
      void this.toasts.show('Coupon has been presented, please check My account  > Coupon');
      // what is left, until the shop says so
      if (this.account) this.account.totalPoints = total - points;
      this.inPoints = '0';
      this.points.reload('invalidated');
    };
    const { request, isDone } = withBaseline(
      this.customerRest.fashionPoints(1).pipe(map((account) => account.totalPoints)),
      this.customerRest.pointsToCoupon(points),
      (now, before) => before - now === points,
    );
    this.sending.run(request, {
      onSuccess: done,
      loading: this.loadingCtrl,
      // whoever is asked to look sees how things stand now
      onUnknownOutcome: () =>
        ifConfirmed(isDone, done).pipe(
          last(),
          tap((found) => found || this.points.reload('invalidated')),
        ),
    });
  }

  toPoints(): void {
    openHelpPage('points');
  }

  private load(page: number) {
    return this.customerRest.fashionPoints(page).pipe(
      map((answer) => {
        if (page === 1) this.account = answer;
        return readPage.fromPageCount(answer.pointsDetailList, answer.page, answer.totalPage);
      }),
    );
  }
}

export const PointPageModule: Routes = [{ path: '', component: PointPage }];
