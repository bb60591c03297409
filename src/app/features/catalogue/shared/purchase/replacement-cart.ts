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
import { ifConfirmed, Mutation } from '../../../../shared/mutation';
import { replacementQty } from './replacement-qty';

const NOT_ENOUGH = 'ERROR_PRODUCT_QTY_NOT_ENOUGH';

interface Outcome {
  /** @param totals what all substitutes come to now, unless the answer got lost */
  onSuccess: (totals?: ReplacementTotals) => void;
  /** There is less on hand: so many more can be added. */
  onShortStock: (room: number) => void;
  /** It can't be added at all. Without it the customer only hears so. */
  onRefused?: (say: () => void) => void;
  /** Covers a screen where something else could be added meanwhile. */
  loading?: LoadingController;
}

/**
 * What a customer chooses in place of the goods that an order lacks. The shop takes new totals, not additions: how many there
 * are is asked each time, since the customer may have changed it on another page.
 */
export class ReplacementCart {
  /** Without an order things go into the shop's cart. */
  orderId?: Id;
  readonly adding = new Mutation();

  private readonly rest = inject(ReplacementRest);
  private readonly toasts = inject(ToastHelper);
  private readonly info = ClientInfo.instance;

  /** @param more how many to add to those that it holds */
  add(product: ProductCard, more: (held: number) => number, outcome: Outcome): void {
    const { id } = product.base;
    let held = 0;
    let total: number | undefined;
    /** Less than was asked for. */
    let isCut = false;
    const done = (totals?: ReplacementTotals) => {
      if (isCut) this.tellStock(product.p3StockQty);
      else void this.toasts.showBottom('Add to cart successfully');
      outcome.onSuccess(totals);
    };
    const request = this.holding(id).pipe(
      markErrorsUnsent(),
      switchMap((found) => {
        held = found;
        const wanted = held + more(held);
        total = replacementQty(product, wanted);
        isCut = total < wanted;
        return total > held ? this.rest.selectReplacement(this.orderId!, id, total, true) : of(soldOut(product));
      }),
    );
    this.adding.run(request, {
      loading: outcome.loading,
      isSuccess: (answer) => !!answer && !answer.message,
      onSuccess: ({ batchDiscount, ...totals }) => {
        this.info.batchDiscount = batchDiscount ?? this.info.batchDiscount;
        done(totals as ReplacementTotals);
      },
      onRefused: ({ message, currentStock = 0 }) => {
        const say = () => void this.toasts.showBottom('Failed to Add Product to Cart');
        if (message !== NOT_ENOUGH) return outcome.onRefused ? outcome.onRefused(say) : say();
        this.tellStock(currentStock);
        outcome.onShortStock(currentStock - held);
      },
      onUnknownOutcome: () => ifConfirmed(this.holding(id).pipe(map((now) => now === total)), () => done()),
    });
  }

  private tellStock(stock = 0): void {
    const start = 'Sorry, product only have '.zvtranslate();
    void this.toasts.showBottom(`${start}${stock} ${'units in stock.'.zvtranslate()}`);
  }

  private holding(productId: number): Observable<number> {
    const { customerId, currencyId } = this.info;
    return this.rest.getUpdateReplaceListInfo(this.orderId!, customerId, currencyId, productId).pipe(
      rejectEmpty(),
      map(({ replaceCartQty }) => replaceCartQty ?? 0),
    );
  }
}

/** More would be cut down to what is chosen already. */
const soldOut = ({ p3StockQty = 0 }: ProductCard): SelectReplacementResult => ({
  message: NOT_ENOUGH,
  currentStock: p3StockQty,
});
