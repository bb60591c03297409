import { firstValueFrom, Observable, Subject } from 'rxjs';
import { HttpError } from '../../core/http/http-error';

/** Delay before a new quantity is sent, since further taps often follow. */
const SEND_DELAY_MS = 100;

interface PendingQuantity {
  qty: number;
  serverQty: number;
  isBeingDeleted?: boolean;
}

export interface QuantityResult {
  /** The new quantity on the server. Missing if the server has kept the old one. */
  actualQty?: number;
  /** Shows why the quantity differs. Not called if a newer quantity is sent next. */
  showMessage?: () => void;
}

/** A cart line without pending quantity changes. */
export interface SettledLine {
  id: number;
  /** The quantity on the server. */
  qty: number;
  /** Whether the server has surely accepted the customer's quantity. */
  isAsRequested: boolean;
}

/**
 * Sends quantity changes of cart lines, one at a time for each line. Of several changes during a request, only the last one
 * is sent next. If the server chooses another quantity, that one replaces the customer's.
 */
export abstract class QuantityUpdates {
  /** Emits a line when none of its changes is pending any more. */
  readonly settled$ = new Subject<SettledLine>();

  private readonly pendingQuantities = new Map<number, PendingQuantity>();

  /** Sends the quantity, and emits the result. */
  protected abstract sendQty(id: number, qty: number): Observable<QuantityResult>;

  get isPending(): boolean {
    return this.pendingQuantities.size > 0;
  }

  /** Returns the quantity that the customer has chosen last, even if the server doesn't have it yet. */
  displayedQty({ id, qty }: { id: number; qty: number }): number {
    return this.pendingQuantities.get(id)?.qty ?? qty;
  }

  /**
   * Makes `displayedQty()` return the new quantity (`qty`) of a cart line at once. A short time after the first change, sends
   * the latest quantity.
   */
  requestQty({ id, qty: serverQty }: { id: number; qty: number }, qty: number): void {
    const pending = this.pendingQuantities.get(id);
    if (pending) pending.qty = qty;
    else {
      this.pendingQuantities.set(id, { qty, serverQty });
      setTimeout(() => this.send(id), SEND_DELAY_MS);
    }
  }

  /** Suppresses messages about pending changes of a line that is being deleted. */
  suppressMessages(lineId: number): void {
    const pending = this.pendingQuantities.get(lineId);
    if (pending) pending.isBeingDeleted = true;
  }

  /** Waits for all pending changes. Returns false as soon as a line may have another quantity than requested. */
  async whenSettled(): Promise<boolean> {
    while (this.isPending) if (!(await firstValueFrom(this.settled$)).isAsRequested) return false;
    return true;
  }

  /** Sends the latest quantity. Afterwards sends a newer quantity, if any, or ends the update. */
  private send(lineId: number): void {
    const { qty } = this.pendingQuantities.get(lineId)!;
    this.sendQty(lineId, qty).subscribe({
      next: (result) => this.onResult(lineId, qty, result),
      error: ({ outcome }: HttpError) => this.onError(lineId, qty, outcome),
    });
  }

  /** Sends a newer quantity, if any. Otherwise ends the update with the server's quantity, and shows its message. */
  private onResult(lineId: number, sentQty: number, { actualQty: serverQty, showMessage }: QuantityResult): void {
    const pending = this.pendingQuantities.get(lineId)!;
    pending.serverQty = serverQty ?? pending.serverQty;
    if (this.sendIfChanged(lineId, sentQty)) return;
    if (!pending.isBeingDeleted) showMessage?.();
    this.finish(lineId, pending.serverQty, pending.serverQty === sentQty);
  }

  /**
   * Sends a newer quantity, if any. Otherwise ends the update with the old quantity, or with the sent one if the response was
   * lost. Each failed request already causes an error toast.
   */
  private onError(lineId: number, sentQty: number, outcome: HttpError['outcome']): void {
    if (this.sendIfChanged(lineId, sentQty)) return;
    this.finish(lineId, outcome === 'unknown' ? sentQty : this.pendingQuantities.get(lineId)!.serverQty, false);
  }

  /** If the customer has changed the quantity during the request, sends the new one and returns true. */
  private sendIfChanged(lineId: number, sentQty: number): boolean {
    if (this.pendingQuantities.get(lineId)!.qty === sentQty) return false;
    this.send(lineId);
    return true;
  }

  /** Ends the updates of a line. `qty` is the quantity on the server, as far as it is known. */
  private finish(lineId: number, qty: number, isAsRequested: boolean): void {
    this.pendingQuantities.delete(lineId);
    this.settled$.next({ id: lineId, qty, isAsRequested });
  }
}
