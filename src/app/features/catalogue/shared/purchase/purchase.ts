import { inject } from '@angular/core';
import { AddToCartResult } from '../../../../core/records/cart';
import { ProductCard } from '../../../../core/records/product-card';
import { ResponseState } from '../../../../core/response-state';
import { ClientInfo } from '../../../../core/session/client-info';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AddToCartService } from '../../../../shared/cart/add-to-cart.service';
import { LatestRequest } from '../../../../shared/request-guards';
import { Offer, VariantRow } from './offer';
import { PriceTable, priceTable } from './price-table';
import { ReplacementCart } from './replacement-cart';

/** A promotion without an end. */
const ENDLESS_PROMOTION_TYPE = 19;

export interface AddOptions {
  position?: TrackPosition;
  /** Confirms with a toast, where no cart icon is in sight. */
  byToast?: boolean;
  onSuccess?: () => void;
}

/**
 * What a customer is about to buy: a variant of a product, and how many. The product page and the quick view both show it,
 * so that what is seen, what the price table marks and what goes into the cart are the same thing.
 */
export abstract class Purchase {
  offer?: Offer;
  qty = 1;
  /** A variant on its way. It takes its place when all of it has arrived; until then nothing can be added. */
  pendingVariantId?: number;
  readonly replacements = new ReplacementCart();

  /** Only the variant asked for last takes its place. */
  protected readonly latestLoad = new LatestRequest();
  protected readonly info = ClientInfo.instance;
  private readonly cart = inject(AddToCartService);

  /** Asks the shop anew. */
  abstract reload(): void;

  protected abstract load(productId: number, row: VariantRow): void;

  /** Switches to a variant. The one shown already calls off another that is still coming. */
  choose(row: VariantRow, productId: number): void {
    if (productId !== this.product.base.id) {
      this.pendingVariantId = productId;
      this.load(productId, row);
    } else if (this.pendingVariantId) this.callOff();
  }

  /** What was on its way for the product shown had to make room for the variant. */
  private callOff(): void {
    this.pendingVariantId = undefined;
    this.latestLoad.cancel();
    this.refresh();
  }

  /** Asks the shop anew for what is true no longer, unless the answer is on its way. */
  refresh(): void {
    if (this.isOutdated && !this.latestLoad.isPending) this.reload();
  }

  protected get isOutdated(): boolean {
    return !!this.promotionEnd && this.promotionEnd <= Date.now();
  }

  /** When the price changes, if the shop says so. */
  get promotionEnd(): number | undefined {
    const { closeOut, promoteType, promotionEnd, product } = this.offer!;
    const ends = product.price.promotion && !closeOut && promoteType != null && promoteType !== ENDLESS_PROMOTION_TYPE;
    return ends ? promotionEnd : undefined;
  }

  get product(): ProductCard {
    return this.offer!.product;
  }

  get isReplacement(): boolean {
    return !!this.replacements.orderId;
  }

  get price(): PriceTable {
    return priceTable(this.product, this.qty, this.isReplacement);
  }

  get isBusy(): boolean {
    const isAdding = !!this.offer && this.cart.isAdding(this.product.base.id);
    return isAdding || this.pendingVariantId !== undefined || this.replacements.adding.isPending;
  }

  /** Another product takes this one's place in a moment, and a heart that is filled now would go with it. */
  get isAboutToChange(): boolean {
    return this.pendingVariantId !== undefined;
  }

  get minQty(): number {
    return this.product.minOrder || 1;
  }

  /** Into the cart, or among the substitutes for an order. */
  add({ position = TrackPosition.None, byToast, onSuccess: done }: AddOptions = {}): void {
    if (this.isBusy) return;
    const { product, qty } = this;
    if (this.isReplacement) {
      const short = (room: number) => this.setRoom(product, qty, room);
      return this.replacements.add(product, () => qty, { onSuccess: () => done?.(), onShortStock: short });
    }
    const callback = (answer: AddToCartResult) => this.answered(answer, product, qty, done);
    const order = { productId: product.base.id, product, qty, isDetail: true, position, callback };
    if (byToast) this.cart.addWithToast(order);
    else this.cart.addWithBubble(order);
  }

  private answered(
    { res, stock, reCartProductQty, batchDiscount }: AddToCartResult,
    product: ProductCard,
    qty: number,
    done?: () => void,
  ) {
    if (res.state === ResponseState.StockNotEnough) this.setRoom(product, qty, (stock ?? 0) - (reCartProductQty ?? 0));
    if (res.state !== ResponseState.Success) return;
    this.info.batchDiscount = batchDiscount ?? this.info.batchDiscount;
    done?.();
  }

  /** Offers what can still be added, unless another variant is shown by now, or another quantity was chosen. */
  private setRoom(product: ProductCard, asked: number, room: number): void {
    if (product === this.product && asked === this.qty) this.qty = Math.max(this.minQty, room);
  }
}
