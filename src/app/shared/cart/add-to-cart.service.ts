import { inject, Injectable, NgZone } from '@angular/core';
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

export interface AddToCartRequest {
  productId: number;
  product: ProductCard;
  qty: number;
  /** Whether the request comes from the quick view or the product page's own cart button. */
  isDetail?: boolean;
  /** 1 for "Buy now". The add is then not confirmed. */
  buyNow?: number;
  /** Where the customer has tapped. Without it, the add is not sent to `AppTracker`. */
  position?: TrackPosition;
  /**
   * Called with any response, also again if the add is repeated after a sign-in. If the request failed, `state` is
   * `SystemError`.
   */
  callback?: (response: AddToCartResult) => void;
}

interface ResultDisplay {
  showSuccess(response: AddToCartResult): void;
  showProblem(message: string): void;
}

const DOUBLE_TAP_MS = 1000;

const FAILED: AddToCartResult = { res: { state: ResponseState.SystemError } };

@Injectable({ providedIn: 'root' })
export class AddToCartService {
  /** Emits when products were added, so that an open cart reloads. */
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
  private readonly zone = inject(NgZone);
  private readonly pendingProductIds = new Set<number>();

  private readonly toastDisplay: ResultDisplay = {
    showSuccess: () => this.toast('Add to cart successfully'),
    showProblem: (message) => this.toast(message),
  };
  private readonly bubbleDisplay: ResultDisplay = {
    showSuccess: ({ cartCount, productItems, shoppingCartTotalAmount }) =>
      this.bubble.showSuccess(cartCount ?? 0, productItems ?? 0, shoppingCartTotalAmount ?? 0),
    showProblem: (message) => this.bubble.showError(message),
  };

  isAdding(productId: number): boolean {
    return this.pendingProductIds.has(productId);
  }

  addWithToast(request: AddToCartRequest): void {
    void this.add(request, this.toastDisplay);
  }

  addWithBubble(request: AddToCartRequest): void {
    void this.add(request, this.bubbleDisplay);
  }

  /** Selects new or increased cart lines, since the customer probably wants to order them, and reloads an open cart. */
  handleAddedLines(...lineIds: number[]): void {
    const { checkedItemIds } = this.info;
    this.info.checkedItemIds = checkedItemIds && [...new Set([...checkedItemIds, ...lineIds])];
    this.added$.next();
  }

  /**
   * Adds the product to the cart, shows the outcome, and calls `request.callback` with the response. Does nothing if the
   * product is already being added.
   */
  private async add(request: AddToCartRequest, display: ResultDisplay, isRetryAfterSignIn = false): Promise<void> {
    const { productId, callback } = request;
    if (this.isAdding(productId) && !isRetryAfterSignIn) return;
    this.pendingProductIds.add(productId);
    const doubleTapEnd = new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS));
    try {
      const response = await this.send(request, display, isRetryAfterSignIn);
      callback?.(response);
    } finally {
      await doubleTapEnd;
      // long lists are rendered outside of Angular's zone, which doesn't notice their taps: render the enabled button
      this.zone.run(() => this.pendingProductIds.delete(productId));
    }
  }

  /**
   * Sends the request, and shows its success or failure. If a sign-in is needed, opens it and then repeats the add. After a
   * lost response, looks in the cart. If the customer has changed meanwhile, only handles a needed sign-in. Returns the
   * response, or a substitute if there is none.
   */
  private async send(
    item: AddToCartRequest,
    display: ResultDisplay,
    isRetryAfterSignIn: boolean,
  ): Promise<AddToCartResult> {
    const { productId, qty, position, buyNow, isDetail } = item;
    const { customerId } = this.info;
    const request = this.cartRest.addToCart(productId, qty, position, buyNow, isDetail);
    const response = await firstValueFrom(request).catch((error: HttpError) => {
      error.isHandled = true;
      if (error.status === '401') return { res: { state: ResponseState.NeedLogin } };
      return error.outcome === 'unknown' ? null : FAILED;
    });
    const hasCustomerChanged = customerId !== undefined && customerId !== this.info.customerId;
    // don't show what happened to the previous customer's cart
    if (hasCustomerChanged && response?.res?.state !== ResponseState.NeedLogin) return response ?? FAILED;
    if (!response?.res) return this.checkCart(item);
    const { state } = response.res;
    if (state === ResponseState.Success) this.onAdded(item, response, () => display.showSuccess(response));
    else if (state === ResponseState.NeedLogin && !isRetryAfterSignIn) this.signInAndRepeat(item, display);
    else display.showProblem(refusalText(response));
    return response;
  }

  /**
   * Called after a lost or empty response. If the product is in the cart, shows its quantity there and handles the add as
   * successful. Otherwise shows that the outcome is unknown, and returns `FAILED`.
   */
  private async checkCart(request: AddToCartRequest): Promise<AddToCartResult> {
    const line = await firstValueFrom(checkOutcome(defer(() => this.lookup.loadLine(request.productId))));
    if (!line) {
      this.toast(UNKNOWN_OUTCOME);
      return FAILED;
    }
    const { qty } = line;
    const response = { ...line, res: { state: ResponseState.Success } };
    this.onAdded(request, response, () => this.toast('You have {0} of this product in your shopping cart.', qty));
    return response;
  }

  /**
   * After a successful add, updates the cart count, selects the new line, reloads an open cart and tracks the add. Unless it
   * was "Buy now", also confirms it to the customer, who may earn points for it.
   */
  private onAdded(request: AddToCartRequest, response: AddToCartResult, confirm: () => void): void {
    this.storeCartState(response);
    this.handleAddedLines(...(response.id == null ? [] : [response.id]));
    const sale = analyticsSale(request.product);
    if (request.position != null) {
      AppTracker.uploadTrackInfo({
        customerId: this.info.customerId,
        productId: request.productId,
        price: sale.value,
        qty: request.qty,
        position: request.position,
        type: TrackType.AddCart,
      });
    }
    if (request.buyNow) return;
    confirm();
    this.pointTasks.reportDone(PointTaskType.AddToCart);
    this.analytics.logEvent('add_to_cart', {
      ...sale,
      quantity: response.showDelayTip ? /* rule of the shop */ 1 : request.qty,
      currency: 'USD',
    });
  }

  /** Stores the number of cart lines, and the id of the visitor who owns the cart. */
  private storeCartState(response: AddToCartResult): void {
    this.info.cartNum = response.cartCount ?? this.info.cartNum;
    const visitor = response.cartCustomerId ?? this.info.cookieCustomerId;
    // a sign-out has deleted the stored id, and without it the next start would not find the visitor's cart
    if (visitor) setAndStoreVisitorId(this.storage, visitor);
  }

  private signInAndRepeat(request: AddToCartRequest, display: ResultDisplay): void {
    void openSignIn(this.modalCtrl, { callback: () => void this.add(request, display, /* isRetryAfterSignIn */ true) });
  }

  private toast(message: string, ...args: number[]): void {
    void this.toasts.showBottom(message, ...args);
  }
}

/** Returns the translated reason why the product was not added. */
function refusalText({ res, stock, reCartProductQty: qtyInCart }: AddToCartResult): string {
  if (res.state === ResponseState.ProductOffShelf) return 'Sorry, product has been off shelf.'.zvtranslate();
  if (res.state !== ResponseState.StockNotEnough) return 'Failed to Add Product to Cart'.zvtranslate();
  // strings, since the number 0 would leave its placeholder unfilled
  const inCart = qtyInCart ?? 0;
  return 'Sorry, product only have {0} units in stock, and you already have {1} units in your shopping cart.'.zvtranslate(
    String(stock || inCart),
    String(inCart),
  );
}

/** `value` is the unit price in US dollars, `discount` a text in the customer's currency. */
function analyticsSale(product: ProductCard) {
  const { now, listed } = unitPrice(product);
  return { ...analyticsItem(product), value: toUsd(now), discount: (listed - now).toFixed(2) };
}
