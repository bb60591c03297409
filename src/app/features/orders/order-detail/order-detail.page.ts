import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { HttpError } from '../../../core/http/http-error';
import { CustomerAddress } from '../../../core/records/address';
import { OrderDetail, OrderReview, OrderShippingInfo } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { OrderRest } from '../../../core/rest/order-rest';
import { Id } from '../../../core/rest/session-params';
import { AppEvent } from '../../../core/session/event-bus';
import { BasePage } from '../../../shared/base/base-page';
import { DownloadLoadingComponent } from '../../../shared/download-loading/download-loading.component';
import { MoneyLine } from '../../../shared/money-lines/money-line';
import { MoneyLinesComponent } from '../../../shared/money-lines/money-lines.component';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';
import { OrderPageReturn } from '../../replacement/shared/order-page-return.service';
import { OrderActions } from '../order-actions.service';
import { CopyButtonComponent } from '../shared/copy-button.component';
import { Downloads } from '../shared/downloads.service';
import { FoldComponent } from '../shared/fold.component';
import { StatusBadgeComponent } from '../shared/status-badge.component';
import { FootAction, FootButton, footButtons } from './foot-buttons';
import { shippingMethodText } from './free-shipping';
import { GivenReviewComponent } from './given-review.component';
import { moneyLines } from './money-lines';
import { OrderAddressComponent } from './order-address.component';
import { OrderDownloadsComponent } from './order-downloads.component';
import { OrderParcels } from './order-parcels.service';
import { OrderShippingComponent } from './order-shipping.component';
import { OrderTrackingComponent } from './order-tracking.component';
import { OrderedGoodsComponent } from './ordered-goods.component';
import { PaymentReviewComponent } from './payment-review.component';
import { RefundChoiceComponent } from './refund-choice.component';
import { StockDecisionComponent } from './stock-decision.component';

@Component({
  selector: 'app-order-detail',
  imports: [
    ...PAGE_IMPORTS,
    CopyButtonComponent,
    DownloadLoadingComponent,
    FoldComponent,
    GivenReviewComponent,
    MoneyLinesComponent,
    OrderAddressComponent,
    OrderDownloadsComponent,
    OrderedGoodsComponent,
    OrderShippingComponent,
    OrderTrackingComponent,
    PaymentReviewComponent,
    RefundChoiceComponent,
    StatusBadgeComponent,
    StockDecisionComponent,
  ],
  providers: [Downloads, OrderActions, OrderParcels],
  templateUrl: './order-detail.page.html',
  styleUrl: './order-detail.page.css',
})
export class OrderDetailPage extends BasePage {
  readonly orderId: string = inject(ActivatedRoute).snapshot.queryParams['orderId'] ?? '';
  readonly order = new RecordLoader<OrderDetail>(
    () => this.orderRest.getOrderDetail(this.orderId, this.clientInfo.customerId, this.clientInfo.currencyId),
    ({ hasReview, openShippingGroup }) => {
      this.areActionsOutdated = false;
      this.clientInfo.openShippingGroup = !!openShippingGroup;
      if (hasReview) this.review.load('refresh');
    },
  );
  readonly shipping = new RecordLoader<OrderShippingInfo>(() =>
    this.orderRest.shippingInfo(this.orderId, this.clientInfo.customerId, this.clientInfo.currencyId),
  );
  readonly review = new RecordLoader<OrderReview>(() => this.orderRest.getReviewInfo(this.orderId));
  readonly orderParcels = inject(OrderParcels);
  readonly downloads = inject(Downloads);

  /** True from a change of the order until it is reloaded. */
  private areActionsOutdated = false;
  private readonly orderRest = inject(OrderRest);
  private readonly actions = inject(OrderActions);
  private readonly orderPageReturn = inject(OrderPageReturn);

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
    this.listen(AppEvent.Order_Changed, (orderId?: Id) => {
      if (`${orderId}` !== this.orderId) return;
      this.areActionsOutdated = true;
      this.order.markOutdated();
      // the pending response is outdated
      if (this.order.loading) this.order.load('invalidated');
    });
  }

  /** Reloads the order, since a page opened from here may have changed it. */
  ionViewWillEnter(): void {
    this.load('refresh');
  }

  /** Lets other pages return to this one after a change. */
  ionViewDidEnter(): void {
    this.orderPageReturn.registerOrderPage(this.orderId);
  }

  /** Loads the order with all its details. `reason` decides whether the old data may stay meanwhile. */
  load(reason: LoadReason): void {
    this.order.load(reason);
    this.shipping.load(reason);
    this.orderParcels.load(this.orderId, reason);
  }

  /** Notifies all pages that the order has changed, and reloads it. */
  onOrderChanged(): void {
    this.clientInfo.zvEvent.call(AppEvent.Order_Changed, this.orderId);
    this.load('invalidated');
  }

  /** Updates the shown order after a decision about a refund or missing items, and restarts a pending load. */
  onDecision(change: Partial<OrderDetail>): void {
    Object.assign(this.order.value!, change);
    // the pending response may not contain the decision
    if (this.order.loading) this.order.load('invalidated');
  }

  /** Whether a part of the page shows its own error. If the order has failed to load, one error is enough. */
  hasOwnError({ error }: { error?: HttpError }): boolean {
    return !!error && !this.order.error;
  }

  get moneyLines(): MoneyLine[] {
    return moneyLines(this.order.value!, this.shipping.value?.address?.countryId);
  }

  get hasShortage(): boolean {
    const { requireReplacement, status } = this.order.value!;
    return !this.areActionsOutdated && !!requireReplacement && status === OrderStatus.Preparing;
  }

  get buttons(): FootButton[] {
    return this.order.value && !this.areActionsOutdated ? footButtons(this.order.value) : [];
  }

  isPrimary(action: FootAction): boolean {
    return action === 'pay' || action === 'receive' || (action === 'reOrder' && this.buttons.length === 1);
  }

  get isPaymentDue(): boolean {
    return this.buttons.some(({ action }) => action === 'pay');
  }

  get shippingSummary(): string {
    const { shippingId, shippingName } = this.order.value!;
    return shippingMethodText(this.order.value!, shippingId, shippingName);
  }

  addressSummary(address: CustomerAddress): string {
    const { firstName = '', lastName = '', city } = address;
    return [`${firstName} ${lastName}`.trim(), city].filter((part) => part).join(', ');
  }

  /** Starts the action. If it may change the order, first marks the order as outdated here and in the order list. */
  onAction(action: FootAction): void {
    if (action !== 'reOrder') {
      this.order.markOutdated();
      this.clientInfo.zvEvent.call(AppEvent.Order_Changed);
    }
    const { orderId, actions } = this;
    const reload = () => this.load('invalidated');
    const handlers: Record<FootAction, () => void> = {
      cancel: () => actions.openCancellation(orderId),
      pay: () => actions.openPayment(orderId),
      receive: () => actions.confirmReceive(orderId, reload),
      review: () => actions.startReview(orderId, this.order.value!.status),
      reOrder: () => actions.reOrder(orderId),
    };
    handlers[action]();
  }
}

/** Routes of the page. */
export const OrderDetailPageModule: Routes = [{ path: '', component: OrderDetailPage }];
