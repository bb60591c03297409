import { inject, Injectable } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { HttpError } from '../../core/http/http-error';
import { AddToCartResult } from '../../core/records/cart';
import { ProductCard } from '../../core/records/product-card';
import { ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { openSignIn } from '../../core/session/sign-in-opener';
import { StorageService } from '../../core/storage/storage.service';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { AddCartPopService } from '../add-cart-pop/add-cart-pop.service';
import { PointTasks, PointTaskType } from '../point-tasks.service';
import { analyticsItem, inDollars, unitPrice } from '../price/analytics-item';

/** What goes into the cart, and who wants to hear of it. */
export interface CartOrder {
  productId: number;
  product: ProductCard;
  qty: number;
  /** The quick view and the product page's own cart button. */
  isDetail?: boolean;
  buyNow?: number;
  position?: TrackPosition;
  /** Gets every answer, also a refusal; after a sign-in on the way the answer of the repeated add as well. */
  callback?: (answer: AddToCartResult) => void;
}

/** How the customer learns of the result: a toast, or the bubble under the header's cart icon. */
interface Voice {
  success(answer: AddToCartResult): void;
  problem(message: string): void;
}

/** Shorter than this, two taps on a cart button are one. */
const DOUBLE_TAP = 1000;

/** Adds products to the cart and tells the customer what came of it. */
@Injectable({ providedIn: 'root' })
export class AddToCartService {
  private readonly info = ClientInfo.instance;
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly pointTasks = inject(PointTasks);
  private readonly storage = inject(StorageService);
  private readonly toasts = inject(ToastHelper);
  private readonly modalCtrl = inject(ModalController);
  private readonly bubble = inject(AddCartPopService);
  private readonly analytics = new AnalyticsAdapter();
  /** Products on their way into the cart: a further tap does nothing until the answer is there. */
  private readonly underWay = new Set<number>();

  private readonly byToast: Voice = {
    success: () => this.toast('Add to cart successfully'.zvtranslate()),
    problem: (message) => this.toast(message),
  };
  private readonly byBubble: Voice = {
    success: ({ cartCount, productItems, shoppingCartTotalAmount }) =>
      this.bubble.showSuccess(cartCount ?? 0, productItems ?? 0, shoppingCartTotalAmount ?? 0),
    problem: (message) => this.bubble.showError(message),
  };

  addWithToast(order: CartOrder): void {
    this.add(order, this.byToast);
  }

  addWithBubble(order: CartOrder): void {
    this.add(order, this.byBubble);
  }

  private add(order: CartOrder, voice: Voice, repeated = false): void {
    const { productId, qty, position, buyNow, isDetail, callback } = order;
    if (this.underWay.has(productId) && !repeated) return;
    this.underWay.add(productId);
    const tapped = Date.now();
    const release = () => setTimeout(() => this.underWay.delete(productId), tapped + DOUBLE_TAP - Date.now());
    this.cartRest.addToCart(productId, qty, position, buyNow, isDetail).subscribe({
      next: (answer) => {
        release();
        if (answer.res.state === ResponseState.Success) this.added(order, answer, voice);
        else if (answer.res.state === ResponseState.NeedLogin) this.signIn(order, voice, repeated);
        else this.refused(answer, voice);
        callback?.(answer);
      },
      error: ({ status }: HttpError) => {
        release();
        if (status === '401') return this.signIn(order, voice, repeated);
        this.toast('Failed to Add Product to Cart'.zvtranslate());
      },
    });
  }

  private added(order: CartOrder, answer: AddToCartResult, voice: Voice): void {
    this.remember(answer);
    const sale = saleOf(order.product);
    if (order.position != null) {
      AppTracker.uploadTrackInfo({
        customerId: this.info.customerId,
        productId: order.productId,
        price: sale.value,
        qty: order.qty,
        position: order.position,
        type: TrackType.AddCart,
      });
    }
    if (order.buyNow) return;
    voice.success(answer);
    this.pointTasks.done(PointTaskType.AddToCart);
    this.analytics.logEvent('add_to_cart', { ...sale, quantity: answer.showDelayTip ? 1 : order.qty, currency: 'USD' });
  }

  private remember(answer: AddToCartResult): void {
    this.info.cartNum = answer.cartCount ?? this.info.cartNum;
    if (answer.id != null) this.info.checkedItemIds?.push(answer.id);
    if (!answer.cartCustomerId) return;
    this.storage.setCookieCustomerId(answer.cartCustomerId);
    this.info.cookieCustomerId = answer.cartCustomerId;
  }

  /**
   * The add is repeated after the sign-in. The session may still hold a customer whom the server no longer knows: then the
   * first refusal asks for a new sign-in at once, and a second one is final.
   */
  private signIn(order: CartOrder, voice: Voice, repeated: boolean): void {
    if (repeated) return;
    void openSignIn(this.modalCtrl, { callback: () => this.add(order, voice, true) });
  }

  private refused({ res, stock, reCartProductQty }: AddToCartResult, voice: Voice): void {
    if (res.state === ResponseState.ProductOffShelf) {
      voice.problem('Sorry, product has been off shelf.'.zvtranslate());
    } else if (res.state === ResponseState.StockNotEnough) {
      // as texts, since an argument of 0 would leave its placeholder
      const inCart = reCartProductQty ?? 0;
      voice.problem(
        'Sorry, product only have {0} units in stock, and you already have {1} units in your shopping cart.'.zvtranslate(
          String(stock || inCart),
          String(inCart),
        ),
      );
    }
  }

  private toast(message: string): void {
    void this.toasts.showBottom(message);
  }
}

/** `value` is the unit price in US dollars, `discount` a text in the customer's currency. */
function saleOf(product: ProductCard) {
  const { now, listed } = unitPrice(product);
  return { ...analyticsItem(product), value: inDollars(now), discount: (listed - now).toFixed(2) };
}
