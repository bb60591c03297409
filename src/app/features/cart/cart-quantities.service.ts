import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { CartLine, UpdateQtyResult } from '../../core/records/cart';
import { ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';

/** Who taps on plus goes on tapping, and wants to see the number before the phone does anything else. */
const PAUSE = 100;

interface Wish {
  /** What the customer wants now. */
  qty: number;
  /** What the shop has, as far as we know. */
  kept: number;
}

/** A line's changes have come to their end. */
export interface SettledLine {
  id: number;
  /** What the shop has now. */
  qty: number;
  isAsWished: boolean;
}

/**
 * Changes of quantities on their way to the shop, one at a time for each line. The customer sees a wish at once; of several
 * only the last one is sent after the one under way. The shop decides, and its number is what stays.
 */
@Injectable({ providedIn: 'root' })
export class CartQuantities {
  /** The cart on screen puts in the shop's number, and asks for what else has changed by it. */
  readonly settled$ = new Subject<SettledLine>();

  private readonly wishes = new Map<number, Wish>();
  private readonly info = ClientInfo.instance;
  private readonly rest = inject(ShoppingCartRest);
  private readonly toasts = inject(ToastHelper);

  get isBusy(): boolean {
    return this.wishes.size > 0;
  }

  /** What the customer sees: the wish, else what the shop has. */
  of({ id, qty }: CartLine): number {
    return this.wishes.get(id)?.qty ?? qty;
  }

  wish({ id, qty: kept }: CartLine, qty: number): void {
    const underWay = this.wishes.get(id);
    if (underWay) underWay.qty = qty;
    else {
      this.wishes.set(id, { qty, kept });
      setTimeout(() => this.send(id), PAUSE);
    }
  }

  /** Waits for all changes. Answers false when one didn't become what the customer wished. */
  async settled(): Promise<boolean> {
    while (this.isBusy) if (!(await firstValueFrom(this.settled$)).isAsWished) return false;
    return true;
  }

  private send(cartId: number): void {
    const { qty } = this.wishes.get(cartId)!;
    const customerId = this.info.getCartCustomerId();
    const { currencyId, getCurrentCheckedItemIds: checkedCartIds } = this.info;
    this.rest.updateQty({ cartId, qty, customerId, currencyId, checkedCartIds }).subscribe({
      next: (answer) => this.answered(cartId, qty, answer),
      error: ({ outcome }: HttpError) => this.failed(cartId, qty, outcome),
    });
  }

  private answered(id: number, sent: number, answer: UpdateQtyResult | null): void {
    const wish = this.wishes.get(id)!;
    wish.kept = answer?.item?.qty ?? wish.kept;
    if (this.sendsNewer(id, sent)) return;
    this.explain(answer, sent);
    this.settle(id, wish.kept, wish.kept === sent);
  }

  private explain(answer: UpdateQtyResult | null, sent: number): void {
    const { item, status } = answer ?? {};
    if (!item) {
      const isGone = status === ResponseState.ProductOffShelf;
      void this.toasts.showBottom(isGone ? 'Sorry, product has been off shelf.' : 'System error!');
    } else if (status === ResponseState.StockNotEnough || item.qty !== sent) {
      // as a text, since an argument of 0 would leave its placeholder
      void this.toasts.showBottom('Sorry, product only have {0} units in stock.', String(item.qty));
    }
  }

  /** The customer has heard of the failure. When the answer was lost, the number stays until the shop says what it has. */
  private failed(id: number, sent: number, outcome: HttpError['outcome']): void {
    if (this.sendsNewer(id, sent)) return;
    this.settle(id, outcome === 'unclear' ? sent : this.wishes.get(id)!.kept, false);
  }

  private sendsNewer(id: number, sent: number): boolean {
    if (this.wishes.get(id)!.qty === sent) return false;
    this.send(id);
    return true;
  }

  private settle(id: number, qty: number, isAsWished: boolean): void {
    this.wishes.delete(id);
    this.settled$.next({ id, qty, isAsWished });
  }
}
