import { inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { defer, from, map, switchMap, tap } from 'rxjs';
import { markErrorsUnsent, rejectEmpty } from '../../core/http/http-error';
import { ProductCard } from '../../core/records/product-card';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { ifServerConfirms, Mutation } from '../mutation';
import { AddToCartService } from './add-to-cart.service';
import { CartContents, CartLookup } from './cart-lookup';
import { failedToAddText } from './failed-to-add-text';

/** A product, and the number of packages. */
export interface WantedProduct {
  product: ProductCard;
  qty: number;
}

interface Outcome {
  /** Products that were not added, or not in the full quantity. */
  missing: ProductCard[];
  /** Ids of new or increased cart lines. */
  lineIds: number[];
}

/**
 * Adds several products to the cart with one request. The response has only totals, so the cart is loaded before and after to
 * find out which products were added. Create it in a field initializer.
 */
export class BatchAddToCart {
  private readonly info = ClientInfo.instance;
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly cartLookup = inject(CartLookup);
  private readonly addToCart = inject(AddToCartService);
  private readonly toasts = inject(ToastHelper);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly analytics = new AnalyticsAdapter();
  private readonly adding = new Mutation();

  /**
   * Adds the products to the cart, and shows the result in a toast. If at least one product was added in full, selects the
   * new cart lines, and calls `onAdded` with the products that were not added in full.
   */
  add(wanted: WantedProduct[], onAdded?: (missing: ProductCard[]) => void): void {
    const showFailure = () => void this.toasts.showBottom('Failed to Add Product to Cart');
    if (!wanted.length) return showFailure();
    let before: CartContents;
    const compareCart = defer(() => this.cartLookup.loadContents()).pipe(
      map(({ lines, cartCount }) => {
        this.info.cartNum = cartCount;
        const addedQty = ({ base: { id } }: ProductCard) =>
          (lines.get(id)?.qty ?? 0) - (before.lines.get(id)?.qty ?? 0);
        const missing = wanted.filter(({ product, qty }) => addedQty(product) < qty).map(({ product }) => product);
        const added = wanted.filter(({ product }) => addedQty(product) > 0);
        return { missing, lineIds: added.map(({ product }) => lines.get(product.base.id)!.id) };
      }),
    );
    const request = defer(() => from(this.cartLookup.loadContents())).pipe(
      // if the cart can't be loaded, the products are not sent
      markErrorsUnsent(),
      switchMap((content) => {
        before = content;
        return this.cartRest.batchAddToCart(wanted.map(({ product, qty }) => ({ productId: product.base.id, qty })));
      }),
      rejectEmpty(),
      tap(({ total }) => total && this.analytics.logEvent('add_to_cart', { value: total, currency: 'USD' })),
      switchMap(({ total }) =>
        compareCart.pipe(
          // goods of some value were added, but the cart is still listed as before: if they were reported as missing, customers
          // would add them twice
          map((outcome) => (total > 0 && !outcome.lineIds.length ? { ...outcome, missing: [] } : outcome)),
        ),
      ),
    );
    const hasAddedOneInFull = ({ missing }: Outcome) => missing.length < wanted.length;
    const onSuccess = ({ missing, lineIds }: Outcome) => {
      this.addToCart.handleAddedLines(...lineIds);
      void this.toasts.showBottom(missing.length ? failedToAddText(missing) : 'Add to cart successfully');
      onAdded?.(missing);
    };
    this.adding.run(request, {
      loading: this.loadingCtrl,
      isSuccess: hasAddedOneInFull,
      onSuccess,
      onRefused: showFailure,
      onUnknownOutcome: () =>
        ifServerConfirms(compareCart.pipe(map((outcome) => hasAddedOneInFull(outcome) && outcome)), onSuccess),
    });
  }
}
