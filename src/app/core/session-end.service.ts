import { inject, Injectable } from '@angular/core';
import { ClientInfo } from './client-info';
import { HttpCache } from './storage/http-cache';
import { StorageService } from './storage/storage.service';

/** What a sign-out takes from the phone, by the place where it happens. */
const FORGETS = {
  /** Everything: the phone may go to somebody else. */
  sideMenu: 'all',
  settings: ['loginInfo', 'cookieCustomerId'],
  accountDeleted: ['loginInfo'],
  emailChanged: ['loginInfo'],
} as const;

/** The one place that ends a customer's session. Language and currency stay for the run, and so does the visitor id. */
@Injectable({ providedIn: 'root' })
export class SessionEnd {
  private readonly info = ClientInfo.instance;
  private readonly storage = inject(StorageService);
  private readonly httpCache = inject(HttpCache);

  end(place: keyof typeof FORGETS): void {
    const keys = FORGETS[place];
    if (keys === 'all') this.httpCache.clearAll().catch((error) => console.warn('Cache clear failed', error));
    else for (const key of keys) this.storage.remove(key);
    Object.assign(this.info, {
      loginInfo: undefined,
      customer: undefined,
      // the next customer must not get these lines ticked
      checkedItemIds: undefined,
      visitorCheckedCartIds: undefined,
      cartNum: 0,
      unreadMsgNum: 0,
      batchDiscount: 0,
      hadBuyJbac: false,
    });
  }
}
