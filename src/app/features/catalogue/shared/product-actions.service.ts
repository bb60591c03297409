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
  qty?: number;
  /** Confirms with a toast, where no cart icon is in sight. */
  byToast?: boolean;
  callback?: (answer: AddToCartResult) => void;
  /** It is in the cart. */
  done?: () => void;
}

/** What a tap on a card or row does, wherever it stands. */
@Injectable({ providedIn: 'root' })
export class ProductActions {
  private readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly cart = inject(AddToCartService);

  /** The product page shows the card at once, while it loads the rest. */
  open(product: ProductCard, position?: TrackPosition): void {
    const card = { ...product, similarShow: undefined };
    openPage(this.navCtrl, `product/detail/${product.base.id}`, { product: JSON.stringify(card), position });
  }

  add(product: ProductCard, { qty, byToast, callback, done }: AddOptions = {}): void {
    const order = {
      productId: product.base.id,
      product,
      qty: qty ?? (product.base.finalMinOrderQty || 1),
      position: TrackPosition.None,
      callback: (answer: AddToCartResult) => {
        callback?.(answer);
        if (answer.res.state === ResponseState.Success) done?.();
      },
    };
    if (byToast) this.cart.addWithToast(order);
    else this.cart.addWithBubble(order);
  }

  /** "See Size & Color Options": the quick view, which brings the card's heart up to date. */
  async quickView(product: ProductCard, { byToast }: Pick<AddOptions, 'byToast'> = {}): Promise<void> {
    const { openQuickView } = await import('./quick-view/product-info.modal');
    const { base, minOrder } = product;
    await openQuickView(this.modalCtrl, {
      productId: base.id,
      qty: minOrder || 1,
      homeList: byToast,
      closeModal: (hasWish, shownId) => {
        if (shownId === base.id) product.hasWish = hasWish;
      },
    });
  }
}
