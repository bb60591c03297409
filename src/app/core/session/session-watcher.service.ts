import { Injectable } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { ClientInfo } from './client-info';

/** Detects each change of customer, language or currency. Loaded prices, texts and wish-list hearts are outdated then. */
@Injectable({ providedIn: 'root' })
export class SessionWatcher {
  /** Emits once for all values that change together. */
  readonly changed$ = new Subject<void>();

  private readonly info = ClientInfo.instance;
  private notifiedKey = this.key;
  private pendingChanges = 0;

  /** All values on which responses depend. Data that was loaded with another key is outdated. */
  get key(): string {
    const { customerId, loginInfo, lang, currencyId, appfilter } = this.info;
    return [customerId, loginInfo, lang, currencyId, appfilter].join();
  }

  get isChanging(): boolean {
    return this.pendingChanges > 0;
  }

  /**
   * Delays `changed$` until the promise has settled, so that all changes in between are reported together. Returns the result
   * of the promise.
   */
  async notifyAfter<T>(change: Promise<T>): Promise<T> {
    this.pendingChanges++;
    try {
      return await change;
    } finally {
      this.pendingChanges--;
      this.notifyIfChanged();
    }
  }

  /** Resolves when all screens have been notified of the current session. */
  async whenNotified(): Promise<void> {
    if (this.key !== this.notifiedKey) await firstValueFrom(this.changed$, { defaultValue: undefined });
  }

  /**
   * Emits `changed$` if the session has changed and no further change is pending. Called in each change detection, so that
   * code that changes the session doesn't have to report it.
   */
  notifyIfChanged(): void {
    if (this.isChanging || this.key === this.notifiedKey) return;
    this.notifiedKey = this.key;
    // not during change detection
    queueMicrotask(() => this.changed$.next());
  }
}
