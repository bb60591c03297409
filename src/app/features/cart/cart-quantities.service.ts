import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { UpdateQtyResult } from '../../core/records/cart';
import { ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { QuantityResult, QuantityUpdates } from '../../shared/cart/quantity-updates';

/** What the customer wants of each line of the cart. */
@Injectable({ providedIn: 'root' })
export class CartQuantities extends QuantityUpdates {
  private readonly info = ClientInfo.instance;
  private readonly rest = inject(ShoppingCartRest);
  private readonly toasts = inject(ToastHelper);

  protected override sendQty(cartId: number, qty: number): Observable<QuantityResult> {
    const customerId = this.info.getCartCustomerId();
    const { currencyId, getCurrentCheckedItemIds: checkedCartIds } = this.info;
    return this.rest
      .updateQty({ cartId, qty, customerId, currencyId, checkedCartIds })
      .pipe(map((answer) => ({ actualQty: answer?.item?.qty, showMessage: () => this.explain(answer, qty) })));
  }

  private explain(answer: UpdateQtyResult | null, sent: number): void {
    const { item, status } = answer ?? {};
    if (!answer) void this.toasts.showBottom('System error!');
    // the line is not in the cart any more, or the cart is somebody else's
    else if (!item) void this.toasts.showBottom('Something in your cart has changed. Please look at it once more.');
    else if (status === ResponseState.StockNotEnough || item.qty !== sent) {
      // as a text, since an argument of 0 would leave its placeholder
      void this.toasts.showBottom('Sorry, product only have {0} units in stock.', String(item.qty));
    }
  }
}
