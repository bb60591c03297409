import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { HttpError } from '../../../core/http/http-error';
import { CustomerAddress } from '../../../core/records/address';
import { OrderDetail, OrderLogisticsInfo, OrderReview, OrderShippingInfo } from '../../../core/records/order';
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
import { ReplacementExit } from '../../replacement/shared/replacement-exit.service';
import { OrderActions } from '../order-actions.service';
import { CopyButtonComponent } from '../shared/copy-button.component';
import { Downloads } from '../shared/downloads.service';
import { FoldComponent } from '../shared/fold.component';
import { StatusBadgeComponent } from '../shared/status-badge.component';
import { FootAction, FootButton, footButtons } from './foot-buttons';
import { methodText } from './free-shipping';
import { GivenReviewComponent } from './given-review.component';
import { moneyLines } from './money-lines';
import { OrderAddressComponent } from './order-address.component';
import { OrderDownloadsComponent } from './order-downloads.component';
import { OrderParcels } from './order-parcels.service';
import { OrderShippingComponent } from './order-shipping.component';
import { OrderTrackingComponent } from './order-tracking.component';
import { OrderedGoodsComponent } from './ordered-goods.component';
import { parcelTitle } from './parcel-title';
import { PaymentReviewComponent } from './payment-review.component';
import { RefundChoiceComponent } from './refund-choice.component';
import { StockDecisionComponent } from './stock-decision.component';

/** One order: how far it is, what it cost, where it is, and what to do next. */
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
      this.hasChanged = false;
      this.clientInfo.openShippingGroup = !!openShippingGroup;
      if (hasReview) this.review.load('refresh');
    },
  );
  readonly shipping = new RecordLoader<OrderShippingInfo>(() =>
    this.orderRest.shippingInfo(this.orderId, this.clientInfo.customerId, this.clientInfo.currencyId),
  );
  readonly review = new RecordLoader<OrderReview>(() => this.orderRest.getReviewInfo(this.orderId));
  readonly parcels = inject(OrderParcels);
  readonly downloads = inject(Downloads);

  /** Until the shop says how it stands now, it offers nothing of before. */
  private hasChanged = false;
  private readonly orderRest = inject(OrderRest);
  private readonly actions = inject(OrderActions);
  private readonly settled = inject(ReplacementExit);

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
    this.listen(AppEvent.Order_Changed, (orderId?: Id) => {
      if (`${orderId}` !== this.orderId) return;
      this.hasChanged = true;
      this.order.dropIfReloadFails();
      // an answer under way is of before, and nobody else may ask again
      if (this.order.loading) this.order.load('invalidated');
    });
  }

  /** The customer may come back from where the order has changed. */
  ionViewWillEnter(): void {
    this.load('refresh');
  }

  ionViewDidEnter(): void {
    this.settled.registerOrderPage(this.orderId, () => {
      this.order.clear();
      this.tellOthers();
    });
  }

  load(why: LoadReason): void {
    this.order.load(why);
    this.shipping.load(why);
    this.parcels.load(this.orderId, why);
  }

  onOrderChanged(): void {
    this.hasChanged = true;
    this.load('invalidated');
  }

  /** The customer has decided something. An answer under way may not know of it yet: the shop is asked again. */
  onDecision(change: Partial<OrderDetail>): void {
    Object.assign(this.order.value!, change);
    if (this.order.loading) this.order.load('invalidated');
  }

  /** What stands there is of before. When nothing new has come at all, one way to try again is enough. */
  hasOwnError({ error }: { error?: HttpError }): boolean {
    return !!error && !this.order.error;
  }

  get moneyLines(): MoneyLine[] {
    return moneyLines(this.order.value!, this.shipping.value?.address?.countryId);
  }

  /** Where each parcel is: of an order on its way people look for this first. */
  get latestEvents(): { title?: string; event: OrderLogisticsInfo; at: string }[] {
    const parcels = this.order.value?.status === OrderStatus.Sent ? (this.parcels.parcels.value ?? []) : [];
    return parcels.flatMap((parcel, i) => {
      const [event] = parcel?.orderLogisticsInfos ?? [];
      const title = parcels.length > 1 ? parcelTitle('tracking', i + 1) : undefined;
      const at = [event?.location, event?.acceptTime?.slice(0, 16)].filter((part) => part).join(', ');
      return event ? { title, event, at } : [];
    });
  }

  get isShort(): boolean {
    const { requireReplacement, status } = this.order.value!;
    return !this.hasChanged && !!requireReplacement && status === OrderStatus.Preparing;
  }

  get buttons(): FootButton[] {
    return this.order.value && !this.hasChanged ? footButtons(this.order.value) : [];
  }

  /** One button is the loud one: what is due, else what the shop waits for. */
  isPrimary(wish: FootAction): boolean {
    return wish === 'pay' || wish === 'receive' || (wish === 'reOrder' && this.buttons.length === 1);
  }

  get isDue(): boolean {
    return this.buttons.some(({ action: wish }) => wish === 'pay');
  }

  get shippingSummary(): string {
    const { shippingId, shippingName } = this.order.value!;
    return methodText(this.order.value!, shippingId, shippingName);
  }

  addressSummary(address: CustomerAddress): string {
    const { firstName = '', lastName = '', city } = address;
    return [`${firstName} ${lastName}`.trim(), city].filter((part) => part).join(', ');
  }

  onAction(wish: FootAction): void {
    if (wish !== 'reOrder') {
      this.order.dropIfReloadFails();
      this.tellOthers();
    }
    const { orderId, actions } = this;
    const reload = () => this.load('invalidated');
    const deeds: Record<FootAction, () => void> = {
      cancel: () => actions.cancel(orderId),
      pay: () => actions.pay(orderId),
      receive: () => actions.confirmReceive(orderId, reload),
      review: () => actions.review(orderId, this.order.value!.status, reload),
      reOrder: () => actions.reOrder(orderId),
    };
    deeds[wish]();
  }

  /** The list below shows the order as well. */
  private tellOthers(): void {
    this.clientInfo.zvEvent.call(AppEvent.Order_Changed);
  }
}

export const OrderDetailPageModule: Routes = [{ path: '', component: OrderDetailPage }];
