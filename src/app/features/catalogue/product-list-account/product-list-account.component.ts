import { booleanAttribute, Component, EventEmitter, inject, Input, numberAttribute, Output } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { ClientInfo } from '../../../core/session/client-info';
import { AccountProduct } from '../../../core/records/account-lists';
import { ProductRest } from '../../../core/rest/product-rest';
import { WishListRest } from '../../../core/rest/wish-list-rest';
import { AnalyticsAdapter } from '../../../core/tracking/analytics-adapter';
import { TrackPosition } from '../../../core/tracking/codes';
import { AppSharedModule } from '../../../shared/app-shared';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { analyticsItem, inDollars, unitPrice } from '../../../shared/price/analytics-item';
import { AddToWishlistDirective } from '../pieces/add-to-wishlist.directive';
import { ProductActions } from '../pieces/product-actions.service';
import { ProductRowComponent } from '../pieces/product-row.component';
import { WishLists } from '../pieces/wish/wish-lists.service';
import { hasPart, isUnavailable, ProductListType, RowPart } from './account-rows';

/** A row has left its list. */
export interface RowsChange {
  /** It was deleted, and not moved. */
  res?: true;
  /** The recycle bin that it was in: 1 of the cart, 2 of the wish lists. */
  type?: 1 | 2;
}

export interface RowSelection {
  /** The page's own array. */
  selectIds: number[];
  /** Every row that has a box is selected. */
  selectAllFlag: boolean;
}

/**
 * The rows of the customer's own lists. The page loads them, and loads them anew when it hears of a change; a row that was
 * deleted or moved stays until then.
 */
@Component({
  selector: 'app-product-list-account',
  imports: [AddToWishlistDirective, AppSharedModule, ProductRowComponent],
  templateUrl: './product-list-account.component.html',
  styleUrl: './product-list-account.component.css',
})
export class ProductListAccountComponent {
  @Input() products?: AccountProduct[];
  @Input({ required: true }) type!: ProductListType;
  @Input({ transform: booleanAttribute }) isEdit = false;
  /** The wish list that the rows are on. */
  @Input({ transform: numberAttribute }) dirId = 0;
  /** Where the customer came from: travels on to the product page. */
  @Input() position?: TrackPosition;
  /** The products that are selected, an array of the page's: boxes change it. */
  @Input() selectIds: number[] = [];

  @Output() readonly editTotal = new EventEmitter<RowsChange>();
  @Output() readonly editSelectIds = new EventEmitter<RowSelection>();

  readonly types = ProductListType;
  readonly actions = inject(ProductActions);

  private readonly productRest = inject(ProductRest);
  private readonly wishListRest = inject(WishListRest);
  private readonly wishLists = inject(WishLists);
  private readonly alertCtrl = inject(AlertController);
  private readonly modalCtrl = inject(ModalController);
  private readonly analytics = new AnalyticsAdapter();
  /** From a tap until its chooser has closed: a second tap would open another one. */
  private isChoosing = false;

  has(part: RowPart, product: AccountProduct): boolean {
    return hasPart(part, product, this.type, this.isEdit);
  }

  isUnavailable(product: AccountProduct): boolean {
    return isUnavailable(product, this.type);
  }

  isChecked({ base }: AccountProduct): boolean {
    return this.selectIds.includes(base.id);
  }

  selectOne({ base }: AccountProduct): void {
    const { selectIds } = this;
    const place = selectIds.indexOf(base.id);
    if (place < 0) selectIds.push(base.id);
    else selectIds.splice(place, 1);
    const selectAllFlag = !!this.products?.every((row) => this.isChecked(row) || !this.has('box', row));
    this.editSelectIds.emit({ selectIds, selectAllFlag });
  }

  clickAddToCart(product: AccountProduct): void {
    const { onlyForYouMinBatchQty } = product.base;
    const qty = (this.type === ProductListType.OnlyForYou && onlyForYouMinBatchQty) || 1;
    this.actions.add(product, { qty, byToast: true });
  }

  delete(product: AccountProduct): void {
    if (this.type === ProductListType.WishList) this.deleteP(product);
    else this.deleteForGood(product);
  }

  /** To other wish lists. With the current one among them the product stays here as well. */
  async reMoveP(product: AccountProduct): Promise<void> {
    if (this.isChoosing) return;
    const value = inDollars(unitPrice(product).listed);
    this.analytics.logEvent('add_to_wishlist', { ...analyticsItem(product), quantity: 1, value, currency: 'USD' });

    const { id } = product.base;
    this.isChoosing = true;
    const chosen = await this.chooseLists(id).finally(() => (this.isChoosing = false));
    // it leaves this list only when the shop has put it on another one
    if (chosen && !chosen.selectIds.includes(this.dirId)) this.takeOut(id).subscribe(() => this.editTotal.emit({}));
  }

  private async chooseLists(productId: number) {
    const { openWishListChooser } = await import('../add-to-wishlist/add-to-wishlist.page');
    const props = { productIds: [productId], isAddOrRemoveOther: true, excludeDirId: this.dirId };
    return openWishListChooser(this.modalCtrl, props);
  }

  private deleteP({ base }: AccountProduct): void {
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () =>
      this.takeOut(base.id).subscribe(({ data }) => {
        this.editTotal.emit({ res: true });
        this.productRest.addRecycleBinWish(data, this.dirId).subscribe({ error: () => undefined });
      }),
    );
  }

  private deleteForGood({ base }: AccountProduct): void {
    const isCart = this.type === ProductListType.RecycleBinCart;
    const request = isCart
      ? this.productRest.deleteCartRecycleBin([base.id])
      : this.productRest.deleteWishRecycleBin([base.id]);
    request.subscribe({
      next: () => this.editTotal.emit({ res: true, type: isCart ? 1 : 2 }),
      error: () => undefined,
    });
  }

  /** Takes the product off the list that is shown. Only a success arrives. */
  private takeOut(productId: number) {
    const { customerId } = ClientInfo.instance;
    return this.wishLists.successOf(this.wishListRest.deleteProductFromWishList(customerId, productId, this.dirId));
  }
}
