import { inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { defer, from, map, switchMap, tap } from 'rxjs';
import { markErrorsUnsent, rejectEmpty } from '../../core/http/http-error';
import { ProductCard } from '../../core/records/product-card';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { ifConfirmed, Mutation } from '../mutation';
import { AddToCartService } from './add-to-cart.service';
import { CartContents, CartLookup } from './cart-lookup';
import { failedToAddText } from './failed-to-add-text';

/** A product, and how many packages of it the customer wants. */
export interface WantedProduct {
  product: ProductCard;
  qty: number;
}

/** What came of it. */
interface Outcome {
  missing: ProductCard[];
  /** Lines that are new or have grown. */
  lineIds: number[];
}

/**
 * Puts several products into the cart at once. The shop says what it all came to, not which products it took: a look into
 * the cart before and after tells. It is made where a class has its fields.
 */
export class BatchAddToCart {
  private readonly info = ClientInfo.instance;
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly inCart = inject(CartLookup);
  private readonly single = inject(AddToCartService);
  private readonly toasts = inject(ToastHelper);
  private readonly cover = inject(LoadingController);
  private readonly analytics = new AnalyticsAdapter();
  private readonly adding = new Mutation();

  /** The customer hears what the cart did not take; `added` gets it too. */
  add(wanted: WantedProduct[], added?: (missing: ProductCard[]) => void): void {
    const fail = () => void this.toasts.showBottom('Failed to Add Product to Cart');
    if (!wanted.length) return fail();
    let before: CartContents;
    const look = defer(() => this.inCart.loadContents()).pipe(
      map(({ lines, cartCount }) => {
        this.info.cartNum = cartCount;
        const more = ({ base: { id } }: ProductCard) => (lines.get(id)?.qty ?? 0) - (before.lines.get(id)?.qty ?? 0);
        const missing = wanted.filter(({ product, qty }) => more(product) < qty).map(({ product }) => product);
        const grown = wanted.filter(({ product }) => more(product) > 0);
        return { missing, lineIds: grown.map(({ product }) => lines.get(product.base.id)!.id) };
      }),
    );
    const request = defer(() => from(this.inCart.loadContents())).pipe(
      markErrorsUnsent(),
      switchMap((content) => {
        before = content;
        return this.cartRest.batchAddToCart(wanted.map(({ product, qty }) => ({ productId: product.base.id, qty })));
      }),
      rejectEmpty(),
      tap(({ total }) => total && this.analytics.logEvent('add_to_cart', { value: total, currency: 'USD' })),
      switchMap(() => look),
    );
    const hasTakenSome = ({ missing }: Outcome) => missing.length < wanted.length;
    const done = ({ missing, lineIds }: Outcome) => {
      this.single.handleAddedLines(...lineIds);
      void this.toasts.showBottom(missing.length ? failedToAddText(missing) : 'Add to cart successfully');
      added?.(missing);
    };
    this.adding.run(request, {
      loading: this.cover,
      isSuccess: hasTakenSome,
      onSuccess: done,
      onRefused: fail,
      onUnknownOutcome: () => ifConfirmed(look.pipe(map((found) => hasTakenSome(found) && found)), done),
    });
  }
}
