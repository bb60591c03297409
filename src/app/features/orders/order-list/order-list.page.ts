import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { map, tap } from 'rxjs';
import { OrderListResult, OrderSummary } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { OrderRest } from '../../../core/rest/order-rest';
import { Id } from '../../../core/rest/session-params';
import { AppEvent } from '../../../core/session/event-bus';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { DownloadLoadingComponent } from '../../../shared/download-loading/download-loading.component';
import { ItemSearchComponent } from '../../../shared/item-search/item-search.component';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { LoadReason } from '../../../shared/stale-data-policy';
import { OrderActions } from '../order-actions.service';
import { Downloads } from '../shared/downloads.service';
import { OrderDialogs } from '../shared/order-dialogs.service';
import { Invoices } from './invoices.service';
import { OrderAction, OrderCardComponent } from './order-card.component';

const LABELS: Partial<Record<OrderStatus, string>> = { [OrderStatus.Review]: 'Awaiting Review' };
const labelOf = (status: OrderStatus) => LABELS[status] ?? OrderStatus[status] ?? '';

const statuses = Object.values(OrderStatus).filter((status) => typeof status === 'number');

/** Actions that open a page to change the order. */
const CHANGING_ACTIONS: OrderAction[] = ['pay', 'cancel', 'review'];

/** Orders that wait for a payment, or for a decision about replacements. */
type QuickFilter = 'payment' | 'replacement';

@Component({
  selector: 'app-order-list',
  imports: [
    ...PAGE_IMPORTS,
    DownloadLoadingComponent,
    IonRefresher,
    IonRefresherContent,
    ItemSearchComponent,
    ListFootComponent,
    OrderCardComponent,
  ],
  providers: [Downloads, Invoices, OrderActions],
  templateUrl: './order-list.page.html',
  styleUrl: './order-list.page.css',
})
export class OrderListPage extends BasePage {
  orderStatus: OrderStatus;
  quickFilter?: QuickFilter;
  /** Order that was just cancelled. The page shows a message about it. */
  cancelledOrderId?: string;
  awaitingPaymentQty = 0;
  replacementOrderQty = 0;
  readonly pager = new ListPager<OrderSummary>(
    (page) => this.loadPage(page),
    ({ orderId }) => orderId,
  );
  readonly downloads = inject(Downloads);

  /** Search text of the last request. */
  private pNameOrCode = '';
  /** Orders that are shipped together with the next one in the list. */
  private combinedOrderIds = new Set<number | string>();
  private readonly actions = inject(OrderActions);
  private readonly invoices = inject(Invoices);
  private readonly dialogs = inject(OrderDialogs);
  private readonly orderRest = inject(OrderRest);
  @ViewChild(ItemSearchComponent, { static: true }) private readonly search!: ItemSearchComponent;

  constructor() {
    super();
    const query = inject(ActivatedRoute).snapshot.queryParams;
    this.orderStatus = Number(query['orderStatus'] ?? OrderStatus.All);
    this.cancelledOrderId = query['cancelledOrderId'];
    if (query['searchCanpayment'] === '1') this.quickFilter = 'payment';
    if (query['searchRequireReplace'] === '1') this.quickFilter = 'replacement';
    this.onSessionChange(() => this.reload('session-changed'));
    this.listen(AppEvent.Order_Changed, (orderId?: Id) => {
      // the pending response contains the old order
      this.pager.cancel();
      this.pager.markOutdated();
      // hide the actions of the changed order until it is loaded again
      const hasChanged = (row: OrderSummary) => `${row.orderId}` === `${orderId}`;
      this.pager.rows = this.pager.rows.map((row) => (hasChanged(row) ? { ...row, btnState: undefined } : row));
    });
  }

  get title(): string {
    return labelOf(this.orderStatus);
  }

  /** An active filter stays visible without any orders, so that it can be switched off. */
  get showsQuickFilters(): boolean {
    const orders = this.awaitingPaymentQty + this.replacementOrderQty;
    return !!this.quickFilter || (orders > 0 && this.orderStatus !== OrderStatus.Review);
  }

  ionViewWillEnter(): void {
    this.reload('refresh');
  }

  /**
   * Reloads the list with the current filters and search text.
   * @param pull event of the refresher, completed at the end
   */
  reload(reason: LoadReason, pull?: Event): void {
    const isSameText = this.search.text === this.pNameOrCode;
    this.pNameOrCode = this.search.text;
    // the old rows don't match a new search text
    this.pager.reload(isSameText ? reason : 'first-load', pull);
  }

  /** Lets the customer filter the list by status. */
  async changeOrderStatus(): Promise<void> {
    const dataList = statuses.map(labelOf);
    const selected = await openPickerSheet(
      this.modalCtrl,
      { dataList, checkedValue: this.title || 'All' },
      /* height */ 0.65,
    );
    if (selected) this.applyFilters(statuses[dataList.indexOf(selected)], this.quickFilter);
  }

  /** Switches a quick filter on or off, and shows orders of all statuses. */
  toggleQuickFilter(filter: QuickFilter): void {
    this.applyFilters(OrderStatus.All, this.quickFilter === filter ? undefined : filter);
  }

  isCombined({ orderId }: OrderSummary): boolean {
    return this.combinedOrderIds.has(orderId);
  }

  /** Starts the action. Before a payment, cancellation or review, marks the list as outdated. */
  onAction(action: OrderAction, order: OrderSummary): void {
    if (CHANGING_ACTIONS.includes(action)) this.pager.markOutdated();
    const { orderId } = order;
    const reload = () => this.reload('invalidated');
    const handlers: Record<OrderAction, () => void> = {
      view: () => openPage(this.navCtrl, '/order-detail', { orderId }),
      pay: () => this.actions.openPayment(orderId),
      cancel: () => this.actions.openCancellation(orderId),
      receive: () => this.actions.confirmReceive(orderId, reload),
      review: () => this.actions.startReview(orderId, OrderStatus[order.orderStatus as keyof typeof OrderStatus]),
      reOrder: () => this.actions.reOrder(orderId),
      ticket: () => openPage(this.navCtrl, '/message-list'),
      coupon: () => openPage(this.navCtrl, '/coupon'),
      onTime: () => this.dialogs.explainOnTimeService(),
      customsInvoice: () => this.invoices.downloadInvoice(order, 'customs', this.orderStatus),
      finalInvoice: () => this.invoices.downloadInvoice(order, 'final', this.orderStatus),
    };
    handlers[action]();
  }

  /** Loads the list with these filters, and hides the confirmation of a cancelled order. */
  private applyFilters(status: OrderStatus, filter?: QuickFilter): void {
    this.orderStatus = status;
    this.quickFilter = filter;
    this.cancelledOrderId = undefined;
    this.reload('first-load');
  }

  /** Emits a list page with the current filters. Also updates the quick filters, and which orders are shipped together. */
  private loadPage(page: number) {
    const { customerId, currencyId } = this.clientInfo;
    const [payment, replacement] = ['payment', 'replacement'].map((filter) => Number(filter === this.quickFilter));
    // ignore the search text, since a quick filter hides its field
    const text = this.quickFilter ? '' : this.pNameOrCode;
    return this.orderRest.getAllOrder(customerId, this.orderStatus, page, currencyId, payment, replacement, text).pipe(
      tap(({ awaitingPaymentQty = 0, replacementOrderQty = 0, combineFlagFirstOrderIds }: OrderListResult) => {
        if (page === 1) Object.assign(this, { awaitingPaymentQty, replacementOrderQty });
        this.combinedOrderIds = new Set([
          ...(page > 1 ? this.combinedOrderIds : []),
          ...(combineFlagFirstOrderIds ?? []),
        ]);
      }),
      map(({ orderBeanList, pageCount }) => readPage.fromPageCount(orderBeanList, page, pageCount)),
    );
  }
}

/** Routes of the page. */
export const OrderListPageModule: Routes = [{ path: '', component: OrderListPage }];
