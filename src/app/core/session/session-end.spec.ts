import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { keyValueStore } from '../../platform/key-value-store';
import { Customer } from '../records/session';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { SessionEnd } from './session-end.service';
import { SessionWatcher } from './session-watcher.service';

const KEYS = ['cookieCustomerId', 'customer_id', 'email', 'lang', 'searchHistory'];

it.each([
  ['sideMenu', [], ['home', 'changed', 'LogOut_Show']],
  ['settings', ['customer_id', 'lang'], ['home', 'changed']],
  ['accountDeleted', ['cookieCustomerId', 'lang'], ['home', 'changed']],
  ['emailChanged', KEYS, ['home', 'changed']],
] as const)(
  'removes the right data and notifies the pages after the end by %s',
  async (reason, expectedKeys, expectedEvents) => {
    const happened: string[] = [];
    const navigateRoot = async () => happened.push('home');
    TestBed.configureTestingModule({ providers: [{ provide: NavController, useValue: { navigateRoot } }] });
    const info = ClientInfo.instance;
    const kept = { cookieCustomerId: 9_000_001, lang: 'de' };
    Object.assign(info, kept, {
      customer: { id: 7 },
      loginInfo: 'token',
      checkedItemIds: [1, 2],
      ckCouponCode: ['BEADS5'],
      isUseCash: true,
      orderRemark: 'Please ring.',
      cartNum: 3,
      unreadMsgNum: 1,
    });
    const storage = TestBed.inject(StorageService);
    storage.setLoginInfo('token');
    storage.setCustomer({ id: 7 } as Customer);
    storage.setFirstLoginApp();
    for (const key of KEYS) storage.set(key, 'kept');
    info.zvEvent.register(AppEvent.LogOut_Show, () => happened.push('LogOut_Show'));
    const sessionWatcher = TestBed.inject(SessionWatcher);
    sessionWatcher.changed$.subscribe(() => happened.push('changed'));

    await TestBed.inject(SessionEnd).end(reason);

    expect(info).toMatchObject({ ...kept, cartNum: 0, unreadMsgNum: 0, orderRemark: '' });
    const { customer, loginInfo, checkedItemIds, ckCouponCode, isUseCash } = info;
    expect([customer, loginInfo, checkedItemIds, ckCouponCode, isUseCash]).toEqual(Array(5).fill(undefined));
    expect(await storage.getLoginInfo()).toBeUndefined();
    const remainingKeys = await Promise.all(KEYS.map(async (key) => ((await keyValueStore.get(key)) ? [key] : [])));
    expect(remainingKeys.flat()).toEqual(expectedKeys);
    expect(happened).toEqual(expectedEvents);
    // unless it is true, the next sign-in asks for the welcome coupons
    const hadSignIn = reason !== 'sideMenu';
    expect(await Promise.all([storage.getCustomer(), storage.isFirstLoginApp()])).toEqual([undefined, hadSignIn]);
  },
);

it("does not leave a customer's id to the next visitor", async () => {
  const info = ClientInfo.instance;
  const storage = TestBed.inject(StorageService);
  Object.assign(info, { customer: { id: 7 }, cookieCustomerId: 7 });
  storage.setCookieCustomerId(7);
  TestBed.inject(SessionEnd).clearSession('rejected');
  expect([info.cookieCustomerId, await storage.getCookieCustomerId()]).toEqual([undefined, undefined]);
});
