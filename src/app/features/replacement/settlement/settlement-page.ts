import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { Observable } from 'rxjs';
import { Usd } from '../../../core/money/units';
import { ReplacementResult } from '../../../core/records/order';
import { ReplacementOrderItem, SettlementData } from '../../../core/records/replacement';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { Change } from '../../../shared/change';
import { askFirst } from '../../../shared/global-modal/ask-first';
import { ZvHeaderComponent } from '../../../shared/header/zv-header.component';
import { Loaded } from '../../../shared/loaded';
import { MoneyLinesComponent } from '../../../shared/money-lines/money-lines.component';
import { ChosenCategory, openCategoryFilter } from '../../catalogue/pieces/category-filter/cat-filter.component';
import { openDelivery, Stop } from '../delivery/open-delivery';
import { Bill, ParcelCosts } from '../pieces/bill';
import { CHANGED, NEW_COSTS, NO_SUCH_METHOD, WRONG_ITEMS } from '../pieces/codes';
import { itemFacts } from '../pieces/goods-facts';
import { GoodsRowComponent } from '../pieces/goods-row.component';
import { OrderHeadComponent } from '../pieces/order-head.component';
import { currencyToShow, orderMoney } from '../pieces/order-money';
import { ParcelCostsComponent } from '../pieces/parcel-costs.component';
import { SettleFootComponent } from '../pieces/settle-foot.component';
import { Settled } from '../pieces/settled.service';

/** What both pages that send an order without substitutes are made of. */
export const SETTLEMENT_PAGE = [
  AppSharedModule,
  GoodsRowComponent,
  IonContent,
  MoneyLinesComponent,
  OrderHeadComponent,
  ParcelCostsComponent,
  SettleFootComponent,
  ZvHeaderComponent,
];

/** What the customer hears of a change that can be looked at here. */
const CHANGES: Record<string, string | undefined> = {
  [NEW_COSTS]: CHANGED,
  [NO_SUCH_METHOD]: 'This shipping method is no longer available. Please choose another one.',
};

interface Items {
  orderItems?: ReplacementOrderItem[] | null;
  listSubtotal: Usd;
}

/** Sends what an order has ready, once the customer has seen what that costs. The rest is another page's business each. */
@Directive()
export abstract class SettlementPage<T extends SettlementData & Items> extends BasePage {
  abstract readonly title: string;
  protected abstract readonly question: string;

  readonly orderId: string = inject(ActivatedRoute).snapshot.queryParams['orderId'] ?? '';
  category: ChosenCategory = { id: 0 };
  readonly data = new Loaded<T>(
    () => this.ask(),
    (data) => this.arrived(data),
  );
  bill?: Bill;
  items: { item: ReplacementOrderItem; facts: ReturnType<typeof itemFacts>; sum: string }[] = [];
  readonly submitting = new Change();

  protected readonly rest = inject(ReplacementRest);
  private readonly settled = inject(Settled);
  private readonly indicators = inject(LoadingController);

  constructor() {
    super();
    this.followAsker(() => this.data.load('somebody else'));
  }

  protected abstract ask(): Observable<T>;
  protected abstract submit(): Observable<ReplacementResult>;
  /** Also takes over the shipping methods that the shop proposes. */
  protected abstract billOf(data: T): Bill;
  protected abstract setMethod(parcel: Stop, id: number): void;

  ionViewWillEnter(): void {
    this.data.load('in sight');
  }

  get subtotal(): string {
    return orderMoney(this.data.value?.listSubtotal, this.data.value?.appCurrency);
  }

  async clickFilterCat(): Promise<void> {
    const category = await openCategoryFilter(this.modalCtrl, this.data.value?.catFilters ?? [], this.category);
    if (!category) return;
    this.category = category;
    this.data.load('changed');
  }

  async toReplacementDelivery({ method, count, stop }: ParcelCosts): Promise<void> {
    const { appCurrency } = this.data.value!;
    const props = { orderId: this.orderId, deliveryId: method.id, invoiceCategory: count, stop, appCurrency };
    const choice = await openDelivery(this.modalCtrl, props);
    if (!choice) return;
    this.setMethod(stop, choice.choosedShipId);
    this.data.load('changed');
  }

  showConfirmPlaceOrderModal(): void {
    askFirst(this.modalCtrl, this.question, () =>
      this.submitting.run(this.submit(), {
        cover: this.indicators,
        isDone: (answer) => answer?.status === true,
        done: () => this.settled.toOrder(this.orderId),
        refused: ({ message }) => this.settled.refused(this.orderId, () => this.refused(message)),
        unclear: () => this.settled.lookUp(this.orderId),
      }),
    );
  }

  /** The costs or the ways are others now: the customer looks at them and decides anew. */
  private refused(message = ''): void {
    const change = CHANGES[message];
    void this.toasts.show(change ?? WRONG_ITEMS);
    if (change) this.data.load('changed');
  }

  private arrived(data: T): void {
    const appCurrency = (data.appCurrency = currencyToShow(data.appCurrency));
    this.bill = this.billOf(data);
    this.items = (data.orderItems ?? []).map((item) => ({
      item,
      facts: itemFacts(item, appCurrency),
      sum: orderMoney(item.salePrice * item.purchaseQty, appCurrency),
    }));
  }
}
