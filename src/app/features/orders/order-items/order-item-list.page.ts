import { Component, inject, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { EMPTY, expand, map, reduce } from 'rxjs';
import { OrderItem, OrderItemKindCounts } from '../../../core/records/order';
import { OrderRest } from '../../../core/rest/order-rest';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { DownloadLoadingComponent } from '../../../shared/download-loading/download-loading.component';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';
import { RowSkeletonComponent } from '../../catalogue/shared/row-skeleton.component';
import { Downloads } from '../shared/downloads.service';
import { OrderDialogs } from '../shared/order-dialogs.service';
import { ItemDownloads } from './item-downloads.service';
import { ALL_ITEMS, itemKinds, PRE_ORDER, toServerKind } from './item-kinds';
import { ItemAction, ItemOrder, OrderItemRowComponent } from './order-item-row.component';
import { isLate, PreOrderNotice, preOrderNotice } from './pre-order-notice';

@Component({
  selector: 'app-order-item-list',
  imports: [...PAGE_IMPORTS, DownloadLoadingComponent, ListFootComponent, OrderItemRowComponent, RowSkeletonComponent],
  providers: [Downloads, ItemDownloads],
  templateUrl: './order-item-list.page.html',
  styleUrl: './order-item-list.page.css',
})
export class OrderItemListPage extends BasePage implements OnInit {
  readonly order: ItemOrder;
  readonly title: string;
  /** Parcel whose items are listed. Undefined for the whole order. */
  private readonly parcelNumber?: string;

  /** Selected kind of items. */
  checkedStockStatus = ALL_ITEMS;
  readonly counts = new RecordLoader<OrderItemKindCounts>(() =>
    this.orderRest.orderProductTypeQty(this.order.orderId, this.parcelNumber),
  );
  readonly pager = new ListPager<OrderItem>((page) =>
    this.fetchPage(page, this.checkedStockStatus).pipe(map(readPage.fromPageData)),
  );
  /** All pre-order items that are compensated if late. `pager` may not have loaded all of them. */
  readonly compensatedItems = new RecordLoader<OrderItem[]>(() =>
    this.fetchPage(1, PRE_ORDER).pipe(
      expand(({ page, size, total, datas }) =>
        datas?.length && page * size < total ? this.fetchPage(page + 1, PRE_ORDER) : EMPTY,
      ),
      reduce((all, { datas }) => [...all, ...(datas ?? [])], [] as OrderItem[]),
      map((items) => items.filter((item) => item.preOrder && item.presellTimeoutCompensateIsShow)),
    ),
  );
  readonly downloads = inject(Downloads);
  readonly dialogs = inject(OrderDialogs);

  private readonly itemDownloads = inject(ItemDownloads);
  private readonly orderRest = inject(OrderRest);

  constructor() {
    super();
    const query = inject(ActivatedRoute).snapshot.queryParams;
    this.order = {
      orderId: query['orderId'] ?? '',
      status: Number(query['status']),
      isCompensationExcluded: query['isRedPerson'] === 'true',
      requireReplacement: query['requireReplacement'] === 'true',
      isGiftCardOrder: query['isCouponGiftOrder'] === 'true',
    };
    this.title = query['title'] ?? 'Items Ordered';
    this.parcelNumber = query['pack'];
    this.onSessionChange(() => this.load('session-changed'));
  }

  get showsPreOrderItems(): boolean {
    return this.checkedStockStatus === PRE_ORDER;
  }

  /** Notice about compensation for late items. Undefined unless the list is filtered by pre-order items. */
  get notice(): PreOrderNotice | undefined {
    const items = this.compensatedItems.value;
    if (!this.showsPreOrderItems || this.order.isCompensationExcluded || !items?.length) return undefined;
    return preOrderNotice(this.order.status, items.filter(isLate).length);
  }

  ngOnInit(): void {
    this.load('first-load');
  }

  private load(reason: LoadReason): void {
    this.counts.load(reason);
    this.loadItems(reason);
  }

  /** Lets the customer select a kind of items, such as pre-order items, and loads only those. */
  async openStockMenu(): Promise<void> {
    const props = { dataList: itemKinds(this.counts.value ?? {}), checkedValue: this.checkedStockStatus };
    const selected = await openPickerSheet(this.modalCtrl, props, /* heights */ 0.35, 0.5);
    if (!selected) return;
    this.checkedStockStatus = selected;
    this.loadItems('first-load');
  }

  private loadItems(reason: LoadReason): void {
    this.pager.reload(reason);
    if (this.showsPreOrderItems) this.compensatedItems.load(reason);
  }

  /** Opens the form to upload photos of what the customer has made with the item, and tracks the tap. */
  private async openPhotoUpload({ productId, code, name, imgUrl }: OrderItem): Promise<void> {
    const { customerId } = this.clientInfo;
    const position = TrackPosition.ClickPictureUpload;
    AppTracker.uploadTrackInfo({ customerId, position, type: TrackType.Click });
    const { openUploadImgs } = await import('../../product/shared/upload-imgs.component');
    await openUploadImgs(this.modalCtrl, { base: { id: productId, code, name, image: imgUrl } });
  }

  /** Opens the ordered item, its replacements, the photo upload or an explanation, or downloads pictures or a test report. */
  onAction(action: ItemAction, item: OrderItem): void {
    const { orderId } = this.order;
    const handlers: Record<ItemAction, () => void> = {
      view: () => openPage(this.navCtrl, '/order-item', { orderId, itemId: item.id }),
      replace: () => openPage(this.navCtrl, '/replacement-list', { orderId, productId: item.productId }),
      uploadPhotos: () => void this.openPhotoUpload(item),
      downloadImages: () => this.itemDownloads.downloadImages(item.id, orderId),
      downloadReport: () => this.itemDownloads.downloadTestReport(item.code),
      explainReports: () => void this.dialogs.explainTestReports(),
      explainShipping: () => this.dialogs.explainShippingDiscounts(),
    };
    handlers[action]();
  }

  isDownloading({ id, code }: OrderItem): boolean {
    return this.downloads.isRunning(`images ${id}`) || this.downloads.isRunning(`report ${code}`);
  }

  toCoupon(): void {
    openPage(this.navCtrl, '/coupon');
  }

  private fetchPage(page: number, kind: string) {
    return this.orderRest.newOrderItems(this.order.orderId, page, this.parcelNumber, toServerKind(kind));
  }
}

/** Routes of the page. */
export const OrderItemListPageModule: Routes = [{ path: '', component: OrderItemListPage }];
