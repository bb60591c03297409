import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map, tap } from 'rxjs';
import { CatFilterOption } from '../../core/records/category';
import { ProductCard } from '../../core/records/product-card';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { WishListRest } from '../../core/rest/wish-list-rest';
import { openPage } from '../../core/util/open-page';
import { BasePage } from '../../shared/base/base-page';
import { CartLookup } from '../../shared/cart/cart-lookup';
import { Change } from '../../shared/change';
import { ConfirmAlertHelper } from '../../shared/confirm/confirm-alert-helper';
import { Page, readPage } from '../../shared/list-pager';
import { TicksFootComponent } from '../../shared/ticks/tick.component';
import { Ticks } from '../../shared/ticks/ticks';
import { ProductListType } from '../catalogue/pieces/own-list/account-rows';
import { WishRemoval } from './pieces/wish-removal';
import { ITEM_LIST_PAGE } from '../catalogue/pieces/products/item-list-page';
import { ProductPager } from '../catalogue/pieces/products/product-pager';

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
    const toBin = () => this.removal.toBin(ids, this.id, () => (this.showDeleteSuccess = true));
    if (ids.length) void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () => this.takeOut(ids, toBin));
  }

  /** To the lists that the customer chooses. With this one among them the products stay here as well. */
  async moveToAnotherWishlist(): Promise<void> {
    const productIds = this.checkIds;
    if (!productIds.length || this.isChoosing) return;
    this.isChoosing = true;
    const { openWishListChooser } = await import('./add-to-wishlist/add-to-wishlist.page');
    const props = { productIds, isBatchMove: true, excludeDirId: this.id };
    const chosen = await openWishListChooser(this.modalCtrl, props).finally(() => (this.isChoosing = false));
    if (chosen && !chosen.selectIds.includes(this.id)) this.takeOut(productIds);
  }

  batchAddToCart(): void {
    const items = this.checkIds.map((productId) => ({ productId, qty: 1 }));
    if (!items.length) return;
    const { cartNum } = this.clientInfo;
    const added = (cartCount: number) => {
      this.clientInfo.cartNum = cartCount;
      void this.toasts.showBottom('Add to cart successfully');
    };
    this.adding.run(this.cartRest.batchAddToCart(items), {
      cover: this.loading,
      // what is free adds nothing but itself
      isDone: (answer) => !!answer && (answer.total > 0 || answer.cartCount > cartNum),
      done: ({ total, cartCount }) => {
        if (total) this.analytics.logEvent('add_to_cart', { value: total, currency: 'USD' });
        added(cartCount);
      },
      refused: () => void this.toasts.showBottom('Failed to Add Product to Cart'),
      unclear: async () => {
        const line = await this.inCart.find(items[0].productId).catch(() => undefined);
        const isIn = !!line && line.cartCount > cartNum;
        if (isIn) added(line.cartCount);
        return isIn;
      },
    });
  }

  private takeOut(ids: number[], then?: () => void): void {
    const request = this.wishListRest.deleteBatchWishList(this.clientInfo.customerId, ids, this.id);
    this.removal.run(request, ids, this.id, () => {
      this.pager.remove(({ base }) => ids.includes(base.id));
      then?.();
    });
  }
}

export const WishListProductPageModule: Routes = [{ path: '', component: WishListProductPage }];
