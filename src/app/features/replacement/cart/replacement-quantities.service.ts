import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { ToastHelper } from '../../../core/toast-helper';
import { QuantityResult, QuantityUpdates } from '../../../shared/cart/quantity-updates';

const NOT_ENOUGH = 'ERROR_PRODUCT_QTY_NOT_ENOUGH';

/** Changes the quantities of the replacements on the server. */
@Injectable()
export class ReplacementQuantities extends QuantityUpdates {
  orderId = '';

  private readonly rest = inject(ReplacementRest);
  private readonly toasts = inject(ToastHelper);

  /** Sends the quantity. Emits it if the server accepts it, otherwise a function that shows an error. */
  protected override sendQty(productId: number, qty: number): Observable<QuantityResult> {
    // `false`: the product is already among the replacements
    return this.rest.selectReplacement(this.orderId, productId, qty, false).pipe(
      map((response) => {
        // after an empty response, the reloaded cart shows the quantity
        if (!response?.message) return { actualQty: qty };
        const isShort = response.message === NOT_ENOUGH;
        const showMessage = () =>
          isShort
            ? this.toasts.showBottom('Sorry, product only have {0} units in stock.', String(response.currentStock ?? 0))
            : this.toasts.showBottom('System error!');
        return { showMessage };
      }),
    );
  }
}
