import { booleanAttribute, Component, EventEmitter, inject, Input, numberAttribute, Output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { Observable } from 'rxjs';
import { ModalController } from '../../../../core/overlay-controllers';
import { AccountProduct } from '../../../../core/records/account-lists';
import { ApiResult } from '../../../../core/response-state';
import { ProductRest } from '../../../../core/rest/product-rest';
import { WishListRest } from '../../../../core/rest/wish-list-rest';
import { ClientInfo } from '../../../../core/session/client-info';
import { AnalyticsAdapter } from '../../../../core/tracking/analytics-adapter';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ConfirmAlertHelper } from '../../../../shared/confirm/confirm-alert-helper';
import { ConfirmRepeatedTapDirective } from '../../../../shared/confirm-repeated-tap.directive';
import { ListPager } from '../../../../shared/list-pager';
import { Mutation, wasNotRefused } from '../../../../shared/mutation';
import { analyticsItem, toUsd, unitPrice } from '../../../../shared/price/analytics-item';
import { RowSelection } from '../../../../shared/ticks/row-selection';
import { HeartComponent } from '../../../wish-lists/shared/heart.component';
import { WishLists } from '../../../wish-lists/shared/wish-lists.service';
import { WishRemoval } from '../../../wish-lists/shared/wish-removal';
import { ProductActions } from '../product-actions.service';
import { ProductsComponent } from '../products/products.component';
import { RowPartDirective } from '../products/row-part.directive';
import { hasButton, isUnavailable, ProductListType, RowButton } from './account-rows';

/** Products of one of the customer's own lists, with buttons to add, delete or move each one. */
@Component({
  selector: 'app-product-list-account',
  imports: [AppSharedModule, ConfirmRepeatedTapDirective, HeartComponent, ProductsComponent, RowPartDirective],
  templateUrl: './product-list-account.component.html',
  styleUrl: './product-list-account.component.css',
})
export class ProductListAccountComponent {
  @Input({ required: true }) pager!: ListPager<AccountProduct>;
  @Input({ required: true }) type!: ProductListType;
  @Input({ transform: booleanAttribute }) isEdit = false;
  @Input() selection?: RowSelection<AccountProduct>;
  /** Id of the wish list. */
  @Input({ transform: numberAttribute }) dirId = 0;
  /** Where the customer came from, for tracking. */
  @Input() position?: TrackPosition;
  @Input() emptyText = 'Oops, seems there is no product';

  /** Emits when a product was moved from its wish list to the recycle bin. */
  @Output() readonly deleted = new EventEmitter<void>();

  readonly types = ProductListType;

  private readonly actions = inject(ProductActions);
  private readonly productRest = inject(ProductRest);
  private readonly wishListRest = inject(WishListRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly modalCtrl = inject(ModalController);
  private readonly loading = inject(LoadingController);
  private readonly analytics = new AnalyticsAdapter();
  private readonly deletion = new Mutation();
  private readonly wishRemoval = new WishRemoval();
  private isChooserOpen = false;

  constructor() {
    // products can also be removed from the wish list on a page above this one
    inject(WishLists)
      .changes$.pipe(takeUntilDestroyed())
      .subscribe(({ dirIds, removedProductIds: removedIds }) => {
        if (removedIds && dirIds?.includes(this.dirId)) this.pager.remove(({ base }) => removedIds.includes(base.id));
      });
  }

  hasButton(button: RowButton, product: AccountProduct): boolean {
    return hasButton(button, product, this.type, this.isEdit);
  }

  isUnavailable(product: AccountProduct): boolean {
    return isUnavailable(product, this.type);
  }

  /** Adds one package to the cart, or the minimum quantity in the list `OnlyForYou`. Confirms that with a toast. */
  clickAddToCart(product: AccountProduct): void {
    const { onlyForYouMinBatchQty } = product.base;
    const qty = (this.type === ProductListType.OnlyForYou && onlyForYouMinBatchQty) || 1;
    this.actions.addToCart(product, { qty, confirmByToast: true });
  }

  delete(product: AccountProduct): void {
    if (this.type === ProductListType.WishList) this.deleteP(product);
    else this.deleteForGood(product);
  }

  /**
   * Lets the customer add the product to other wish lists, and then removes it from this one, unless they cancel or keep this
   * one selected. Reports the tap to analytics.
   */
  async reMoveP(product: AccountProduct): Promise<void> {
    if (this.isChooserOpen) return;
    const value = toUsd(unitPrice(product).listed);
    this.analytics.logEvent('add_to_wishlist', { ...analyticsItem(product), quantity: 1, value, currency: 'USD' });

    this.isChooserOpen = true;
    const chosen = await this.chooseLists(product.base.id).finally(() => (this.isChooserOpen = false));
    // the server has already added it to another list, so it doesn't go to the recycle bin
    if (chosen && !chosen.selectIds.includes(this.dirId))
      this.wishRemoval.remove(this.createRemovalRequest(product), [product.base.id], this.dirId);
  }

  /** Lets the customer add the product to wish lists. Returns their ids as `selectIds`, or undefined if nothing was added. */
  private async chooseLists(productId: number) {
    const { openWishListChooser } = await import('../../../wish-lists/add-to-wishlist/add-to-wishlist.page');
    // `isAddOrRemoveOther` adds the product to the chosen lists. `excludeDirId` is its current list, selected at first
    const props = { productIds: [productId], isAddOrRemoveOther: true, excludeDirId: this.dirId };
    return openWishListChooser(this.modalCtrl, props);
  }

  /** Moves a product from its wish list to the recycle bin, after a confirmation, and emits `deleted`. */
  private deleteP(product: AccountProduct): void {
    const onDeleted = () => this.deleted.emit();
    const moveToRecycleBin = () =>
      this.wishRemoval.moveToRecycleBin(this.createRemovalRequest(product), [product.base.id], this.dirId, onDeleted);
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, moveToRecycleBin);
  }

  /** Deletes a product and its row from the recycle bin of the cart or of the wish lists, without asking. */
  private deleteForGood(product: AccountProduct): void {
    const ids = [product.base.id];
    const isCart = this.type === ProductListType.RecycleBinCart;
    const { productRest } = this;
    this.deletion.run(isCart ? productRest.deleteCartRecycleBin(ids) : productRest.deleteWishRecycleBin(ids), {
      loading: this.loading,
      isSuccess: wasNotRefused,
      ...this.pager.deletionOptions(({ base }) => base.id === product.base.id),
    });
  }

  private createRemovalRequest({ base }: AccountProduct): Observable<ApiResult> {
    return this.wishListRest.deleteProductFromWishList(ClientInfo.instance.customerId, base.id, this.dirId);
  }
}
