import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, lastValueFrom, merge, tap } from 'rxjs';
import { HomeCustomerData } from '../records/home';
import { IndexRest } from '../rest/index-rest';
import { ClientInfo } from './client-info';
import { SessionWatcher } from './session-watcher.service';

/**
 * What the shop offers to whoever is asking: products for the home tab, and the discount on which the prices of all pages
 * depend. So it is asked for whatever page is in sight, and the home tab shows the same answer.
 */
@Injectable({ providedIn: 'root' })
export class CustomerOffers {
  private readonly asker = inject(SessionWatcher);
  private readonly indexRest = inject(IndexRest);
  /** Who asked when nothing came. */
  private missing?: string;
  private last?: { key: string; answer: Promise<HomeCustomerData | null> };

  constructor() {
    const turns = inject(Router).events.pipe(
      // the home tab says that something is missing, and has a button for it
      filter((event) => event instanceof NavigationEnd && !!this.missing && !event.url.startsWith('/tabs/home')),
    );
    const changes = this.asker.changed$.pipe(filter(() => this.missing !== this.asker.key));
    merge(changes, turns).subscribe(() => void this.get().catch(() => undefined));
  }

  /** The answer that is there or on its way, or one of this moment. */
  get(anew = false): Promise<HomeCustomerData | null> {
    const { key } = this.asker;
    if (anew || this.last?.key !== key) {
      this.missing = undefined;
      this.last = { key, answer: this.ask(key) };
    }
    return this.last!.answer;
  }

  /** Whoever needs it next asks again, and so does the next page, as its prices hang on it. */
  private miss(key: string): void {
    this.last = undefined;
    this.missing = key;
  }

  private ask(key: string): Promise<HomeCustomerData | null> {
    const request = this.indexRest.newHomeDataHavCustomer().pipe(
      tap({
        next: (offer) => {
          if (!offer) this.miss(key);
          else if (this.asker.key === key) ClientInfo.instance.batchDiscount = offer.batchDiscount ?? 0;
        },
        error: () => this.miss(key),
      }),
    );
    return lastValueFrom(request);
  }
}
