import { inject } from '@angular/core';
import { AddToCartResult } from '../../../../core/records/cart';
import { ProductCard } from '../../../../core/records/product-card';
import { ResponseState } from '../../../../core/response-state';
import { ClientInfo } from '../../../../core/session/client-info';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AddToCartService } from '../../../../shared/cart/add-to-cart.service';
import { LatestRequest } from '../../../../shared/request-guards';
import { Offer, VariantRowName } from './offer';
import { PriceTable, priceTable } from './price-table';
import { ReplacementCart } from './replacement-cart';

const ENDLESS_PROMOTION_TYPE = 19;

export interface AddOptions {
  position?: TrackPosition;
  /** Shows the result in a toast, for pages without a cart icon. */
  confirmByToast?: boolean;
  onSuccess?: () => void;
}

/** The variant and quantity that the customer is about to buy, on the product page or in the quick view. */
export abstract class Purchase {
  /** The shown product with its variants. */
  offer?: Offer;
  qty = 1;
  pendingVariantId?: number;
  readonly replacements = new ReplacementCart();

  protected readonly latestLoad = new LatestRequest();
  protected readonly info = ClientInfo.instance;
  private readonly cart = inject(AddToCartService);

  abstract reload(): void;

  protected abstract loadVariant(productId: number, row: VariantRowName): void;

  /** Loads a variant that was tapped in `row`, and shows it. A tap on the shown variant cancels the loading one. */
  chooseVariant(row: VariantRowName, productId: number): void {
    if (productId !== this.product.base.id) {
      this.pendingVariantId = productId;
      this.loadVariant(productId, row);
    } else if (this.pendingVariantId) this.cancelPendingVariant();
  }

  /** Keeps the shown variant instead of the one that is loading. */
  private cancelPendingVariant(): void {
    this.pendingVariantId = undefined;
    this.latestLoad.cancel();
    // the request for the variant may have cancelled a reload
    this.reloadIfOutdated();
  }

  reloadIfOutdated(): void {
    if (this.isOutdated && !this.latestLoad.isPending) this.reload();
  }

  /** Whether the product must be reloaded, because its promotion price has ended. */
  protected get isOutdated(): boolean {
    return !!this.promotionEnd && this.promotionEnd <= Date.now();
  }

  /** End of the promotion price, in milliseconds since 1970. Undefined if it has no end. */
  get promotionEnd(): number | undefined {
    const { closeOut: isClearance, promoteType, promotionEnd, product } = this.offer!;
    const hasEnd =
      product.price.promotion && !isClearance && promoteType != null && promoteType !== ENDLESS_PROMOTION_TYPE;
    return hasEnd ? promotionEnd : undefined;
  }

  /** Read it only while `offer` is set. */
  get product(): ProductCard {
    return this.offer!.product;
  }

  /** Whether the product is added to the replacements for an order, not to the cart. */
  get isReplacement(): boolean {
    return !!this.replacements.orderId;
  }

  get price(): PriceTable {
    return priceTable(this.product, this.qty, this.isReplacement);
  }

  /** Whether the product is being added or another variant is loading. */
  get isBusy(): boolean {
    const isAdding = !!this.offer && this.cart.isAdding(this.product.base.id);
    return isAdding || this.pendingVariantId !== undefined || this.replacements.adding.isPending;
  }

  /** Whether another variant is loading. */
  get isAboutToChange(): boolean {
    return this.pendingVariantId !== undefined;
  }

  get minQty(): number {
    return this.product.minOrder || 1;
  }

  /**
   * Adds the product in the chosen quantity to the cart, or to the replacements for an order, and shows the result. If
   * nothing was added because the stock is too low, reduces the chosen quantity to what can still be added.
   */
  add({ position = TrackPosition.None, confirmByToast, onSuccess }: AddOptions = {}): void {
    if (this.isBusy) return;
    const { product, qty } = this;
    if (this.isReplacement) {
      const onShortStock = (availableQty: number) => this.limitQty(product, qty, availableQty);
      return this.replacements.add(product, () => qty, { onSuccess: () => onSuccess?.(), onShortStock });
    }
    const callback = (response: AddToCartResult) => this.onAddResponse(response, product, qty, onSuccess);
    const request = { productId: product.base.id, product, qty, isDetail: true, position, callback };
    if (confirmByToast) this.cart.addWithToast(request);
    else this.cart.addWithBubble(request);
  }

  /**
   * After a success, updates the customer discount and calls `onSuccess`. If the stock is too low, reduces the
   * chosen quantity.
   */
  private onAddResponse(
    { res, stock = 0, reCartProductQty: qtyInCart = 0, batchDiscount }: AddToCartResult,
    product: ProductCard,
    qty: number,
    onSuccess?: () => void,
  ) {
    if (res.state === ResponseState.StockNotEnough) {
      // `stock` is what can still be added. If that was refused, it also contains what is in the cart already
      this.limitQty(product, qty, qty > stock ? stock : stock - qtyInCart);
    }
    // `AddToCartService` shows the error
    if (res.state !== ResponseState.Success) return;
    this.info.batchDiscount = batchDiscount ?? this.info.batchDiscount;
    onSuccess?.();
  }

  /**
   * Reduces the quantity to what can still be added, but not below the minimum. Does nothing if the customer has changed the
   * variant or the quantity meanwhile.
   */
  private limitQty(product: ProductCard, requestedQty: number, availableQty: number): void {
    if (product === this.product && requestedQty === this.qty) this.qty = Math.max(this.minQty, availableQty);
  }
}
