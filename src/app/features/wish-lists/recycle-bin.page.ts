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
import { ifConfirmed, Mutation, wasNotRefused, withBaseline } from '../../shared/mutation';
import { openPickerSheet } from '../../shared/picker-sheet/picker-sheet.modal';
import { SelectionFootComponent } from '../../shared/ticks/row-checkbox.component';
import { RowSelection } from '../../shared/ticks/row-selection';
import { ProductListType } from '../catalogue/shared/own-list/account-rows';
import { ITEM_LIST_PAGE } from '../catalogue/shared/products/item-list-page';
import { ProductPager } from '../catalogue/shared/products/product-pager';
import { WishHeart } from './shared/wish-heart.service';
import { WishLists } from './shared/wish-lists.service';

const CART = 'Shopping Cart';
const WISH = 'Wish List';

/** What was deleted from the cart or from wish lists: it can go back there, or for good. */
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
      (bin === CART
        ? this.productRest.getRecycleBinCartProducts(page)
        : this.productRest.getRecycleBinWishProducts(page)
      ).pipe(map(readPage.fromPageData)),
    { bin: Number(inject(ActivatedRoute).snapshot.queryParams['type']) === 2 ? WISH : CART },
  );
  /** Only what is still sold can go back into the cart. */
  readonly selection = new RowSelection(this.pager, ({ base }) => !this.isCart || !!base.display);

  @ViewChild(IonContent) private readonly content!: IonContent;
  private readonly productRest = inject(ProductRest);
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly wishListRest = inject(WishListRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly loading = inject(LoadingController);
  private readonly adding = inject(AddToCartService);
  private readonly inCart = inject(CartLookup);
  private readonly lists = inject(WishLists);
  private readonly hearts = inject(WishHeart);
  private readonly recovering = new Mutation();
  private readonly deleting = new Mutation();
  /** What the cart had when it was last looked into. */
  private lines?: CartContents['lines'];

  get isCart(): boolean {
    return this.pager.query.bin === CART;
  }

  get type(): ProductListType {
    return this.isCart ? ProductListType.RecycleBinCart : ProductListType.RecycleBinWish;
  }

  async openStockMenu(): Promise<void> {
    const props = { dataList: [CART, WISH], checkedValue: this.pager.query.bin };
    const bin = await openPickerSheet(this.modalCtrl, props, 0.4);
    if (bin) this.pager.updateQuery({ bin });
  }

  setEditMode(isEdit: boolean): void {
    this.isEdit = isEdit;
    void this.content.scrollToTop(500);
  }

  delete(): void {
    const ids = this.checkIds;
    if (ids.length) void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () => this.empty(ids));
  }

  /** Only what has come back to its old place leaves the bin. */
  recover(): void {
    const ids = this.checkIds;
    if (!ids.length) return;
    const backOf = (now: number[]) => ids.filter((_, i) => now[i]);
    const held = this.held(ids);
    const { request, isDone } = withBaseline<number[], unknown, number[]>(
      held,
      this.isCart ? this.cartRest.recoverProductInRecycleBin(ids) : this.wishListRest.batchAddToWishList(ids),
      // another list or the cart may have had them all along
      (now, before) => now.some((count, i) => count > before[i]) && backOf(now),
    );
    const done = (back: number[]) => {
      if (!this.isCart) {
        this.hearts.markAdded(back);
        this.lists.changes$.next({});
      }
      this.empty(back);
      if (back.length < ids.length) this.tellMissing(back);
      if (this.isCart) this.adding.handleAddedLines(...back.map((id) => this.lines!.get(id)!.id));
    };
    this.recovering.run(
      request.pipe(switchMap((answer) => (wasNotRefused(answer) ? held.pipe(map(backOf)) : of([])))),
      {
        loading: this.loading,
        isSuccess: (back) => back.length > 0,
        onSuccess: done,
        onRefused: (back) => this.tellMissing(back),
        onUnknownOutcome: () => ifConfirmed(isDone, done),
      },
    );
  }

  /** In how many wish lists each of them is, or how many packages the cart has. */
  private held(ids: number[]): Observable<number[]> {
    if (!this.isCart) return this.lists.fetchListsOf(ids).pipe(map((found) => found.map(({ length }) => length)));
    return defer(() => this.inCart.loadContents()).pipe(
      map(({ lines, cartCount }) => {
        this.clientInfo.cartNum = cartCount;
        this.lines = lines;
        return ids.map((id) => lines.get(id)?.qty ?? 0);
      }),
    );
  }

  private tellMissing(back: number[]): void {
    const missing = this.selection.selectedRows.filter(({ base }) => !back.includes(base.id));
    void this.toasts.showBottom(this.isCart ? failedToAddText(missing) : 'System error!');
  }

  private get checkIds(): number[] {
    return this.selection.selectedRows.map(({ base }) => base.id);
  }

  private empty(ids: number[]): void {
    const { productRest } = this;
    this.deleting.run(this.isCart ? productRest.deleteCartRecycleBin(ids) : productRest.deleteWishRecycleBin(ids), {
      loading: this.loading,
      isSuccess: wasNotRefused,
      ...this.pager.deletionOptions(({ base }) => ids.includes(base.id)),
    });
  }
}

export const RecycleBinPageModule: Routes = [{ path: '', component: RecycleBinPage }];
