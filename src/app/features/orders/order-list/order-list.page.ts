import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { map, tap } from 'rxjs';
import { HttpError, suppressErrorToast } from '../../../core/http/http-error';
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
import { LatestRequest } from '../../../shared/request-guards';
import { LoadReason } from '../../../shared/stale-data-policy';
import { OrderActions } from '../order-actions.service';
import { Downloads } from '../shared/downloads.service';
import { OrderDialogs } from '../shared/order-dialogs.service';
import { Invoices } from './invoices.service';
import { ListedOrder, OrderAction, OrderCardComponent } from './order-card.component';

const LABELS: Partial<Record<OrderStatus, string>> = { [OrderStatus.Review]: 'Awaiting Review' };
const labelOf = (status: OrderStatus) => LABELS[status] ?? OrderStatus[status] ?? '';

/** What the customer may choose from, in the order of an order's life. */
const statuses = Object.values(OrderStatus).filter((status) => typeof status === 'number');

/** They lead to where the order changes. */
const CHANGING: OrderAction[] = ['pay', 'cancel', 'review'];

/** Filters of one tap. Only one of them is on. */
type QuickFilter = 'payment' | 'replacement';

class Orders extends ListPager<ListedOrder> {
  protected override keyOf({ orderId }: ListedOrder): unknown {
    return orderId;
  }
}

/** The customer's orders. */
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
  /** Was cancelled a moment ago. */
  cancelledOrderId?: string;
  awaitingPaymentQty = 0;
  replacementOrderQty = 0;
  readonly pager = new Orders((page) => this.load(page));
  readonly downloads = inject(Downloads);

  /** Its own page lies above: on return the card follows what happened there. */
  private opened?: ListedOrder;
  private readonly refreshing = new LatestRequest();
  /** What the field held when the list was last asked for. */
  private pNameOrCode = '';
  private joined = new Set<number | string>();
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
      this.opened = undefined;
      // an answer under way is of before
      this.refreshing.cancel();
      this.pager.cancel();
      this.pager.dropIfReloadFails();
      // until the shop says how it stands now, it offers nothing of before
      const hasChanged = (row: ListedOrder) => `${row.orderId}` === `${orderId}`;
      this.pager.rows = this.pager.rows.map((row) => (hasChanged(row) ? { ...row, btnState: undefined } : row));
    });
  }

  get title(): string {
    return labelOf(this.orderStatus);
  }

  /** A filter that is on can be taken off, also when it leaves nothing. */
  get hasNotice(): boolean {
    const orders = this.awaitingPaymentQty + this.replacementOrderQty;
    return !!this.quickFilter || (orders > 0 && this.orderStatus !== OrderStatus.Review);
  }

  ionViewWillEnter(): void {
    if (this.opened && this.search.text === this.pNameOrCode) this.refresh(this.opened);
    else this.reload('refresh');
  }

  reload(why: LoadReason, pull?: Event): void {
    this.opened = undefined;
    this.refreshing.cancel();
    const isSame = this.search.text === this.pNameOrCode;
    this.pNameOrCode = this.search.text;
    this.pager.reload(isSame ? why : 'replace', pull);
  }

  async changeOrderStatus(): Promise<void> {
    const dataList = statuses.map(labelOf);
    const chosen = await openPickerSheet(this.modalCtrl, { dataList, checkedValue: this.title || 'All' }, 0.65);
    if (chosen) this.narrow(statuses[dataList.indexOf(chosen)], this.quickFilter);
  }

  toggle(filter: QuickFilter): void {
    this.narrow(OrderStatus.All, this.quickFilter === filter ? undefined : filter);
  }

  /** Travels with the order below. */
  isJoined({ orderId }: OrderSummary): boolean {
    return this.joined.has(orderId);
  }

  onAction(wish: OrderAction, order: ListedOrder): void {
    if (CHANGING.includes(wish)) this.pager.dropIfReloadFails();
    const { orderId } = order;
    const reload = () => this.reload('invalidated');
    const deeds: Record<OrderAction, () => void> = {
      view: () => this.view(order),
      pay: () => this.actions.pay(orderId),
      cancel: () => this.actions.cancel(orderId),
      receive: () => this.actions.confirmReceive(orderId, reload),
      review: () => this.actions.review(orderId, OrderStatus[order.orderStatus as keyof typeof OrderStatus], reload),
      reOrder: () => this.actions.reOrder(orderId),
      ticket: () => openPage(this.navCtrl, '/message-list'),
      coupon: () => openPage(this.navCtrl, '/coupon'),
      onTime: () => this.dialogs.explainOnTimeService(),
      customInvoice: () => this.invoices.open(order, 'custom', this.orderStatus),
      realInvoice: () => this.invoices.open(order, 'real', this.orderStatus),
    };
    deeds[wish]();
  }

  private view(order: ListedOrder): void {
    this.opened = order;
    openPage(this.navCtrl, '/order-detail', { orderId: order.orderId });
  }

  private narrow(status: OrderStatus, filter?: QuickFilter): void {
    this.orderStatus = status;
    this.quickFilter = filter;
    this.cancelledOrderId = undefined;
    this.reload('replace');
  }

  /** The page of the list that holds the order tells how it stands now; the others stay, unless orders came or went. */
  private refresh({ page }: ListedOrder): void {
    this.opened = undefined;
    this.refreshing.switchTo(this.ask(page)).subscribe({
      next: ({ orderBeanList }) => {
        const fresh = new Map(this.listed(orderBeanList, page).map((order) => [order.orderId, order]));
        const known = this.pager.rows.filter((row) => row.page === page);
        if (fresh.size !== known.length || known.some(({ orderId }) => !fresh.has(orderId)))
          return this.reload('refresh');
        this.pager.rows = this.pager.rows.map((row) => fresh.get(row.orderId) ?? row);
      },
      error: (failure: HttpError) => {
        suppressErrorToast(failure);
        // what stands there was true a moment ago
        this.reload('refresh');
      },
    });
  }

  private load(page: number) {
    return this.ask(page).pipe(
      tap(({ combineFlagFirstOrderIds }) => {
        this.joined = new Set([...(page > 1 ? this.joined : []), ...(combineFlagFirstOrderIds ?? [])]);
      }),
      map(({ orderBeanList, pageCount }) => readPage.fromPageCount(this.listed(orderBeanList, page), page, pageCount)),
    );
  }

  private ask(page: number) {
    const { customerId, currencyId } = this.clientInfo;
    const [payment, replacement] = ['payment', 'replacement'].map((filter) => Number(filter === this.quickFilter));
    // a field that is out of sight narrows nothing
    const text = this.quickFilter ? '' : this.pNameOrCode;
    return this.orderRest
      .getAllOrder(customerId, this.orderStatus, page, currencyId, payment, replacement, text)
      .pipe(
        tap(({ awaitingPaymentQty, replacementOrderQty }: OrderListResult) =>
          Object.assign(this, { awaitingPaymentQty, replacementOrderQty }),
        ),
      );
  }

  private listed(orders: OrderSummary[] | undefined, page: number): ListedOrder[] {
    return (orders ?? []).map((order) => ({
      ...order,
      page,
      payBefore: Date.now() + 1000 * (order.lastPayTime ?? 0),
    }));
  }
}

export const OrderListPageModule: Routes = [{ path: '', component: OrderListPage }];
