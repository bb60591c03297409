import { inject } from '@angular/core';
import { map, Observable, of, switchMap, tap } from 'rxjs';
import { ProductCard } from '../../../../core/records/product-card';
import { ReplacementTotals, SelectReplacementResult } from '../../../../core/records/replacement';
import { ReplacementRest } from '../../../../core/rest/replacement-rest';
import { Id } from '../../../../core/rest/session-values';
import { ClientInfo } from '../../../../core/session/client-info';
import { ToastHelper } from '../../../../core/toast-helper';
import { Change, whenDone } from '../../../../shared/change';
import { replacementQty } from './replacement-qty';

const NOT_ENOUGH = 'ERROR_PRODUCT_QTY_NOT_ENOUGH';

interface Outcome {
  /** @param totals what all substitutes come to now, unless the answer got lost */
  done: (total: number, totals?: ReplacementTotals) => void;
  /** There is less on hand: so many more can be added. */
  short: (room: number) => void;
}

/** What a customer chooses in place of the goods that an order lacks. The shop takes new totals, not additions. */
export class ReplacementCart {
  /** Without an order things go into the shop's cart. */
  orderId?: Id;
  readonly adding = new Change();

  /** How many of each product it holds, as far as that is known. */
  private readonly held = new Map<number, number>();
  private readonly rest = inject(ReplacementRest);
  private readonly toasts = inject(ToastHelper);
  private readonly info = ClientInfo.instance;

  open(orderId: Id, productId: number, held?: number): void {
    this.orderId = orderId;
    if (held !== undefined) this.held.set(productId, held);
  }

  add(product: ProductCard, qty: number, outcome: Outcome): void {
    const { id } = product.base;
    let total: number;
    /** Less than was asked for. */
    let isCut = false;
    const done = (totals?: ReplacementTotals) => {
      this.held.set(id, total);
      if (isCut) this.tellStock(product.p3StockQty);
      else void this.toasts.showBottom('Add to cart successfully');
      outcome.done(total, totals);
    };
    const request = this.holding(id).pipe(
      switchMap((held) => {
        total = replacementQty(product, held + qty);
        isCut = total < held + qty;
        return total > held ? this.rest.selectReplacement(this.orderId!, id, total, true) : of(soldOut(product));
      }),
    );
    this.adding.run(request, {
      isDone: (answer) => !!answer && !answer.message,
      done: ({ batchDiscount, ...totals }) => {
        this.info.batchDiscount = batchDiscount ?? this.info.batchDiscount;
        done(totals as ReplacementTotals);
      },
      refused: ({ message, currentStock = 0 }) => {
        if (message !== NOT_ENOUGH) return void this.toasts.showBottom('Failed to Add Product to Cart');
        this.tellStock(currentStock);
        outcome.short(currentStock - (this.held.get(id) ?? 0));
      },
      unclear: () => whenDone(this.isNow(id, total), done),
    });
  }

  private tellStock(stock = 0): void {
    const start = 'Sorry, product only have '.zvtranslate();
    void this.toasts.showBottom(`${start}${stock} ${'units in stock.'.zvtranslate()}`);
  }

  private isNow(productId: number, total: number): Observable<boolean> {
    this.held.delete(productId);
    return this.holding(productId).pipe(map((held) => held === total));
  }

  private holding(productId: number): Observable<number> {
    const known = this.held.get(productId);
    if (known !== undefined) return of(known);
    const { customerId, currencyId } = this.info;
    return this.rest.getUpdateReplaceListInfo(this.orderId!, customerId, currencyId, productId).pipe(
      map((info) => info?.replaceCartQty ?? 0),
      tap((held) => this.held.set(productId, held)),
    );
  }
}

/** More would be cut down to what is chosen already. */
const soldOut = ({ p3StockQty = 0 }: ProductCard): SelectReplacementResult => ({
  message: NOT_ENOUGH,
  currentStock: p3StockQty,
});
