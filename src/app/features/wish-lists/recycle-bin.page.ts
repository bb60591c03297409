import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { defer, map, Observable, of, switchMap } from 'rxjs';
import { ProductCard } from '../../core/records/product-card';
import { ProductRest } from '../../core/rest/product-rest';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { WishListRest } from '../../core/rest/wish-list-rest';
import { BasePage } from '../../shared/base/base-page';
import { AddToCartService } from '../../shared/cart/add-to-cart.service';
import { CartContents, CartLookup } from '../../shared/cart/cart-lookup';
import { failedToAddText } from '../../shared/cart/failed-to-add-text';
import { ConfirmAlertHelper } from '../../shared/confirm/confirm-alert-helper';
import { readPage } from '../../shared/list-pager';
import { ifServerConfirms, Mutation, wasNotRefused, withBaseline } from '../../shared/mutation';
import { openPickerSheet } from '../../shared/picker-sheet/picker-sheet.modal';
import { SelectionFootComponent } from '../../shared/ticks/row-checkbox.component';
import { RowSelection } from '../../shared/ticks/row-selection';
import { ProductListType } from '../catalogue/shared/own-list/account-rows';
import { ITEM_LIST_PAGE } from '../catalogue/shared/products/item-list-page';
import { ProductPager } from '../catalogue/shared/products/product-pager';
import { WishHeart } from './shared/wish-heart.service';
import { WishLists } from './shared/wish-lists.service';

/** Menu entries for the two bins, named after the place where the products were deleted. */
const CART_BIN = 'Shopping Cart';
const WISH_LIST_BIN = 'Wish List';

@Component({
  selector: 'app-recycle-bin',
  imports: [...ITEM_LIST_PAGE, SelectionFootComponent],
  templateUrl: './recycle-bin.page.html',
  styleUrl: './recycle-bin.page.css',
})
export class RecycleBinPage extends BasePage {
  isEdit = false;
  readonly pager = new ProductPager<ProductCard, { bin: string }>(
    (page, { bin }) =>
      (bin === CART_BIN
        ? this.productRest.getRecycleBinCartProducts(page)
        : this.productRest.getRecycleBinWishProducts(page)
      ).pipe(map(readPage.fromPageData)),
    { bin: Number(inject(ActivatedRoute).snapshot.queryParams['type']) === 2 ? WISH_LIST_BIN : CART_BIN },
  );
  /** In the bin of the cart, only products that are still sold can be selected. The others can't be restored. */
  readonly selection = new RowSelection(this.pager, ({ base }) => !this.isCart || !!base.display);

  @ViewChild(IonContent) private readonly content!: IonContent;
  private readonly productRest = inject(ProductRest);
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly wishListRest = inject(WishListRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly loading = inject(LoadingController);
  private readonly addToCartService = inject(AddToCartService);
  private readonly cartLookup = inject(CartLookup);
  private readonly lists = inject(WishLists);
  private readonly hearts = inject(WishHeart);
  private readonly restoring = new Mutation();
  private readonly deleting = new Mutation();
  /** Cart lines by product id, as they were last loaded. */
  private cartLines?: CartContents['lines'];

  /** Whether the products were deleted from the cart, not from wish lists. */
  get isCart(): boolean {
    return this.pager.query.bin === CART_BIN;
  }

  get type(): ProductListType {
    return this.isCart ? ProductListType.RecycleBinCart : ProductListType.RecycleBinWish;
  }

  /** Despite its name, lets the customer switch between products deleted from the cart and from wish lists. */
  async openStockMenu(): Promise<void> {
    const props = { dataList: [CART_BIN, WISH_LIST_BIN], checkedValue: this.pager.query.bin };
    // 0.4 of the screen's height
    const bin = await openPickerSheet(this.modalCtrl, props, 0.4);
    if (bin) this.pager.updateQuery({ bin });
  }

  setEditMode(isEdit: boolean): void {
    this.isEdit = isEdit;
    void this.content.scrollToTop(500);
  }

  /** Deletes the selected products for good, after a confirmation. */
  delete(): void {
    const ids = this.checkIds;
    if (ids.length) void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () => this.deleteFromBin(ids));
  }

  /**
   * Puts the selected products back into the cart or on their wish lists, depending on `isCart`, and removes them from the
   * bin. Products that can't be restored stay there, and a message says so.
   */
  recover(): void {
    const ids = this.checkIds;
    if (!ids.length) return;
    const idsWithCount = (counts: number[]) => ids.filter((_, i) => counts[i]);
    const countRequest = this.loadCounts(ids);
    // `request` loads the counts, then restores the products. After a lost response, `recheck` loads the counts again
    const { request, isDone: recheck } = withBaseline<number[], unknown, number[]>(
      countRequest,
      this.isCart ? this.cartRest.recoverProductInRecycleBin(ids) : this.wishListRest.batchAddToWishList(ids),
      // a product may have been in the cart or on another list before, so only a higher count confirms the change
      (now, before) => now.some((count, i) => count > before[i]) && idsWithCount(now),
    );
    const onRestored = (restored: number[]) => {
      if (!this.isCart) {
        this.hearts.markAdded(restored);
        this.lists.changes$.next({});
      }
      this.deleteFromBin(restored);
      if (restored.length < ids.length) this.showNotRestored(restored);
      if (this.isCart) this.addToCartService.handleAddedLines(...restored.map((id) => this.cartLines!.get(id)!.id));
    };
    this.restoring.run(
      request.pipe(switchMap((response) => (wasNotRefused(response) ? countRequest.pipe(map(idsWithCount)) : of([])))),
      {
        loading: this.loading,
        isSuccess: (restored) => restored.length > 0,
        onSuccess: onRestored,
        onRefused: (restored) => this.showNotRestored(restored),
        onUnknownOutcome: () => ifServerConfirms(recheck, onRestored),
      },
    );
  }

  /**
   * Emits for each product the number of wish lists that contain it or, if `isCart` is set, its quantity in the cart. Loading
   * the cart also updates its badge.
   */
  private loadCounts(ids: number[]): Observable<number[]> {
    if (!this.isCart) return this.lists.fetchListsOf(ids).pipe(map((lists) => lists.map(({ length }) => length)));
    return defer(() => this.cartLookup.loadContents()).pipe(
      map(({ lines, cartCount }) => {
        this.clientInfo.cartNum = cartCount;
        this.cartLines = lines;
        return ids.map((id) => lines.get(id)?.qty ?? 0);
      }),
    );
  }

  /** Shows a message about the selected products that were not restored. */
  private showNotRestored(restoredIds: number[]): void {
    const missing = this.selection.selectedRows.filter(({ base }) => !restoredIds.includes(base.id));
    void this.toasts.showBottom(this.isCart ? failedToAddText(missing) : 'System error!');
  }

  /** Ids of the selected products. */
  private get checkIds(): number[] {
    return this.selection.selectedRows.map(({ base }) => base.id);
  }

  /** Deletes the products for good, without a confirmation. */
  private deleteFromBin(ids: number[]): void {
    const { productRest } = this;
    this.deleting.run(this.isCart ? productRest.deleteCartRecycleBin(ids) : productRest.deleteWishRecycleBin(ids), {
      loading: this.loading,
      isSuccess: wasNotRefused,
      ...this.pager.deletionOptions(({ base }) => ids.includes(base.id)),
    });
  }
}

/** Routes of the page. */
export const RecycleBinPageModule: Routes = [{ path: '', component: RecycleBinPage }];
