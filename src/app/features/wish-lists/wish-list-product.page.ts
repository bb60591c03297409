import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable, takeUntil, tap } from 'rxjs';
import { CatFilterOption } from '../../core/records/category';
import { ApiResult } from '../../core/response-state';
import { WishListRest } from '../../core/rest/wish-list-rest';
import { openPage } from '../../core/util/open-page';
import { BasePage } from '../../shared/base/base-page';
import { BatchAddToCart } from '../../shared/cart/batch-add-to-cart';
import { ConfirmAlertHelper } from '../../shared/confirm/confirm-alert-helper';
import { readPage } from '../../shared/list-pager';
import { SelectionFootComponent } from '../../shared/ticks/row-checkbox.component';
import { RowSelection } from '../../shared/ticks/row-selection';
import { ProductListType } from '../catalogue/shared/own-list/account-rows';
import { ITEM_LIST_PAGE } from '../catalogue/shared/products/item-list-page';
import { ProductPager } from '../catalogue/shared/products/product-pager';
import { WishLists } from './shared/wish-lists.service';
import { WishRemoval } from './shared/wish-removal';

/** The products of one wish list. In edit mode they are deleted, moved to other lists or put into the cart. */
@Component({
  selector: 'app-wish-list-product',
  imports: [...ITEM_LIST_PAGE, SelectionFootComponent],
  templateUrl: './wish-list-product.page.html',
  styleUrl: './wish-list-product.page.css',
})
export class WishListProductPage extends BasePage {
  readonly type = ProductListType.WishList;
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  readonly id = Number(this.query['id']) || 0;
  readonly dirName: string = this.query['dirName'] ?? '';

  catFilters: CatFilterOption[] = [];
  isEdit = false;
  /** Something was deleted: leads to the recycle bin, until the customer closes it. */
  showDeleteSuccess = false;
  readonly pager = new ProductPager((page, { text, category }) => {
    const { customerId, currencyId } = this.clientInfo;
    return this.wishListRest.myWishListDir(customerId, page, category.id ?? undefined, this.id, currencyId, text).pipe(
      tap((answer) => (this.catFilters = answer.catFilters ?? this.catFilters)),
      map(({ page, isEmptyWishList }) => readPage.fromPageData(isEmptyWishList ? undefined : page)),
    );
  });
  readonly selection = new RowSelection(this.pager);

  @ViewChild(IonContent) private readonly content!: IonContent;
  private readonly wishListRest = inject(WishListRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly adding = new BatchAddToCart();
  private readonly removal = new WishRemoval();
  /** Something has come onto the list meanwhile. */
  private isOld = false;
  /** From a tap until its chooser has closed. */
  private isChoosing = false;

  constructor() {
    super();
    inject(WishLists)
      .changes$.pipe(takeUntil(this.destroy$))
      .subscribe(
        ({ dirIds, removedProductIds: gone }) => (this.isOld ||= !gone && (dirIds?.includes(this.id) ?? true)),
      );
  }

  private get checkIds(): number[] {
    return this.selection.selectedRows.map(({ base }) => base.id);
  }

  setEditMode(isEdit: boolean): void {
    this.isEdit = isEdit;
    this.selection.clear();
    if (isEdit) this.pager.reload('refresh');
    void this.content.scrollToTop(500);
  }

  ionViewWillEnter(): void {
    if (!this.isOld) return;
    this.isOld = this.showDeleteSuccess = false;
    this.pager.reload('invalidated');
  }

  /** What went there may be here again afterwards. */
  toRecycleBin(): void {
    this.isOld = true;
    openPage(this.navCtrl, '/recycle-bin', { type: 2 });
  }

  batchDeleteWishList(): void {
    const ids = this.checkIds;
    const left = () => (this.showDeleteSuccess = true);
    const toBin = () => this.removal.moveToRecycleBin(this.leaving(ids), ids, this.id, left);
    if (ids.length) void ConfirmAlertHelper.deleteAlt(this.alertCtrl, toBin);
  }

  /** To the lists that the customer chooses. With this one among them the products stay here as well. */
  async moveToAnotherWishlist(): Promise<void> {
    const productIds = this.checkIds;
    if (!productIds.length || this.isChoosing) return;
    this.isChoosing = true;
    const { openWishListChooser } = await import('./add-to-wishlist/add-to-wishlist.page');
    const props = { productIds, isBatchMove: true, excludeDirId: this.id };
    const chosen = await openWishListChooser(this.modalCtrl, props).finally(() => (this.isChoosing = false));
    if (!chosen || chosen.selectIds.includes(this.id)) return;
    this.removal.remove(this.leaving(productIds), productIds, this.id);
  }

  /** What did not come into the cart stays ticked. */
  batchAddToCart(): void {
    const wanted = this.selection.selectedRows.map((product) => ({ product, qty: 1 }));
    if (wanted.length)
      this.adding.add(wanted, (missing) => missing.length && this.selection.keepOnly((row) => missing.includes(row)));
  }

  private leaving(ids: number[]): Observable<ApiResult> {
    return this.wishListRest.deleteBatchWishList(this.clientInfo.customerId, ids, this.id);
  }
}

export const WishListProductPageModule: Routes = [{ path: '', component: WishListProductPage }];
