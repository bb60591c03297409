import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { UpdateQtyResult } from '../../core/records/cart';
import { ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { QuantityResult, QuantityUpdates } from '../../shared/cart/quantity-updates';

/** Sends changed quantities of cart lines to the server. */
@Injectable({ providedIn: 'root' })
export class CartQuantities extends QuantityUpdates {
  private readonly session = ClientInfo.instance;
  private readonly rest = inject(ShoppingCartRest);
  private readonly toasts = inject(ToastHelper);

  /** Sends a quantity. Emits the saved quantity, and a function that shows a message if it is not the sent one. */
  protected override sendQty(cartId: number, qty: number): Observable<QuantityResult> {
    const customerId = this.session.getCartCustomerId();
    const { currencyId, getCurrentCheckedItemIds: checkedCartIds } = this.session;
    return this.rest
      .updateQty({ cartId, qty, customerId, currencyId, checkedCartIds })
      .pipe(
        map((response) => ({ actualQty: response?.item?.qty, showMessage: () => this.showMessage(response, qty) })),
      );
  }

  /** Shows a message if the stock is too low, or if the server has not saved the sent quantity. */
  private showMessage(response: UpdateQtyResult | null, sent: number): void {
    const { item, status } = response ?? {};
    if (!response) void this.toasts.showBottom('System error!');
    // the line is no longer in the cart, or the cart belongs to another customer
    else if (!item) void this.toasts.showBottom('Something in your cart has changed. Please look at it once more.');
    else if (status === ResponseState.StockNotEnough || item.qty !== sent) {
      // as text, because the number 0 would not replace the placeholder
      void this.toasts.showBottom('Sorry, product only have {0} units in stock.', String(item.qty));
    }
  }
}
