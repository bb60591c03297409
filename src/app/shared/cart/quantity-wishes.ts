import { firstValueFrom, Observable, Subject } from 'rxjs';
import { HttpError } from '../../core/http/http-error';

/** Who taps on plus goes on tapping, and wants to see the number before the phone does anything else. */
const PAUSE = 100;

interface Wish {
  /** What the customer wants now. */
  qty: number;
  /** What the shop has, as far as we know. */
  kept: number;
  /** The line is being deleted: nobody wants to hear of its quantity. */
  isForgotten?: boolean;
}

/** What the shop makes of a wish. */
export interface Verdict {
  /** The quantity that the line has now; absent when it stays as it was. */
  kept?: number;
  /** Tells the customer, unless there is a newer wish. */
  explain?: () => void;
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
export abstract class QuantityWishes {
  /** The cart on screen puts in the shop's number, and asks for what else has changed by it. */
  readonly settled$ = new Subject<SettledLine>();

  private readonly wishes = new Map<number, Wish>();

  protected abstract change(id: number, qty: number): Observable<Verdict>;

  get isBusy(): boolean {
    return this.wishes.size > 0;
  }

  /** What the customer sees: the wish, else what the shop has. */
  of({ id, qty }: { id: number; qty: number }): number {
    return this.wishes.get(id)?.qty ?? qty;
  }

  wish({ id, qty: kept }: { id: number; qty: number }, qty: number): void {
    const underWay = this.wishes.get(id);
    if (underWay) underWay.qty = qty;
    else {
      this.wishes.set(id, { qty, kept });
      setTimeout(() => this.send(id), PAUSE);
    }
  }

  forget(id: number): void {
    const wish = this.wishes.get(id);
    if (wish) wish.isForgotten = true;
  }

  /** Waits for all changes. Answers false when one didn't become what the customer wished. */
  async settled(): Promise<boolean> {
    while (this.isBusy) if (!(await firstValueFrom(this.settled$)).isAsWished) return false;
    return true;
  }

  private send(id: number): void {
    const { qty } = this.wishes.get(id)!;
    this.change(id, qty).subscribe({
      next: (verdict) => this.answered(id, qty, verdict),
      error: ({ outcome }: HttpError) => this.failed(id, qty, outcome),
    });
  }

  private answered(id: number, sent: number, { kept, explain }: Verdict): void {
    const wish = this.wishes.get(id)!;
    wish.kept = kept ?? wish.kept;
    if (this.sendsNewer(id, sent)) return;
    if (!wish.isForgotten) explain?.();
    this.settle(id, wish.kept, wish.kept === sent);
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
