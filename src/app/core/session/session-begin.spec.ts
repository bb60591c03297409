import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { Currency, Customer } from '../records/session';
import { LoginResult } from '../records/sign-in';
import { CurrencyAndLanguage } from '../records/start';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { SessionBegin, SessionBeginOptions } from './session-begin.service';
import { SessionWatcher } from './session-watcher.service';

const info = ClientInfo.instance;
const tom = { id: 1002, email: 'tom.becker@example.com' } as Customer;
const answer: LoginResult = { loginInfo: 'token', customer: tom, cartNum: 3, checkedCartIds: [8] };
const euro = { ...info.defaultCurrency, id: 2, code: 'EUR' };

const happened: string[] = [];
const asked = (name: string) => () => (happened.push(name), of({ state: 0 }));
let language: Subject<CurrencyAndLanguage | null>;
let storage: StorageService;

beforeEach(() => {
  happened.length = 0;
  language = new Subject();
  TestBed.configureTestingModule({
    providers: [
      {
        provide: CustomerRest,
        useValue: {
          firstLoginAppToCoupon: asked('coupons'),
          vipPopUp: asked('vip'),
          mergeToCustomerRecently: asked('history'),
          modifyCurrencyLang: () => language,
          updateCustomerCurrencyLang: asked('account'),
        },
      },
      { provide: IndexRest, useValue: { appLoginDataRecording: asked('record') } },
    ],
  });
  storage = TestBed.inject(StorageService);
  for (const event of [AppEvent.Login_Coupon, AppEvent.Vip_Popup]) {
    info.zvEvent.register(event, () => happened.push(AppEvent[event]));
  }
  TestBed.inject(SessionWatcher).changed$.subscribe(() => happened.push('news'));
});

/** Signs in; the phone's store has answered when it returns. */
async function begin(place: Pick<SessionBeginOptions, 'showsWelcome' | 'isCheckOut'>, result = answer): Promise<void> {
  void TestBed.inject(SessionBegin).begin(result, {
    ...place,
    onSignedIn: () => void happened.push(info.isLogin() ? 'signed in' : 'too early'),
    onFinished: async () => happened.push('done'),
  });
  await storage.getLang();
}

it.each([
  ['the modal', { showsWelcome: true }, 'vip Vip_Popup history record coupons Login_Coupon'],
  ['the binding page', {}, 'history record coupons'],
])('the first sign-in on a phone, from %s', async (_, place, expected) => {
  await begin(place);
  expect(happened.join(' ')).toBe(expected);
});

it('welcome coupons are for the first sign-in on a phone', async () => {
  await begin({});
  await begin({});
  expect(happened.filter((name) => name === 'coupons')).toHaveLength(1);
});

it.each([
  ['counts', tom.id, [[5], [], false, undefined]],
  ['is forgotten', 7, [undefined, undefined, undefined, [8]]],
])(
  'after an expired sign-in what was said of the next order %s, for customer %i',
  async (_, expiredCustomerId, kept) => {
    Object.assign(info, { expiredCustomerId, checkedItemIds: [5], ckCouponCode: [], isUseCash: false });
    await begin({});
    const { checkedItemIds, ckCouponCode, isUseCash, visitorCheckedCartIds } = info;
    expect([checkedItemIds, ckCouponCode, isUseCash, visitorCheckedCartIds]).toEqual(kept);
  },
);

it.each([
  ['', {}, ['signed in', 'news', 'done']],
  // the page goes out of sight
  [' on the way to paying', { isCheckOut: true }, ['signed in', 'done', 'news']],
])('takes over what the shop knows of the customer, and tells the pages once%s', async (_, place, order) => {
  info.checkedItemIds = [5];
  await begin(place);
  expect(info).toMatchObject({ loginInfo: 'token', customer: tom, cartNum: 3, visitorCheckedCartIds: [8] });
  expect(info.checkedItemIds).toBeUndefined();
  expect(await Promise.all([storage.getLoginInfo(), storage.getEmail()])).toEqual(['token', tom.email]);

  TestBed.inject(SessionWatcher).notifyIfChanged();
  expect(happened).not.toContain('news');
  language.next({ appCurrency: euro, site: 'de' });
  language.complete();
  await vi.waitFor(() => expect(happened.slice(-3)).toEqual(order));
  expect([info.currencyId, await storage.getCurrencyId(), await storage.getLang()]).toEqual([2, 2, 'de']);
});

it.each([
  ['fails', () => language.error('offline')],
  ['hangs', () => vi.advanceTimersByTimeAsync(5000)],
  ['says nothing', () => language.next(null)],
  ['says nonsense', () => language.next({ site: '', appCurrency: {} as Currency })],
])('goes on in the language and currency of the phone when the shop %s', async (_, answers) => {
  vi.useFakeTimers();
  await begin({});
  await answers();
  language.complete();
  await vi.waitFor(() => expect(happened).toContain('done'));
  expect([info.lang, info.currencyId, await storage.getLang(), await storage.getCurrencyId()]).toEqual([
    'en',
    1,
    undefined,
    undefined,
  ]);
});

it.each([
  ['his own', tom.id, 2],
  ["somebody else's", 7, 1],
])('a currency that the account has not heard of comes back: %s', async (_, customerId, currencyId) => {
  storage.setPendingLocale({ customerId, appCurrency: euro, site: 'de' });
  await begin({});
  language.next({ appCurrency: info.defaultCurrency, site: 'en' });
  language.complete();
  await vi.waitFor(() => expect(happened).toContain('done'));
  expect(info.currencyId).toBe(currencyId);
  expect(happened.includes('account')).toBe(customerId === tom.id);
});

it.each([
  ['the same customer finds', tom.id, ['glass']],
  ['somebody else does not find', 7, undefined],
])('after a session that the shop ended, %s what was looked for', async (_, before, found) => {
  storage.setCustomer({ ...tom, id: before });
  storage.setSearchHistory(['glass']);
  await begin({});
  await vi.waitFor(async () => expect(await storage.getSearchHistory()).toEqual(found));
});

it.each([
  ['the same customer keeps', tom.id, ['BEADS5']],
  ['a visitor keeps', undefined, ['BEADS5']],
  ['somebody else does not get', 7, undefined],
])('who signs in over a session, by a link: %s what was chosen for the order', async (_, id, kept) => {
  Object.assign(info, { customer: id && { ...tom, id }, ckCouponCode: ['BEADS5'] });
  await begin({});
  expect(info).toMatchObject({ customer: tom, ckCouponCode: kept });
  expect(await storage.getLoginInfo()).toBe('token');
});

it('does not begin without a customer', async () => {
  await begin({ showsWelcome: true }, { loginInfo: 'token' });
  expect([happened, info.isLogin()]).toEqual([[], false]);
});
