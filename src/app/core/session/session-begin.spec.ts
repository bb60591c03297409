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
const loginResult: LoginResult = { loginInfo: 'token', customer: tom, cartNum: 3, checkedCartIds: [8] };
const euro = { ...info.defaultCurrency, id: 2, code: 'EUR' };

const happened: string[] = [];
const respond = (name: string) => () => (happened.push(name), of({ state: 0 }));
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
          firstLoginAppToCoupon: respond('coupons'),
          vipPopUp: respond('vip'),
          mergeToCustomerRecently: respond('history'),
          modifyCurrencyLang: () => language,
        },
      },
      { provide: IndexRest, useValue: { appLoginDataRecording: respond('record') } },
    ],
  });
  storage = TestBed.inject(StorageService);
  for (const event of [AppEvent.Login_Coupon, AppEvent.Vip_Popup]) {
    info.zvEvent.register(event, () => happened.push(AppEvent[event]));
  }
  TestBed.inject(SessionWatcher).changed$.subscribe(() => happened.push('pages notified'));
});

/** Signs in. The storage has been read when it returns. */
async function begin(
  options: Pick<SessionBeginOptions, 'showsWelcome' | 'isCheckOut'>,
  result = loginResult,
): Promise<void> {
  void TestBed.inject(SessionBegin).begin(result, {
    ...options,
    onSignedIn: () => void happened.push(info.isLogin() ? 'signed in' : 'too early'),
    onFinished: async () => happened.push('done'),
  });
  await storage.getLang();
}

it.each([
  ['the modal', { showsWelcome: true }, 'vip Vip_Popup history record coupons Login_Coupon'],
  ['the binding page', {}, 'history record coupons'],
])('sends the right requests for the first sign-in on a phone, from %s', async (_, options, expected) => {
  await begin(options);
  expect(happened.join(' ')).toBe(expected);
});

it('requests welcome coupons only for the first sign-in on a phone', async () => {
  await begin({});
  await begin({});
  expect(happened.filter((name) => name === 'coupons')).toHaveLength(1);
});

it.each([
  ['keeps', tom.id, [[5], [], false, undefined]],
  ['removes', 7, [undefined, undefined, undefined, [8]]],
])(
  '%s the choices for the next order after an expired session of customer %i',
  async (_, expiredCustomerId, expectedChoices) => {
    Object.assign(info, { expiredCustomerId, checkedItemIds: [5], ckCouponCode: [], isUseCash: false });
    await begin({});
    const { checkedItemIds, ckCouponCode, isUseCash, visitorCheckedCartIds } = info;
    expect([checkedItemIds, ckCouponCode, isUseCash, visitorCheckedCartIds]).toEqual(expectedChoices);
  },
);

it.each([
  ['', {}, ['signed in', 'pages notified', 'done']],
  // the current page closes, so it needs no reload
  [' on the way to the checkout', { isCheckOut: true }, ['signed in', 'done', 'pages notified']],
])('sets the data of the customer and notifies the pages once%s', async (_, options, expectedOrder) => {
  Object.assign(info, { checkedItemIds: [5], linkLang: 'en' });
  await begin(options);
  expect(info).toMatchObject({ loginInfo: 'token', customer: tom, cartNum: 3, visitorCheckedCartIds: [8] });
  expect(info.checkedItemIds).toBeUndefined();
  expect(await Promise.all([storage.getLoginInfo(), storage.getEmail()])).toEqual(['token', tom.email]);

  TestBed.inject(SessionWatcher).notifyIfChanged();
  expect(happened).not.toContain('pages notified');
  language.next({ appCurrency: euro, site: 'de' });
  language.complete();
  await vi.waitFor(() => expect(happened.slice(-3)).toEqual(expectedOrder));
  expect([info.currencyId, await storage.getCurrencyId(), await storage.getLang()]).toEqual([2, 2, 'de']);
  expect(info.linkLang).toBeUndefined();
});

it.each([
  ['fails', () => language.error('offline')],
  ['hangs', () => vi.advanceTimersByTimeAsync(5000)],
  ['sends nothing', () => language.next(null)],
  ['sends invalid values', () => language.next({ site: '', appCurrency: {} as Currency })],
])('keeps language and currency of the phone when the server %s', async (_, respondToLocale) => {
  vi.useFakeTimers();
  await begin({});
  await respondToLocale();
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
  ['keeps', tom.id, ['glass']],
  ['removes', 7, undefined],
])('%s the search history when customer %i was signed in before', async (_, previousId, expectedHistory) => {
  storage.setCustomer({ ...tom, id: previousId });
  storage.setSearchHistory(['glass']);
  await begin({});
  await vi.waitFor(async () => expect(await storage.getSearchHistory()).toEqual(expectedHistory));
});

it.each([
  ['keeps', tom.id, ['BEADS5']],
  ['keeps', undefined, ['BEADS5']],
  ['removes', 7, undefined],
])('%s the coupons of the order when customer %s was signed in before', async (_, id, expectedCoupons) => {
  Object.assign(info, { customer: id && { ...tom, id }, ckCouponCode: ['BEADS5'] });
  await begin({});
  expect(info).toMatchObject({ customer: tom, ckCouponCode: expectedCoupons });
  expect(await storage.getLoginInfo()).toBe('token');
});

it('starts no session without a customer', async () => {
  await begin({ showsWelcome: true }, { loginInfo: 'token' });
  expect([happened, info.isLogin()]).toEqual([[], false]);
});
