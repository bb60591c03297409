import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { last, map, tap } from 'rxjs';
import { PointLogEntry, PointsAccountResult } from '../../../core/records/rewards';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { openHelpPage } from '../../../core/util/help-page';
import { compared, whenDone } from '../../../shared/change';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { LongListComponent } from '../../../shared/long-list/long-list.component';
import { PAGE } from '../../../shared/page';
import { isAmount } from '../pieces/coupon-worth.component';

/** Points that make a coupon of one US dollar. */
const STEP = 500;

/** The customer's points, how they came and went, and the way to make coupons of them. */
@Component({
  selector: 'app-point',
  imports: [...PAGE, FieldComponent, ListFootComponent, LongListComponent],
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

  readonly isAmount = isAmount;
  private readonly customerRest = inject(CustomerRest);
  private readonly loadingCtrl = inject(LoadingController);

  constructor() {
    super();
    this.followAsker(() => {
      this.account = undefined;
      this.points.restart('somebody else');
    });
  }

  /** Russian counts points in another form than it names them in. */
  get title(): string {
    return this.clientInfo.lang === 'ru' ? 'Баллы' : 'points';
  }

  /** Points come by what the customer does elsewhere. */
  ionViewWillEnter(): void {
    this.points.restart('in sight');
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
      [points < STEP || points % STEP !== 0, 'Tips: Please enter 500 or a multiple of 500.'],
    ];
    if (!this.passes(checks.map(([wrong, message]) => ['points', wrong, message]))) return;
    const done = () => {
      void this.toasts.show('Coupon has been presented, please check My account  > Coupon');
      // what is left, until the shop says so
      if (this.account) this.account.totalPoints = total - points;
      this.inPoints = '0';
      this.points.restart('changed');
    };
    const { request, isDone } = compared(
      this.customerRest.fashionPoints(1).pipe(map((account) => account.totalPoints)),
      this.customerRest.pointsToCoupon(points),
      (now, before) => before - now === points,
    );
    this.sending.run(request, {
      done,
      cover: this.loadingCtrl,
      // whoever is asked to look sees how things stand now
      unclear: () =>
        whenDone(isDone, done).pipe(
          last(),
          tap((found) => found || this.points.restart('changed')),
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
        return readPage.ofPages(answer.pointsDetailList, answer.page, answer.totalPage);
      }),
    );
  }
}

export const PointPageModule: Routes = [{ path: '', component: PointPage }];
