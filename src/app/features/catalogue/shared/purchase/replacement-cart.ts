import { inject } from '@angular/core';
import type { LoadingController } from '@ionic/angular/loading-controller';
import { map, Observable, of, switchMap } from 'rxjs';
import { markErrorsUnsent, rejectEmpty } from '../../../../core/http/http-error';
import { ProductCard } from '../../../../core/records/product-card';
import { ReplacementTotals, SelectReplacementResult } from '../../../../core/records/replacement';
import { ReplacementRest } from '../../../../core/rest/replacement-rest';
import { Id } from '../../../../core/rest/session-params';
import { ClientInfo } from '../../../../core/session/client-info';
import { ToastHelper } from '../../../../core/toast-helper';
import { ifServerConfirms, Mutation } from '../../../../shared/mutation';
import { clampReplacementQty } from './replacement-qty';

const NOT_ENOUGH_STOCK = 'ERROR_PRODUCT_QTY_NOT_ENOUGH';

interface AddReplacementOptions {
  /** Called with the new sums of all replacements, or without them if the response was lost. */
  onSuccess: (totals?: ReplacementTotals) => void;
  /** Called if nothing was added because the stock is too low, with the quantity that can still be added. */
  onShortStock: (availableQty: number) => void;
  /** Called if the product was refused for another reason. `showMessage` shows the error message, which is the default. */
  onRefused?: (showMessage: () => void) => void;
  /** Covers the page, so that nothing else can be added meanwhile. */
  loading?: LoadingController;
}

/**
 * Replacements for missing goods of an order. The server expects the new quantity, not the difference. The current quantity
 * is loaded before each change, since the customer may have changed it on another page.
 */
export class ReplacementCart {
  /** Order that receives the replacements. If it is undefined, `Purchase` adds products to the cart instead. */
  orderId?: Id;
  readonly adding = new Mutation();

  private readonly rest = inject(ReplacementRest);
  private readonly toasts = inject(ToastHelper);
  private readonly info = ClientInfo.instance;

  /**
   * Adds a product to the replacements for the order, at most as many as are available. Shows the result in a toast, and
   * calls the matching callback in `options`. If `onRefused` is set, it is called in place of the error toast.
   * @param getAddedQty returns the quantity to add, given the current one
   */
  add(product: ProductCard, getAddedQty: (currentQty: number) => number, options: AddReplacementOptions): void {
    const { id } = product.base;
    let currentQty = 0;
    let newQty: number | undefined;
    let isReduced = false;
    const onAdded = (totals?: ReplacementTotals) => {
      if (isReduced) this.showStockMessage(product.p3StockQty);
      else void this.toasts.showBottom('Add to cart successfully');
      options.onSuccess(totals);
    };
    const request = this.loadQty(id).pipe(
      markErrorsUnsent(),
      switchMap((loadedQty) => {
        currentQty = loadedQty;
        const wantedQty = currentQty + getAddedQty(currentQty);
        newQty = clampReplacementQty(product, wantedQty);
        isReduced = newQty < wantedQty;
        return newQty > currentQty
          ? this.rest.selectReplacement(this.orderId!, id, newQty, /* isAdd */ true)
          : of(outOfStockResult(product));
      }),
    );
    this.adding.run(request, {
      loading: options.loading,
      isSuccess: (response) => !!response && !response.message,
      onSuccess: ({ batchDiscount, ...totals }) => {
        this.info.batchDiscount = batchDiscount ?? this.info.batchDiscount;
        onAdded(totals as ReplacementTotals);
      },
      onRefused: ({ message, currentStock = 0 }) => {
        const showMessage = () => void this.toasts.showBottom('Failed to Add Product to Cart');
        if (message !== NOT_ENOUGH_STOCK) return options.onRefused ? options.onRefused(showMessage) : showMessage();
        this.showStockMessage(currentStock);
        options.onShortStock(currentStock - currentQty);
      },
      onUnknownOutcome: () => ifServerConfirms(this.loadQty(id).pipe(map((now) => now === newQty)), () => onAdded()),
    });
  }

  private showStockMessage(stock = 0): void {
    const prefix = 'Sorry, product only have '.zvtranslate();
    void this.toasts.showBottom(`${prefix}${stock} ${'units in stock.'.zvtranslate()}`);
  }

  /** Loads how many packages of the product are among the replacements. */
  private loadQty(productId: number): Observable<number> {
    const { customerId, currencyId } = this.info;
    return this.rest.getUpdateReplaceListInfo(this.orderId!, customerId, currencyId, productId).pipe(
      rejectEmpty(),
      map(({ replaceCartQty }) => replaceCartQty ?? 0),
    );
  }
}

/** Returns the response that the server would send if the whole stock is already chosen. */
const outOfStockResult = ({ p3StockQty: stock = 0 }: ProductCard): SelectReplacementResult => ({
  message: NOT_ENOUGH_STOCK,
  currentStock: stock,
});
