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
import { ifServerConfirms, withBaseline } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { isMoreThanZero } from '../shared/amounts';

/** Number of points for a coupon of one US dollar. */
const POINTS_PER_COUPON = 500;

/** The customer's points. They can be converted into coupons. */
@Component({
  selector: 'app-point',
  imports: [...PAGE_IMPORTS, FieldComponent, ListFootComponent],
  templateUrl: './point.page.html',
  styleUrl: './point.page.css',
})
export class PointPage extends FormPage {
  readonly points = new ListPager<PointLogEntry>((page) => this.requestPage(page));
  /** Balance and value of the points, from the first list page of the history. */
  account?: Pick<PointsAccountResult, 'totalPoints' | 'pointsCovertRate'>;
  /** Entered number of points. */
  inPoints = '0';
  /** Whether the notice is unfolded. */
  isShow = false;

  readonly isMoreThanZero = isMoreThanZero;
  private readonly customerRest = inject(CustomerRest);
  private readonly loadingCtrl = inject(LoadingController);

  constructor() {
    super();
    this.onSessionChange(() => {
      this.account = undefined;
      this.points.reload('session-changed');
    });
  }

  /** The Russian dictionary has "points" only in the form that follows a number. */
  get title(): string {
    return this.clientInfo.lang === 'ru' ? 'Баллы' : 'points';
  }

  /** Reloads the points, because the customer can earn some on other pages. */
  ionViewWillEnter(): void {
    this.points.reload('refresh');
  }

  /** Stores the digits of the input, without leading zeros. */
  onPointsInput(text: string): void {
    this.inPoints = text.replace(/\D/g, '').replace(/^0+(?=\d)/, '');
  }

  /**
   * Converts the entered points into a coupon, shows a message and reloads the points, or shows why the number is invalid.
   */
  convertCoupon(): void {
    const total = this.account?.totalPoints ?? 0;
    const points = Number(this.inPoints);
    const fieldChecks: [boolean, string][] = [
      [!this.inPoints, 'Please enter your points.'],
      [points > total, 'Insufficient Points.'],
      [points < POINTS_PER_COUPON || points % POINTS_PER_COUPON !== 0, 'Tips: Please enter 500 or a multiple of 500.'],
    ];
    if (!this.validate(fieldChecks.map(([isWrong, message]) => ['points', isWrong, message]))) return;
    const onConverted = () => {
      void this.toasts.show('Coupon has been presented, please check My account  > Coupon');
      // shown until the reload has ended
      if (this.account) this.account.totalPoints = total - points;
      this.inPoints = '0';
      this.points.reload('invalidated');
    };
    // if the response is lost, `isDone` checks whether the number of points has decreased
    const { request, isDone } = withBaseline(
      this.customerRest.fashionPoints(1).pipe(map((account) => account.totalPoints)),
      this.customerRest.pointsToCoupon(points),
      (now, before) => before - now === points,
    );
    this.sending.run(request, {
      onSuccess: onConverted,
      loading: this.loadingCtrl,
      // if the outcome stays unknown, a message asks the customer to check the points, so reload them
      onUnknownOutcome: () =>
        ifServerConfirms(isDone, onConverted).pipe(
          last(),
          tap((isKnown) => isKnown || this.points.reload('invalidated')),
        ),
    });
  }

  /** Opens the help about points. */
  toPoints(): void {
    openHelpPage('points');
  }

  /** Requests and emits a list page of the history. The first one also updates `account`. */
  private requestPage(page: number) {
    return this.customerRest.fashionPoints(page).pipe(
      map((response) => {
        if (page === 1) this.account = response;
        return readPage.fromPageCount(response.pointsDetailList, response.page, response.totalPage);
      }),
    );
  }
}

/** Routes of the page. */
export const PointPageModule: Routes = [{ path: '', component: PointPage }];
