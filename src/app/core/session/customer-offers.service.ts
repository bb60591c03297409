import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, lastValueFrom, merge, tap } from 'rxjs';
import { HomeCustomerData } from '../records/home';
import { IndexRest } from '../rest/index-rest';
import { ClientInfo } from './client-info';
import { SessionWatcher } from './session-watcher.service';

/**
 * Loads the offers for the customer after each session change: products for the home tab, and the discount on which all
 * prices depend. After an error, loads them again when another page opens.
 */
@Injectable({ providedIn: 'root' })
export class CustomerOffers {
  private readonly sessionWatcher = inject(SessionWatcher);
  private readonly indexRest = inject(IndexRest);
  /** Session for which the last request has failed. */
  private failedKey?: string;
  private last?: { key: string; response: Promise<HomeCustomerData | null> };

  constructor() {
    const navigations = inject(Router).events.pipe(
      // the home tab shows the error itself, with a button to reload
      filter((event) => event instanceof NavigationEnd && !!this.failedKey && !event.url.startsWith('/tabs/home')),
    );
    const changes = this.sessionWatcher.changed$.pipe(filter(() => this.failedKey !== this.sessionWatcher.key));
    merge(changes, navigations).subscribe(() => void this.get().catch(() => undefined));
  }

  /**
   * Returns the offers for this session, or null after an empty response. If necessary, loads them and updates the customer's
   * discount. Rejects after an error.
   */
  get(): Promise<HomeCustomerData | null> {
    const { key } = this.sessionWatcher;
    if (this.last?.key !== key) {
      this.failedKey = undefined;
      this.last = { key, response: this.load(key) };
    }
    return this.last!.response;
  }

  /** Makes the next `get()` load the offers again. */
  markOutdated(): void {
    this.last = undefined;
  }

  private onError(sessionKey: string): void {
    this.last = undefined;
    this.failedKey = sessionKey;
  }

  /**
   * Loads the offers, and sets the customer's discount in `ClientInfo` unless the session has changed meanwhile. Returns
   * null for an empty response, and rejects after an error. In both cases, the next `get()` tries again.
   */
  private load(sessionKey: string): Promise<HomeCustomerData | null> {
    const request = this.indexRest.newHomeDataHavCustomer().pipe(
      tap({
        next: (offers) => {
          if (!offers) this.onError(sessionKey);
          else if (this.sessionWatcher.key === sessionKey)
            ClientInfo.instance.batchDiscount = offers.batchDiscount ?? 0;
        },
        error: () => this.onError(sessionKey),
      }),
    );
    return lastValueFrom(request);
  }
}
