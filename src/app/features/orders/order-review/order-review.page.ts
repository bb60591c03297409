import { Component, inject, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map, Observable } from 'rxjs';
import { OrderReviewProduct } from '../../../core/records/order';
import { OrderRest } from '../../../core/rest/order-rest';
import { AppEvent } from '../../../core/session/event-bus';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { CheckFieldComponent } from '../../../shared/form/check-field.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { ifServerConfirms, Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { isOrderSuccess } from '../order-actions.service';
import { GradeComponent } from './grade.component';

enum ReviewType {
  Order = 1,
  Products,
}

const QUALITY_MISSING_TEXT = 'Please grade our products quality';
const SHIPMENT_MISSING_TEXT = 'Please grade our shipment';
const SERVICE_MISSING_TEXT = 'Please grade our customer service';
/** With fewer stars, the customer can complain about the customer service. */
const MIN_SATISFIED_STARS = 4;

/**
 * Returns a form without grades.
 * @param comment value of all comments: undefined leaves them out of the request, null is sent
 */
const emptyForm = (comment?: string | null) => ({
  productsQualityScore: 0,
  productsQualityContent: comment,
  shipmentScore: 0,
  shipmentContent: comment,
  customerServiceScore: 0,
  customerServiceContent: comment,
  suggestionContent: comment,
  isComplain: undefined as boolean | undefined,
});

@Component({
  selector: 'app-order-review',
  imports: [...PAGE_IMPORTS, CheckFieldComponent, GradeComponent, LazyImageDirective],
  templateUrl: './order-review.page.html',
  styleUrl: './order-review.page.css',
})
export class OrderReviewPage extends BasePage implements OnInit {
  readonly orderId: string = inject(ActivatedRoute).snapshot.queryParams['orderId'] ?? '';
  readonly types = ReviewType;
  type = ReviewType.Order;
  form = emptyForm();
  qualityTip?: string;
  shipmentTip?: string;
  serviceTip?: string;

  readonly orderItems = new ListPager<OrderReviewProduct>((page) =>
    this.orderRest.getOrderItemProducts(this.orderId, page).pipe(map(readPage.fromPageData)),
  );
  readonly sending = new Mutation();
  private readonly orderRest = inject(OrderRest);
  private readonly indicators = inject(LoadingController);

  get showComplainBtn(): boolean {
    const { customerServiceScore } = this.form;
    return customerServiceScore > 0 && customerServiceScore < MIN_SATISFIED_STARS;
  }

  ngOnInit(): void {
    this.orderItems.next();
  }

  /** Switches between a review of the whole order and one of each product, and empties the form. */
  changeType(type: ReviewType): void {
    if (type === this.type) return;
    this.type = type;
    this.form = emptyForm(null);
    this.qualityTip = this.shipmentTip = this.serviceTip = undefined;
    for (const item of this.orderItems.rows) Object.assign(item, { score: 0, content: null });
  }

  /** Sets the stars for the customer service. Few stars also check the box for a complaint, more stars uncheck it. */
  scoreService(stars: number): void {
    this.form.customerServiceScore = stars;
    this.form.isComplain = this.showComplainBtn;
    this.serviceTip = undefined;
  }

  /** If all required grades are given, sends the review and then opens the order. */
  reviewOrder(): void {
    if (!this.validateForm()) return;
    this.sending.run(this.createReviewRequest(), {
      loading: this.indicators,
      isSuccess: isOrderSuccess,
      onSuccess: () => this.onReviewed(),
      onUnknownOutcome: () => ifServerConfirms(this.checkReviewed(), () => this.onReviewed()),
    });
  }

  private checkReviewed(): Observable<boolean> {
    const { customerId, currencyId } = this.clientInfo;
    return this.orderRest.getOrderDetail(this.orderId, customerId, currencyId).pipe(map((order) => !!order?.hasReview));
  }

  /** Returns whether all required grades are given. Marks the missing ones, and shows a message about the first. */
  private validateForm(): boolean {
    const { productsQualityScore, shipmentScore, customerServiceScore, customerServiceContent } = this.form;
    this.qualityTip = this.type === ReviewType.Order && !productsQualityScore ? QUALITY_MISSING_TEXT : undefined;
    this.shipmentTip = shipmentScore ? undefined : SHIPMENT_MISSING_TEXT;
    this.serviceTip = customerServiceContent?.trim() && !customerServiceScore ? SERVICE_MISSING_TEXT : undefined;
    const errorText = this.qualityTip ?? this.shipmentTip ?? this.serviceTip;
    if (errorText) void this.toasts.show(errorText);
    return !errorText;
  }

  /** Returns the request to send the review, with grades of the products only for `ReviewType.Products`. */
  private createReviewRequest() {
    const { form } = this;
    const products = this.orderItems.rows.map((item) => ({ ...item, score: item.score ?? 0 }));
    return this.orderRest.reviewOrder(
      this.orderId,
      form.productsQualityScore,
      form.productsQualityContent,
      form.shipmentScore,
      form.shipmentContent,
      form.customerServiceScore,
      form.customerServiceContent,
      form.suggestionContent,
      form.isComplain,
      this.type === ReviewType.Products ? products : null,
    );
  }

  /** Notifies the other pages, and replaces this page by the order. */
  private onReviewed(): void {
    this.clientInfo.zvEvent.call(AppEvent.Order_Changed, this.orderId);
    openPage(this.navCtrl, '/order-detail', { orderId: this.orderId }, { replaceUrl: true });
  }
}

/** Routes of the page. */
export const OrderReviewPageModule: Routes = [{ path: '', component: OrderReviewPage }];
