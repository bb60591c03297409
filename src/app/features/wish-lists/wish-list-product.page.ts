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
  showDeleteSuccess = false;
  readonly pager = new ProductPager((page, { text, category }) => {
    const { customerId, currencyId } = this.clientInfo;
    return this.wishListRest.myWishListDir(customerId, page, category.id ?? undefined, this.id, currencyId, text).pipe(
      tap((response) => (this.catFilters = response.catFilters ?? this.catFilters)),
      map(({ page, isEmptyWishList }) => readPage.fromPageData(isEmptyWishList ? undefined : page)),
    );
  });
  readonly selection = new RowSelection(this.pager);

  @ViewChild(IonContent) private readonly content!: IonContent;
  private readonly wishListRest = inject(WishListRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly addingToCart = new BatchAddToCart();
  private readonly removal = new WishRemoval();
  /** Whether products may have been added to the list since it was loaded. */
  private mustReload = false;
  /** True while the customer chooses the lists to which products are moved. */
  private isChoosing = false;

  constructor() {
    super();
    inject(WishLists)
      .changes$.pipe(takeUntil(this.destroy$))
      .subscribe(
        ({ dirIds, removedProductIds }) =>
          (this.mustReload ||= !removedProductIds && (dirIds?.includes(this.id) ?? true)),
      );
  }

  /** Ids of the selected products. */
  private get checkIds(): number[] {
    return this.selection.selectedRows.map(({ base }) => base.id);
  }

  /** Switches the edit mode, deselects all products and scrolls to the top. When switched on, reloads the products. */
  setEditMode(isEdit: boolean): void {
    this.isEdit = isEdit;
    this.selection.clear();
    if (isEdit) this.pager.reload('refresh');
    void this.content.scrollToTop(500);
  }

  /** If products may have been added on another page, reloads them and hides the message about deleted ones. */
  ionViewWillEnter(): void {
    if (!this.mustReload) return;
    this.mustReload = this.showDeleteSuccess = false;
    this.pager.reload('invalidated');
  }

  toRecycleBin(): void {
    this.mustReload = true;
    // 2: products deleted from wish lists
    openPage(this.navCtrl, '/recycle-bin', { type: 2 });
  }

  /** After a confirmation, moves the selected products to the recycle bin and shows a message. */
  batchDeleteWishList(): void {
    const ids = this.checkIds;
    const onRemoved = () => (this.showDeleteSuccess = true);
    const moveToRecycleBin = () => this.removal.moveToRecycleBin(this.removalRequest(ids), ids, this.id, onRemoved);
    if (ids.length) void ConfirmAlertHelper.deleteAlt(this.alertCtrl, moveToRecycleBin);
  }

  /** Moves the selected products to the lists that the customer chooses. If this list is one of them, they also stay here. */
  async moveToAnotherWishlist(): Promise<void> {
    const productIds = this.checkIds;
    if (!productIds.length || this.isChoosing) return;
    this.isChoosing = true;
    const { openWishListChooser } = await import('./add-to-wishlist/add-to-wishlist.page');
    const props = { productIds, isBatchMove: true, excludeDirId: this.id };
    const chosen = await openWishListChooser(this.modalCtrl, props).finally(() => (this.isChoosing = false));
    if (!chosen || chosen.selectIds.includes(this.id)) return;
    this.removal.remove(this.removalRequest(productIds), productIds, this.id);
  }

  /** Adds one package of each selected product to the cart, and shows the result. If only some are added, deselects these. */
  batchAddToCart(): void {
    const products = this.selection.selectedRows.map((product) => ({ product, qty: 1 }));
    if (products.length)
      this.addingToCart.add(
        products,
        (missing) => missing.length && this.selection.keepOnly((row) => missing.includes(row)),
      );
  }

  private removalRequest(ids: number[]): Observable<ApiResult> {
    return this.wishListRest.deleteBatchWishList(this.clientInfo.customerId, ids, this.id);
  }
}

/** Routes of the page. */
export const WishListProductPageModule: Routes = [{ path: '', component: WishListProductPage }];
