import { Injectable } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { ClientInfo } from './client-info';

/**
 * Notices when somebody else is asking: another customer, language or currency, by whatever way it came about. Prices,
 * hearts and texts of the shop are then those of the one before.
 */
@Injectable({ providedIn: 'root' })
export class Asker {
  /** Emits once for all that changed together. */
  readonly changed$ = new Subject<void>();

  private readonly info = ClientInfo.instance;
  private known = this.key;
  private settling = 0;

  /** Two screens that were loaded under the same key show the same prices. */
  get key(): string {
    const { customerId, loginInfo, lang, currencyId, appfilter } = this.info;
    return [customerId, loginInfo, lang, currencyId, appfilter].join();
  }

  /** More will change in a moment: what is loaded now would have to be loaded again. */
  get isSettling(): boolean {
    return this.settling > 0;
  }

  /** Holds the news back while a customer, a language and a currency come one after the other. */
  async settle<T>(change: Promise<T>): Promise<T> {
    this.settling++;
    try {
      return await change;
    } finally {
      this.settling--;
      this.look();
    }
  }

  /** Waits until every screen has heard who is asking now. */
  async told(): Promise<void> {
    if (this.key !== this.known) await firstValueFrom(this.changed$, { defaultValue: undefined });
  }

  /** The root component looks at each refresh of the screen, so that nobody who writes to the session has to tell. */
  look(): void {
    if (this.isSettling || this.key === this.known) return;
    this.known = this.key;
    // not in the middle of a refresh
    queueMicrotask(() => this.changed$.next());
  }
}
