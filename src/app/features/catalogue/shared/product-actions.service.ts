import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../../core/overlay-controllers';
import { AddToCartResult } from '../../../core/records/cart';
import { ProductCard } from '../../../core/records/product-card';
import { ResponseState } from '../../../core/response-state';
import { TrackPosition } from '../../../core/tracking/codes';
import { openPage } from '../../../core/util/open-page';
import { AddToCartService } from '../../../shared/cart/add-to-cart.service';

interface AddOptions {
  /** Number of packages. By default `finalMinOrderQty`. */
  qty?: number;
  /** Shows the result in a toast, for pages without a cart icon. */
  confirmByToast?: boolean;
  /** Called with the response, also after a refusal or an error. */
  callback?: (response: AddToCartResult) => void;
  onSuccess?: () => void;
}

@Injectable({ providedIn: 'root' })
export class ProductActions {
  private readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly cart = inject(AddToCartService);

  /** Opens the product page, which shows the data of the card until it has loaded. `position` is for tracking. */
  open(product: ProductCard, position?: TrackPosition): void {
    // without the state of the "find similar" overlay
    const card = { ...product, similarShow: undefined };
    openPage(this.navCtrl, `product/detail/${product.base.id}`, { product: JSON.stringify(card), position });
  }

  /** Adds `qty` packages of the product to the cart, and shows the result in a bubble or a toast. */
  addToCart(product: ProductCard, { qty, confirmByToast, callback, onSuccess }: AddOptions = {}): void {
    const request = {
      productId: product.base.id,
      product,
      qty: qty ?? (product.base.finalMinOrderQty || 1),
      position: TrackPosition.None,
      callback: (response: AddToCartResult) => {
        callback?.(response);
        if (response.res.state === ResponseState.Success) onSuccess?.();
      },
    };
    if (confirmByToast) this.cart.addWithToast(request);
    else this.cart.addWithBubble(request);
  }

  /** Opens the quick view, a sheet to add a variant of the product to the cart. */
  async openQuickView(
    { base, minOrder }: ProductCard,
    { confirmByToast }: Pick<AddOptions, 'confirmByToast'> = {},
  ): Promise<void> {
    const { openQuickView } = await import('./quick-view/product-info.modal');
    await openQuickView(this.modalCtrl, { productId: base.id, qty: minOrder || 1, homeList: confirmByToast });
  }
}
