import { inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { defer, from, map, switchMap, tap } from 'rxjs';
import { beforeSending, filled } from '../../core/http/http-error';
import { ProductCard } from '../../core/records/product-card';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { Change, whenDone } from '../change';
import { AddToCartService } from './add-to-cart.service';
import { CartLookup, CartStock } from './cart-lookup';
import { failedToAdd } from './failed-to-add';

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
export class BatchToCart {
  private readonly info = ClientInfo.instance;
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly inCart = inject(CartLookup);
  private readonly single = inject(AddToCartService);
  private readonly toasts = inject(ToastHelper);
  private readonly cover = inject(LoadingController);
  private readonly analytics = new AnalyticsAdapter();
  private readonly adding = new Change();

  /** The customer hears what the cart did not take; `added` gets it too. */
  add(wanted: WantedProduct[], added?: (missing: ProductCard[]) => void): void {
    const fail = () => void this.toasts.showBottom('Failed to Add Product to Cart');
    if (!wanted.length) return fail();
    let before: CartStock;
    const look = defer(() => this.inCart.content()).pipe(
      map(({ lines, cartCount }) => {
        this.info.cartNum = cartCount;
        const more = ({ base: { id } }: ProductCard) => (lines.get(id)?.qty ?? 0) - (before.lines.get(id)?.qty ?? 0);
        const missing = wanted.filter(({ product, qty }) => more(product) < qty).map(({ product }) => product);
        const grown = wanted.filter(({ product }) => more(product) > 0);
        return { missing, lineIds: grown.map(({ product }) => lines.get(product.base.id)!.id) };
      }),
    );
    const request = defer(() => from(this.inCart.content())).pipe(
      beforeSending(),
      switchMap((content) => {
        before = content;
        return this.cartRest.batchAddToCart(wanted.map(({ product, qty }) => ({ productId: product.base.id, qty })));
      }),
      filled(),
      tap(({ total }) => total && this.analytics.logEvent('add_to_cart', { value: total, currency: 'USD' })),
      switchMap(() => look),
    );
    const hasTakenSome = ({ missing }: Outcome) => missing.length < wanted.length;
    const done = ({ missing, lineIds }: Outcome) => {
      this.single.tick(...lineIds);
      void this.toasts.showBottom(missing.length ? failedToAdd(missing) : 'Add to cart successfully');
      added?.(missing);
    };
    this.adding.run(request, {
      cover: this.cover,
      isDone: hasTakenSome,
      done,
      refused: fail,
      unclear: () => whenDone(look.pipe(map((found) => hasTakenSome(found) && found)), done),
    });
  }
}
