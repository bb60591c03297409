import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, finalize, Observable } from 'rxjs';
import { HttpCache } from '../storage/http-cache';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { SessionWatcher } from './session-watcher.service';

/** For each reason to end a session: the keys that are removed from storage, besides `customer`. */
const REMOVED_KEYS = {
  /** Sign-out in the side menu. Another person may use the phone next. */
  sideMenu: 'all',
  /** Sign-out on the settings page. */
  settings: ['loginInfo', 'cookieCustomerId', 'email', 'searchHistory'],
  /** The account was deleted. `registerInfo` stays: it tells the server that this phone has had its welcome gift. */
  accountDeleted: ['loginInfo', 'customer_id', 'email', 'searchHistory'],
  /** The customer must sign in again. The sign-in form shows the new e-mail. */
  emailChanged: ['loginInfo'],
  /** The login is invalid and the customer continues as a visitor, or another customer signs in. */
  rejected: ['loginInfo'],
  /** The server has ended the session during a visit. Choices for the next order are kept until the next sign-in. */
  expired: ['loginInfo'],
} as const;

type EndReason = keyof typeof REMOVED_KEYS;

/** Ends the customer's session. Language, currency and visitor id stay in memory until the app is closed. */
@Injectable({ providedIn: 'root' })
export class SessionEnd {
  /** True during a request of `expectEndDuring()`. */
  isEndExpected = false;

  private readonly info = ClientInfo.instance;
  private readonly sessionWatcher = inject(SessionWatcher);
  private readonly storage = inject(StorageService);
  private readonly httpCache = inject(HttpCache);
  private readonly navCtrl = inject(NavController);

  /** Ends the session, then opens and reloads the home tab. After a sign-out in the side menu, also shows the sign-in bar. */
  async end(reason: EndReason): Promise<void> {
    this.clearSession(reason);
    // a changed session reloads the open pages: wait until the customer's page has closed
    await this.sessionWatcher.notifyAfter(this.navCtrl.navigateRoot('tabs/home'));
    this.info.zvEvent.call(AppEvent.Home_Reload);
    if (reason === 'sideMenu') this.info.zvEvent.call(AppEvent.LogOut_Show);
  }

  /**
   * Wraps a request that checks whether the account still exists. If the server rejects the login meanwhile, the sign-in
   * doesn't open.
   */
  expectEndDuring<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.isEndExpected = true;
      return request;
    }).pipe(finalize(() => (this.isEndExpected = false)));
  }

  /** Removes the customer's data from memory and storage. What is kept depends on the reason. */
  clearSession(reason: EndReason): void {
    // a server may keep the visitor's id for the customer who registers: then the next visitor needs a new one
    if (this.info.isLogin() && this.info.cookieCustomerId === this.info.customerId) {
      this.info.cookieCustomerId = undefined;
      this.storage.remove('cookieCustomerId');
    }
    const keys: 'all' | readonly string[] = REMOVED_KEYS[reason];
    if (keys === 'all') {
      this.httpCache.clearAll().catch((error) => console.warn('Cache clear failed', error));
      // the welcome gift is not shown again, but the next sign-in asks for it: only the server knows who has had it
      this.storage.set('firstLoginApp', false);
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
    if (reason === 'expired') return;
    // the next customer must not get this selection and comment, nor pay with these coupons
    Object.assign(this.info, {
      checkedItemIds: undefined,
      visitorCheckedCartIds: undefined,
      ckCouponCode: undefined,
      isUseCash: undefined,
      giftChoice: undefined,
      orderRemark: '',
    });
  }
}
