import { Component, inject, Input, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { rejectEmpty } from '../../../core/http/http-error';
import { LocalAmount } from '../../../core/money/amount-types';
import { ReplacementOrderItem, ShortOfStockData } from '../../../core/records/replacement';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { Id } from '../../../core/rest/session-params';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { BackService } from '../../../shared/navigation/back.service';
import { RowSkeletonComponent } from '../../catalogue/shared/row-skeleton.component';
import { GoodsFacts, missingItemFacts } from '../shared/goods-facts';
import { GoodsRowComponent } from '../shared/goods-row.component';

interface ShortItem extends ReplacementOrderItem<LocalAmount> {
  facts: GoodsFacts;
  missingValue: LocalAmount;
}

/** Lists the missing goods of an order, each with a button that shows similar products. */
@Component({
  selector: 'app-replacement-product',
  imports: [
    AppSharedModule,
    GoodsRowComponent,
    IonContent,
    ListFootComponent,
    ModalHeadComponent,
    RowSkeletonComponent,
  ],
  templateUrl: './replacement-product.page.html',
  styleUrl: './replacement-product.page.css',
})
export class ReplacementProductPage extends BasePage implements OnInit {
  @Input() orderId: Id = inject(ActivatedRoute).snapshot.queryParams['orderId'] ?? '';

  /** Set by Ionic if the page is a modal. */
  modal?: HTMLIonModalElement;

  /** The last response, which contains the totals. */
  shortStockData?: ShortOfStockData;
  readonly pager = new ListPager<ShortItem>((page) => this.loadPage(page));

  private readonly rest = inject(ReplacementRest);
  private readonly back = inject(BackService);

  constructor() {
    super();
    this.onSessionChange(() => this.pager.reload('session-changed'));
  }

  ngOnInit(): void {
    this.pager.next();
  }

  /** Shows products that are similar to the item. If this page is a modal, the page below shows them. */
  toReplacementList({ productId }: ShortItem): void {
    if (this.modal) void this.modal.dismiss({ dismissed: true, productId });
    else openPage(this.navCtrl, '/replacement-list', { orderId: this.orderId, productId });
  }

  close(): void {
    void (this.modal ? this.modal.dismiss() : this.back.doBack());
  }

  /** Loads a list page of missing goods, and updates the totals. */
  private loadPage(page: number) {
    const { customerId, currencyId } = this.clientInfo;
    return this.rest.shortOfStock(this.orderId, page, customerId, currencyId).pipe(
      rejectEmpty(),
      map((response) => {
        this.shortStockData = response;
        const { data, page } = response.orderItems ?? {};
        const rows = data?.map((item) => ({
          ...item,
          facts: missingItemFacts(item),
          missingValue: item.salePrice * (item.purchaseQty - item.readyQty),
        }));
        return readPage.fromPageCount(rows, page?.currentPage ?? 1, page?.pageCount ?? 1);
      }),
    );
  }
}

/** Routes of the page. */
export const ReplacementProductPageModule: Routes = [{ path: '', component: ReplacementProductPage }];
