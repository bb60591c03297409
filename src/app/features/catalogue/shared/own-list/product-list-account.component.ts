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

/** The products of one of the customer's own lists, with what can be done with a single one. */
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
  /** The boxes of the edit mode. */
  @Input() selection?: RowSelection<AccountProduct>;
  /** The wish list that the products are on. */
  @Input({ transform: numberAttribute }) dirId = 0;
  /** Where the customer came from: travels on to the product page. */
  @Input() position?: TrackPosition;
  /** Stands in place of an empty list. */
  @Input() emptyText = 'Oops, seems there is no product';

  /** The product left its wish list for the recycle bin. */
  @Output() readonly deleted = new EventEmitter<void>();

  readonly types = ProductListType;

  private readonly actions = inject(ProductActions);
  private readonly productRest = inject(ProductRest);
  private readonly wishListRest = inject(WishListRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly modalCtrl = inject(ModalController);
  private readonly loading = inject(LoadingController);
  private readonly analytics = new AnalyticsAdapter();
  private readonly change = new Mutation();
  private readonly removal = new WishRemoval();
  /** From a tap until its chooser has closed: a second tap would open another one. */
  private isChoosing = false;

  constructor() {
    // also those that the customer takes off on a page above
    inject(WishLists)
      .changes$.pipe(takeUntilDestroyed())
      .subscribe(({ dirIds, removedProductIds: gone }) => {
        if (gone && dirIds?.includes(this.dirId)) this.pager.remove(({ base }) => gone.includes(base.id));
      });
  }

  has(button: RowButton, product: AccountProduct): boolean {
    return hasButton(button, product, this.type, this.isEdit);
  }

  isUnavailable(product: AccountProduct): boolean {
    return isUnavailable(product, this.type);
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
    const value = toUsd(unitPrice(product).listed);
    this.analytics.logEvent('add_to_wishlist', { ...analyticsItem(product), quantity: 1, value, currency: 'USD' });

    this.isChoosing = true;
    const chosen = await this.chooseLists(product.base.id).finally(() => (this.isChoosing = false));
    // it leaves this list only when the shop has put it on another one
    if (chosen && !chosen.selectIds.includes(this.dirId))
      this.removal.remove(this.leaving(product), [product.base.id], this.dirId);
  }

  private async chooseLists(productId: number) {
    const { openWishListChooser } = await import('../../../wish-lists/add-to-wishlist/add-to-wishlist.page');
    const props = { productIds: [productId], isAddOrRemoveOther: true, excludeDirId: this.dirId };
    return openWishListChooser(this.modalCtrl, props);
  }

  private deleteP(product: AccountProduct): void {
    const left = () => this.deleted.emit();
    const toBin = () => this.removal.moveToRecycleBin(this.leaving(product), [product.base.id], this.dirId, left);
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, toBin);
  }

  private deleteForGood(product: AccountProduct): void {
    const ids = [product.base.id];
    const isCart = this.type === ProductListType.RecycleBinCart;
    const { productRest } = this;
    this.change.run(isCart ? productRest.deleteCartRecycleBin(ids) : productRest.deleteWishRecycleBin(ids), {
      loading: this.loading,
      isSuccess: wasNotRefused,
      ...this.pager.deletionOptions(({ base }) => base.id === product.base.id),
    });
  }

  private leaving({ base }: AccountProduct): Observable<ApiResult> {
    return this.wishListRest.deleteProductFromWishList(ClientInfo.instance.customerId, base.id, this.dirId);
  }
}
