import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { HttpCache } from '../storage/http-cache';
import { StorageService } from '../storage/storage.service';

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
  private readonly navCtrl = inject(NavController);

  /** Ends at the home tab, where the app goes on for a visitor. */
  async end(place: keyof typeof FORGETS): Promise<void> {
    this.forget(FORGETS[place]);
    await this.navCtrl.navigateRoot('tabs/home');
    this.info.zvEvent.call(AppEvent.Cart_Reload);
    this.info.zvEvent.call(AppEvent.Home_Reload);
    if (place === 'sideMenu') this.info.zvEvent.call(AppEvent.LogOut_Show);
  }

  private forget(keys: 'all' | readonly string[]): void {
    if (keys === 'all') this.httpCache.clearAll().catch((error) => console.warn('Cache clear failed', error));
    else for (const key of keys) this.storage.remove(key);
    Object.assign(this.info, {
      loginInfo: undefined,
      customer: undefined,
      // the next customer must not get these lines ticked, nor pay with these coupons
      checkedItemIds: undefined,
      visitorCheckedCartIds: undefined,
      ckCouponCode: undefined,
      isUseCash: undefined,
      cartNum: 0,
      unreadMsgNum: 0,
      batchDiscount: 0,
      hadBuyJbac: false,
    });
  }
}
