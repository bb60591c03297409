import { Component, inject, Input, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map, of } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { CartLine } from '../../../core/records/cart';
import { CheckoutCounts } from '../../../core/records/checkout';
import { PageData } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { openHelpPage } from '../../../core/util/help-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { fillMissingProduct } from '../../../shared/cart/fill-missing-product';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPage, ListPager, readPage } from '../../../shared/list-pager';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { BackService } from '../../../shared/navigation/back.service';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { PriceComponent } from '../../../shared/price/price.component';
import { MethodDialogs } from '../shipping-method-list/method-dialogs.service';

export interface ProductItemListProps {
  /** The first list page, already loaded. */
  pageData?: PageData<CartLine>;
  /** Number of lines of each kind. */
  checkedProductQtyMap?: CheckoutCounts | null;
  /** Whether the lines are those of the second storefront. */
  isSelected?: boolean;
  lineIds?: number[];
}

const ALL = 'All Items';
const PRE_ORDER = 'Pre-Order Items';

/**
 * Returns the labels by which the list can be filtered: "All Items", and the special kinds of items in the order. "Regular
 * Items" is only there beside promotion or sale items. The chosen label is also sent to the server.
 */
export function itemKindLabels(counts: CheckoutCounts | null | undefined): string[] {
  const { Normal = 0, Promotion = 0, Closeout = 0, FreightExcludeProduct = 0, PerOrder = 0, Limite = 0 } = counts ?? {};
  const kinds: [label: string, lines: number][] = [
    ['Regular Items', Promotion || Closeout ? Normal : 0],
    ['Promotion Items', Promotion],
    ['Big Sale items', Closeout],
    ['No Shipping Discount', FreightExcludeProduct],
    [PRE_ORDER, PerOrder],
    ['Shipping Restriction', Limite],
  ];
  return [ALL, ...kinds.filter(([, lines]) => lines > 0).map(([label]) => label)];
}

function toListPage(data: PageData<CartLine> | null | undefined): ListPage<CartLine> {
  const page = readPage.fromPageData(data);
  return { ...page, rows: page.rows.map(fillMissingProduct) };
}

/** Lists the items of the checkout. */
@Component({
  selector: 'app-product-item-list',
  imports: [
    AppSharedModule,
    IonContent,
    LazyImageDirective,
    ListFootComponent,
    ModalHeadComponent,
    NotificationComponent,
    PriceComponent,
  ],
  templateUrl: './product-item-list.page.html',
  styleUrl: './product-item-list.page.css',
})
export class ProductItemListPage implements ProductItemListProps, OnInit {
  @Input() pageData?: PageData<CartLine>;
  @Input() checkedProductQtyMap?: CheckoutCounts | null;
  @Input() isSelected = false;
  @Input() lineIds?: number[];

  /** Set by the framework if the page is opened as a modal. */
  modal?: HTMLIonModalElement;
  /** Labels of the kinds of items to filter by. */
  stockStatus = [ALL];
  checkedStockStatus = ALL;
  readonly pager = new ListPager<CartLine>((page) => this.loadPage(page));
  readonly dialogs = inject(MethodDialogs);

  private readonly session = ClientInfo.instance;
  private readonly checkOutRest = inject(CheckOutRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly back = inject(BackService);

  get hasPreOrderNote(): boolean {
    return this.checkedStockStatus === PRE_ORDER && this.session.isOvertimePaymentSwitch;
  }

  ngOnInit(): void {
    this.stockStatus = itemKindLabels(this.checkedProductQtyMap);
    this.pager.next();
  }

  /** Returns the discount in percent, if any. Free products have 100 %, even if their record contains a price. */
  discountOf({ price, firstJoinPrice }: CartLine): number | undefined {
    if (firstJoinPrice === 0) return 100;
    return price.promotion ? price.discount : undefined;
  }

  /** Lets the customer choose a kind of items, such as pre-order items, and loads their list. */
  async openStockMenu(): Promise<void> {
    const props = { dataList: this.stockStatus, checkedValue: this.checkedStockStatus };
    // heights of the sheet, as parts of the screen
    const chosen = await openPickerSheet(this.modalCtrl, props, 0.3, 0.5);
    if (!chosen) return;
    this.checkedStockStatus = chosen;
    this.pager.reload('first-load');
  }

  toHelpCenter(): void {
    openHelpPage('onTimeService');
  }

  close(): void {
    void (this.modal ? this.modal.dismiss() : this.back.doBack());
  }

  /** Loads a list page of the chosen kind of items. Only the first page of all items is taken from `pageData`. */
  private loadPage(page: number) {
    if (page === 1 && this.checkedStockStatus === ALL && this.pageData) return of(toListPage(this.pageData));
    const { customerId, currencyId } = this.session;
    const pages = this.isSelected ? { page: 1, selectedPage: page } : { page, selectedPage: 1 };
    const request = { ...pages, customerId, currencyId, zvCkCartIds: this.lineIds, type: this.checkedStockStatus };
    return this.checkOutRest
      .loadCheckoutItems(request)
      .pipe(map((response) => toListPage(this.isSelected ? response.selectedPageData : response.zvPageData)));
  }
}

/** Routes of the page. */
export const ProductItemListPageModule: Routes = [{ path: '', component: ProductItemListPage }];
