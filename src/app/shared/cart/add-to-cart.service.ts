import { inject, Injectable } from '@angular/core';
import { defer, firstValueFrom, Subject } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { ModalController } from '../../core/overlay-controllers';
import { AddToCartResult } from '../../core/records/cart';
import { ProductCard } from '../../core/records/product-card';
import { ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { openSignIn } from '../../core/session/sign-in-opener';
import { setAndStoreVisitorId } from '../../core/session/store-session-values';
import { StorageService } from '../../core/storage/storage.service';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { AddCartPopService } from '../add-cart-pop/add-cart-pop.service';
import { checkOutcome, UNKNOWN_OUTCOME } from '../mutation';
import { PointTasks, PointTaskType } from '../point-tasks.service';
import { analyticsItem, toUsd, unitPrice } from '../price/analytics-item';
import { CartLookup } from './cart-lookup';

/** What goes into the cart, and who wants to hear of it. */
export interface AddToCartRequest {
  productId: number;
  product: ProductCard;
  qty: number;
  /** The quick view and the product page's own cart button. */
  isDetail?: boolean;
  buyNow?: number;
  position?: TrackPosition;
  /**
   * Hears how it ended, whatever the end: the shop's answer, also a refusal, or the state `SystemError` when it failed.
   * After a sign-in on the way it hears of the repeated add as well.
   */
  callback?: (response: AddToCartResult) => void;
}

/** How the customer learns of the result: a toast, or the bubble under the header's cart icon. */
interface Voice {
  success(response: AddToCartResult): void;
  problem(message: string): void;
}

/** Shorter than this, two taps on a cart button are one. */
const DOUBLE_TAP_MS = 1000;

const FAILED: AddToCartResult = { res: { state: ResponseState.SystemError } };

/** Adds products to the cart and tells the customer what came of it. */
@Injectable({ providedIn: 'root' })
export class AddToCartService {
  /** Something has come into the cart: one that is in sight has to show it. */
  readonly added$ = new Subject<void>();

  private readonly info = ClientInfo.instance;
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly lookup = inject(CartLookup);
  private readonly pointTasks = inject(PointTasks);
  private readonly storage = inject(StorageService);
  private readonly toasts = inject(ToastHelper);
  private readonly modalCtrl = inject(ModalController);
  private readonly bubble = inject(AddCartPopService);
  private readonly analytics = new AnalyticsAdapter();
  /** Products on their way into the cart: a further tap does nothing until the answer is there. */
  private readonly underWay = new Set<number>();

  private readonly byToast: Voice = {
    success: () => this.toast('Add to cart successfully'),
    problem: (message) => this.toast(message),
  };
  private readonly byBubble: Voice = {
    success: ({ cartCount, productItems, shoppingCartTotalAmount }) =>
      this.bubble.showSuccess(cartCount ?? 0, productItems ?? 0, shoppingCartTotalAmount ?? 0),
    problem: (message) => this.bubble.showError(message),
  };

  /** For a button: the product is on its way into the cart, and a tap does nothing. */
  isAdding(productId: number): boolean {
    return this.underWay.has(productId);
  }

  addWithToast(order: AddToCartRequest): void {
    void this.add(order, this.byToast);
  }

  addWithBubble(order: AddToCartRequest): void {
    void this.add(order, this.byBubble);
  }

  /** These lines have come into the cart, or have more in them: whoever adds something wants to order it. */
  handleAddedLines(...lines: number[]): void {
    const { checkedItemIds } = this.info;
    this.info.checkedItemIds = checkedItemIds && [...new Set([...checkedItemIds, ...lines])];
    this.added$.next();
  }

  private async add(order: AddToCartRequest, voice: Voice, repeated = false): Promise<void> {
    const { productId, callback } = order;
    if (this.isAdding(productId) && !repeated) return;
    this.underWay.add(productId);
    const secondTapIsOver = new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS));
    try {
      const response = await this.send(order, voice, repeated);
      callback?.(response);
    } finally {
      await secondTapIsOver;
      this.underWay.delete(productId);
    }
  }

  /** Tells the customer how it ended, then the caller. */
  private async send(order: AddToCartRequest, voice: Voice, repeated: boolean): Promise<AddToCartResult> {
    const { productId, qty, position, buyNow, isDetail } = order;
    const { customerId } = this.info;
    const request = this.cartRest.addToCart(productId, qty, position, buyNow, isDetail);
    const response = await firstValueFrom(request).catch((error: HttpError) => {
      error.isHandled = true;
      if (error.status === '401') return { res: { state: ResponseState.NeedLogin } };
      return error.outcome === 'unknown' ? null : FAILED;
    });
    // the next one who holds the phone has another cart
    const hasLeft = customerId !== undefined && customerId !== this.info.customerId;
    if (hasLeft && response?.res?.state !== ResponseState.NeedLogin) return response ?? FAILED;
    if (!response?.res) return this.lookInside(order);
    const { state } = response.res;
    if (state === ResponseState.Success) this.added(order, response, () => voice.success(response));
    else if (state === ResponseState.NeedLogin && !repeated) this.signIn(order, voice);
    else voice.problem(refusal(response));
    return response;
  }

  /**
   * The answer was lost or takes too long, but the goods may be in the cart, or still on their way: the customer hears what
   * the shop says now.
   */
  private async lookInside(order: AddToCartRequest): Promise<AddToCartResult> {
    const line = await firstValueFrom(checkOutcome(defer(() => this.lookup.findLine(order.productId))));
    if (!line) {
      this.toast(UNKNOWN_OUTCOME);
      return FAILED;
    }
    const { qty } = line;
    const response = { ...line, res: { state: ResponseState.Success } };
    this.added(order, response, () => this.toast('You have {0} of this product in your shopping cart.', qty));
    return response;
  }

  private added(order: AddToCartRequest, response: AddToCartResult, confirm: () => void): void {
    this.remember(response);
    this.handleAddedLines(...(response.id == null ? [] : [response.id]));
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
    confirm();
    this.pointTasks.reportDone(PointTaskType.AddToCart);
    this.analytics.logEvent('add_to_cart', {
      ...sale,
      quantity: response.showDelayTip ? 1 : order.qty,
      currency: 'USD',
    });
  }

  private remember(response: AddToCartResult): void {
    this.info.cartNum = response.cartCount ?? this.info.cartNum;
    const visitor = response.cartCustomerId ?? this.info.cookieCustomerId;
    // a sign-out has taken it from the phone, and without it the next start would not find the visitor's cart
    if (visitor) setAndStoreVisitorId(this.storage, visitor);
  }

  /**
   * The add is repeated after the sign-in. The session may still hold a customer whom the server no longer knows: then the
   * first refusal asks for a new sign-in at once, and a second one is final.
   */
  private signIn(order: AddToCartRequest, voice: Voice): void {
    void openSignIn(this.modalCtrl, { callback: () => void this.add(order, voice, true) });
  }

  private toast(message: string, ...args: number[]): void {
    void this.toasts.showBottom(message, ...args);
  }
}

/** Why the product is not in the cart, in the customer's language. */
function refusal({ res, stock, reCartProductQty }: AddToCartResult): string {
  if (res.state === ResponseState.ProductOffShelf) return 'Sorry, product has been off shelf.'.zvtranslate();
  if (res.state !== ResponseState.StockNotEnough) return 'Failed to Add Product to Cart'.zvtranslate();
  // as texts, since an argument of 0 would leave its placeholder
  const inCart = reCartProductQty ?? 0;
  return 'Sorry, product only have {0} units in stock, and you already have {1} units in your shopping cart.'.zvtranslate(
    String(stock || inCart),
    String(inCart),
  );
}

/** `value` is the unit price in US dollars, `discount` a text in the customer's currency. */
function saleOf(product: ProductCard) {
  const { now, listed } = unitPrice(product);
  return { ...analyticsItem(product), value: toUsd(now), discount: (listed - now).toFixed(2) };
}
