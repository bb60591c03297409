import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { Observable } from 'rxjs';
import { UsdAmount } from '../../../core/money/amount-types';
import { ReplacementResult } from '../../../core/records/order';
import { ReplacementOrderItem, SettlementData } from '../../../core/records/replacement';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { confirmAction } from '../../../shared/global-modal/confirm-action';
import { ZvHeaderComponent } from '../../../shared/header/zv-header.component';
import { MoneyLinesComponent } from '../../../shared/money-lines/money-lines.component';
import { Mutation } from '../../../shared/mutation';
import { RecordLoader } from '../../../shared/record-loader';
import { ChosenCategory, openCategoryFilter } from '../../catalogue/shared/category-filter/cat-filter.component';
import { openDelivery, ReplacementParcel } from '../delivery/open-delivery';
import { Bill, ParcelCosts } from '../shared/bill';
import { COSTS_CHANGED_ERROR, METHOD_GONE_ERROR, ORDER_CHANGED_TEXT, WRONG_ITEMS_TEXT } from '../shared/codes';
import { orderItemFacts } from '../shared/goods-facts';
import { GoodsRowComponent } from '../shared/goods-row.component';
import { OrderHeadComponent } from '../shared/order-head.component';
import { currencyToShow, orderMoney } from '../shared/order-money';
import { OrderPageReturn } from '../shared/order-page-return.service';
import { ParcelCostsComponent } from '../shared/parcel-costs.component';
import { SettleFootComponent } from '../shared/settle-foot.component';

export const SETTLEMENT_PAGE_IMPORTS = [
  AppSharedModule,
  GoodsRowComponent,
  IonContent,
  MoneyLinesComponent,
  OrderHeadComponent,
  ParcelCostsComponent,
  SettleFootComponent,
  ZvHeaderComponent,
];

/** Messages for changed costs or shipping methods, by the server's error. */
const CHANGE_TEXTS: Record<string, string | undefined> = {
  [COSTS_CHANGED_ERROR]: ORDER_CHANGED_TEXT,
  [METHOD_GONE_ERROR]: 'This shipping method is no longer available. Please choose another one.',
};

interface Items {
  orderItems?: ReplacementOrderItem[] | null;
  listSubtotal: UsdAmount;
}

/** Base of the pages that send the available goods of an order. Subclasses decide about the missing goods. */
@Directive()
export abstract class SettlementPage<T extends SettlementData & Items> extends BasePage {
  abstract readonly title: string;
  /** To be confirmed before the order is placed. */
  protected abstract readonly question: string;

  readonly orderId: string = inject(ActivatedRoute).snapshot.queryParams['orderId'] ?? '';
  /** The id 0 means all categories. */
  category: ChosenCategory = { id: 0 };
  readonly data = new RecordLoader<T>(
    () => this.fetchData(),
    (data) => this.onDataLoaded(data),
  );
  bill?: Bill;
  /** `sum` is the price of all packages. */
  items: { item: ReplacementOrderItem; facts: ReturnType<typeof orderItemFacts>; sum: string }[] = [];
  readonly submitting = new Mutation();

  protected readonly rest = inject(ReplacementRest);
  private readonly orderPageReturn = inject(OrderPageReturn);
  private readonly loadingCtrl = inject(LoadingController);

  constructor() {
    super();
    this.onSessionChange(() => this.data.load('session-changed'));
  }

  /** Loads the costs, and the items of the chosen category. */
  protected abstract fetchData(): Observable<T>;
  /** Sends the decision about the missing goods. */
  protected abstract submit(): Observable<ReplacementResult>;
  /** Returns the costs, and remembers the shipping method of each parcel. */
  protected abstract billOf(data: T): Bill;
  protected abstract setMethod(parcel: ReplacementParcel, id: number): void;

  ionViewWillEnter(): void {
    this.data.load('refresh');
  }

  get subtotal(): string {
    return orderMoney(this.data.value?.listSubtotal, this.data.value?.appCurrency);
  }

  /** Lets the customer choose a category. If they do, loads only its items. */
  async clickFilterCat(): Promise<void> {
    const category = await openCategoryFilter(this.modalCtrl, this.data.value?.catFilters ?? [], this.category);
    if (!category) return;
    this.category = category;
    this.data.load('invalidated');
  }

  /** Lets the customer choose the shipping method for a parcel. If they do, reloads the costs. */
  async toReplacementDelivery({ method, productCount, kind }: ParcelCosts): Promise<void> {
    const { appCurrency } = this.data.value!;
    const props = {
      orderId: this.orderId,
      deliveryId: method.id,
      invoiceCategory: productCount,
      stop: kind,
      appCurrency,
    };
    const choice = await openDelivery(this.modalCtrl, props);
    if (!choice) return;
    this.setMethod(kind, choice.choosedShipId);
    this.data.load('invalidated');
  }

  /**
   * After a confirmation, sends the decision about the missing goods, and returns to the order. If the server refuses, shows
   * a message. Then returns to the order if it is already settled, or reloads the costs if they have changed.
   */
  showConfirmPlaceOrderModal(): void {
    confirmAction(this.modalCtrl, this.question, () =>
      this.submitting.run(this.submit(), {
        loading: this.loadingCtrl,
        isSuccess: (response) => response?.status === true,
        onSuccess: () => this.orderPageReturn.returnToOrder(this.orderId),
        onRefused: ({ message }) => this.orderPageReturn.onRefused(this.orderId, () => this.onRefused(message)),
        onUnknownOutcome: () => this.orderPageReturn.checkOutcome(this.orderId),
      }),
    );
  }

  /** Shows the message for the error, or a general one. If costs or shipping methods have changed, also reloads them. */
  private onRefused(errorCode = ''): void {
    const changeText = CHANGE_TEXTS[errorCode];
    void this.toasts.show(changeText ?? WRONG_ITEMS_TEXT);
    if (changeText) this.data.load('invalidated');
  }

  /** Updates the costs and items on the screen. */
  private onDataLoaded(data: T): void {
    const appCurrency = (data.appCurrency = currencyToShow(data.appCurrency));
    this.bill = this.billOf(data);
    this.items = (data.orderItems ?? []).map((item) => ({
      item,
      facts: orderItemFacts(item, appCurrency),
      sum: orderMoney(item.salePrice * item.purchaseQty, appCurrency),
    }));
  }
}
