import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, finalize, Observable } from 'rxjs';
import { HttpCache } from '../storage/http-cache';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { SessionWatcher } from './session-watcher.service';

/** What the end of a session takes from the phone, by the way that it came. */
const FORGETS = {
  /** Everything: the phone may go to somebody else. */
  sideMenu: 'all',
  /** The next one finds neither the customer's name in the sign-in form nor what they looked for. */
  settings: ['loginInfo', 'cookieCustomerId', 'email', 'searchHistory'],
  /**
   * Whoever has no account any more leaves no trace of it, but for `registerInfo`: by it the shop knows at the next
   * registration that this phone has had its welcome.
   */
  accountDeleted: ['loginInfo', 'customer_id', 'email', 'searchHistory'],
  /** The new address waits in the sign-in form. */
  emailChanged: ['loginInfo'],
  /** By the shop: the customer goes on as a visitor. */
  rejected: ['loginInfo'],
  /** By the shop, while the customer is at work: what she said of her next order counts once she has signed in again. */
  expired: ['loginInfo'],
} as const;

type Way = keyof typeof FORGETS;

/** The one place that ends a customer's session. Language and currency stay for the run, and so does the visitor id. */
@Injectable({ providedIn: 'root' })
export class SessionEnd {
  /** The customer has left, perhaps: when the shop doesn't know them any more, nobody is asked to sign in again. */
  isEndExpected = false;

  private readonly info = ClientInfo.instance;
  private readonly asker = inject(SessionWatcher);
  private readonly storage = inject(StorageService);
  private readonly httpCache = inject(HttpCache);
  private readonly navCtrl = inject(NavController);

  /** Ends at the home tab, where the app goes on for a visitor. */
  async end(way: Way): Promise<void> {
    this.clearSession(way);
    // the customer's page goes: it must not load once more
    await this.asker.notifyAfter(this.navCtrl.navigateRoot('tabs/home'));
    this.info.zvEvent.call(AppEvent.Home_Reload);
    if (way === 'sideMenu') this.info.zvEvent.call(AppEvent.LogOut_Show);
  }

  /** For a question whose answer may be that the customer is gone. */
  expectEndDuring<T>(question: Observable<T>): Observable<T> {
    return defer(() => {
      this.isEndExpected = true;
      return question;
    }).pipe(finalize(() => (this.isEndExpected = false)));
  }

  /** Ends the session where the customer is. */
  clearSession(way: Way): void {
    const keys: 'all' | readonly string[] = FORGETS[way];
    if (keys === 'all') {
      this.httpCache.clearAll().catch((error) => console.warn('Cache clear failed', error));
      // the welcome gift is for a phone on which nobody has ever signed in
      this.storage.setFirstLoginApp();
    } else for (const key of ['customer', ...keys]) this.storage.remove(key);
    Object.assign(this.info, {
      loginInfo: undefined,
      customer: undefined,
      expiredCustomerId: undefined,
      cartNum: 0,
      unreadMsgNum: 0,
      batchDiscount: 0,
      hadBuyJbac: false,
    });
    if (way === 'expired') return;
    // the next customer must not get these lines ticked, nor pay with these coupons
    Object.assign(this.info, {
      checkedItemIds: undefined,
      visitorCheckedCartIds: undefined,
      ckCouponCode: undefined,
      isUseCash: undefined,
      giftChoice: undefined,
    });
  }
}
