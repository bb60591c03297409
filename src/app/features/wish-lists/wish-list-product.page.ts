import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { defer, from, map, Observable, switchMap, tap } from 'rxjs';
import { beforeSending, filled } from '../../core/http/http-error';
import { CatFilterOption } from '../../core/records/category';
import { ProductCard } from '../../core/records/product-card';
import { ApiResult } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { WishListRest } from '../../core/rest/wish-list-rest';
import { openPage } from '../../core/util/open-page';
import { BasePage } from '../../shared/base/base-page';
import { CartContent, CartLookup } from '../../shared/cart/cart-lookup';
import { Change, whenDone } from '../../shared/change';
import { ConfirmAlertHelper } from '../../shared/confirm/confirm-alert-helper';
import { Page, readPage } from '../../shared/list-pager';
import { TicksFootComponent } from '../../shared/ticks/tick.component';
import { Ticks } from '../../shared/ticks/ticks';
import { ProductListType } from '../catalogue/pieces/own-list/account-rows';
import { ITEM_LIST_PAGE } from '../catalogue/pieces/products/item-list-page';
import { ProductPager } from '../catalogue/pieces/products/product-pager';
import { failedToAdd } from './pieces/failed-to-add';
import { WishRemoval } from './pieces/wish-removal';

const NOTHING: Page<ProductCard> = { rows: [], last: true, total: 0 };

/** The products of one wish list. In edit mode they are deleted, moved to other lists or put into the cart. */
@Component({
  selector: 'app-wish-list-product',
  imports: [...ITEM_LIST_PAGE, TicksFootComponent],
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
      map(({ page, isEmptyWishList }) => (isEmptyWishList ? NOTHING : readPage.data(page))),
    );
  });
  readonly ticks = new Ticks(this.pager);

  @ViewChild(IonContent) private readonly content!: IonContent;
  private readonly wishListRest = inject(WishListRest);
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly loading = inject(LoadingController);
  private readonly inCart = inject(CartLookup);
  private readonly adding = new Change();
  private readonly removal = new WishRemoval();
  /** From a tap until its chooser has closed. */
  private isChoosing = false;

  private get checkIds(): number[] {
    return this.ticks.rows.map(({ base }) => base.id);
  }

  turnEdit(isEdit: boolean): void {
    this.isEdit = isEdit;
    this.ticks.clear();
    void this.content.scrollToTop(500);
  }

  toRecycleBin(): void {
    openPage(this.navCtrl, '/recycle-bin', { type: 2 });
  }

  batchDeleteWishList(): void {
    const ids = this.checkIds;
    const toBin = () =>
      this.removal.toBin(this.leaving(ids), ids, this.id, () => {
        this.drop(ids);
        this.showDeleteSuccess = true;
      });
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
    this.removal.run(this.leaving(productIds), productIds, this.id, () => this.drop(productIds));
  }

  /** The shop says what it all came to, not which products it took: a look into the cart before and after tells. */
  batchAddToCart(): void {
    const ids = this.checkIds;
    if (!ids.length) return;
    let before: CartContent;
    let missing = ids;
    const hasTakenSome = defer(() => this.inCart.content()).pipe(
      map(({ qty, cartCount }) => {
        this.clientInfo.cartNum = cartCount;
        missing = ids.filter((id) => (qty.get(id) ?? 0) <= (before.qty.get(id) ?? 0));
        return missing.length < ids.length;
      }),
    );
    const request = from(this.inCart.content()).pipe(
      beforeSending(),
      switchMap((content) => {
        before = content;
        return this.cartRest.batchAddToCart(ids.map((productId) => ({ productId, qty: 1 })));
      }),
      filled(),
      tap(({ total }) => total && this.analytics.logEvent('add_to_cart', { value: total, currency: 'USD' })),
      switchMap(() => hasTakenSome),
    );
    this.adding.run(request, {
      cover: this.loading,
      isDone: (isDone) => isDone,
      done: () => this.tellAdded(missing),
      refused: () => void this.toasts.showBottom('Failed to Add Product to Cart'),
      unclear: () => whenDone(hasTakenSome, () => this.tellAdded(missing)),
    });
  }

  /** What did not come into the cart is named, and stays ticked. */
  private tellAdded(missing: number[]): void {
    if (!missing.length) return void this.toasts.showBottom('Add to cart successfully');
    this.ticks.keep(({ base }) => missing.includes(base.id));
    void this.toasts.showBottom(failedToAdd(this.ticks.rows));
  }

  private leaving(ids: number[]): Observable<ApiResult> {
    return this.wishListRest.deleteBatchWishList(this.clientInfo.customerId, ids, this.id);
  }

  private drop(ids: number[]): void {
    this.pager.remove(({ base }) => ids.includes(base.id));
  }
}

export const WishListProductPageModule: Routes = [{ path: '', component: WishListProductPage }];
