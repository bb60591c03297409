import { firstValueFrom, Observable, Subject } from 'rxjs';
import { HttpError } from '../../core/http/http-error';

/** Who taps on plus goes on tapping, and wants to see the number before the phone does anything else. */
const SEND_DELAY_MS = 100;

interface PendingQuantity {
  /** What the customer wants now. */
  qty: number;
  /** What the shop has, as far as we know. */
  kept: number;
  /** The line is being deleted: nobody wants to hear of its quantity. */
  isForgotten?: boolean;
}

/** What the shop makes of a wish. */
export interface QuantityResult {
  /** The quantity that the line has now; absent when it stays as it was. */
  actualQty?: number;
  /** Tells the customer, unless there is a newer wish. */
  showMessage?: () => void;
}

/** A line's changes have come to their end. */
export interface SettledLine {
  id: number;
  /** What the shop has now. */
  qty: number;
  isAsRequested: boolean;
}

/**
 * Changes of quantities on their way to the shop, one at a time for each line. The customer sees a wish at once; of several
 * only the last one is sent after the one under way. The shop decides, and its number is what stays.
 */
export abstract class QuantityUpdates {
  /** The cart on screen puts in the shop's number, and asks for what else has changed by it. */
  readonly settled$ = new Subject<SettledLine>();

  private readonly wishes = new Map<number, PendingQuantity>();

  protected abstract sendQty(id: number, qty: number): Observable<QuantityResult>;

  get isPending(): boolean {
    return this.wishes.size > 0;
  }

  /** What the customer sees: the wish, else what the shop has. */
  displayedQty({ id, qty }: { id: number; qty: number }): number {
    return this.wishes.get(id)?.qty ?? qty;
  }

  requestQty({ id, qty: kept }: { id: number; qty: number }, qty: number): void {
    const underWay = this.wishes.get(id);
    if (underWay) underWay.qty = qty;
    else {
      this.wishes.set(id, { qty, kept });
      setTimeout(() => this.send(id), SEND_DELAY_MS);
    }
  }

  suppressMessages(id: number): void {
    const wish = this.wishes.get(id);
    if (wish) wish.isForgotten = true;
  }

  /** Waits for all changes. Answers false when one didn't become what the customer wished. */
  async whenSettled(): Promise<boolean> {
    while (this.isPending) if (!(await firstValueFrom(this.settled$)).isAsRequested) return false;
    return true;
  }

  private send(id: number): void {
    const { qty } = this.wishes.get(id)!;
    this.sendQty(id, qty).subscribe({
      next: (verdict) => this.answered(id, qty, verdict),
      error: ({ outcome }: HttpError) => this.failed(id, qty, outcome),
    });
  }

  private answered(id: number, sent: number, { actualQty: kept, showMessage: explain }: QuantityResult): void {
    const wish = this.wishes.get(id)!;
    wish.kept = kept ?? wish.kept;
    if (this.sendsNewer(id, sent)) return;
    if (!wish.isForgotten) explain?.();
    this.settle(id, wish.kept, wish.kept === sent);
  }

  /** The customer has heard of the failure. When the answer was lost, the number stays until the shop says what it has. */
  private failed(id: number, sent: number, outcome: HttpError['outcome']): void {
    if (this.sendsNewer(id, sent)) return;
    this.settle(id, outcome === 'unknown' ? sent : this.wishes.get(id)!.kept, false);
  }

  private sendsNewer(id: number, sent: number): boolean {
    if (this.wishes.get(id)!.qty === sent) return false;
    this.send(id);
    return true;
  }

  private settle(id: number, qty: number, isAsWished: boolean): void {
    this.wishes.delete(id);
    this.settled$.next({ id, qty, isAsRequested: isAsWished });
  }
}
