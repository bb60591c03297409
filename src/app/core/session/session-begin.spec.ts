import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { HttpService } from '../http/http-service';
import { Currency, Customer } from '../records/session';
import { LoginResult } from '../records/sign-in';
import { CurrencyAndLanguage } from '../records/start';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { SessionBegin, SessionStart } from './session-begin.service';
import { StorageService } from '../storage/storage.service';

const info = ClientInfo.instance;
const tom = { id: 1002, email: 'tom.becker@example.com' } as Customer;
const answer: LoginResult = { loginInfo: 'token', customer: tom, cartNum: 3, checkedCartIds: [8] };
const german = { appCurrency: { id: 2, code: 'EUR' } as Currency, site: 'de' };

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
        },
      },
      { provide: IndexRest, useValue: { appLoginDataRecording: asked('record') } },
      { provide: HttpService, useValue: { loadLanguageDictionary: () => happened.push(`texts in ${info.lang}`) } },
    ],
  });
  storage = TestBed.inject(StorageService);
  for (const event of [AppEvent.Cart_Reload, AppEvent.Login_Coupon, AppEvent.Vip_Popup]) {
    info.zvEvent.register(event, () => happened.push(AppEvent[event]));
  }
});

/** Signs in; the phone's store has answered when it returns. */
async function begin(place: Pick<SessionStart, 'greets' | 'isCheckOut'>, result = answer): Promise<void> {
  void TestBed.inject(SessionBegin).begin(result, {
    ...place,
    signedIn: () => void happened.push(info.isLogin() ? 'signed in' : 'too early'),
    done: async () => happened.push('done'),
  });
  await storage.getLang();
}

it.each([
  ['the modal', { greets: true }, 'vip Vip_Popup signed in history Cart_Reload record coupons Login_Coupon'],
  ['checkout', { greets: true, isCheckOut: true }, 'vip Vip_Popup signed in history record coupons Login_Coupon'],
  ['the binding page', {}, 'signed in history Cart_Reload record coupons'],
])('the first sign-in on a phone, from %s', async (_, place, expected) => {
  await begin(place);
  expect(happened.join(' ')).toBe(expected);
});

it('welcome coupons are for the first sign-in on a phone', async () => {
  await begin({});
  await begin({});
  expect(happened.filter((name) => name === 'coupons')).toHaveLength(1);
});

it('takes over what the shop knows of the customer, and ends with the currency and language', async () => {
  info.checkedItemIds = [5];
  await begin({});
  expect(info).toMatchObject({ loginInfo: 'token', customer: tom, cartNum: 3, visitorCheckedCartIds: [8] });
  expect(info.checkedItemIds).toBeUndefined();
  expect(await Promise.all([storage.getLoginInfo(), storage.getEmail()])).toEqual(['token', tom.email]);

  expect(happened).not.toContain('done');
  language.next(german);
  language.complete();
  await vi.waitFor(() => expect(happened.slice(-2)).toEqual(['texts in de', 'done']));
  expect([info.currencyId, await storage.getCurrencyId(), await storage.getLang()]).toEqual([2, 2, 'de']);
});

it('ends all the same when currency and language stay unknown, but not without a customer', async () => {
  await begin({});
  language.error('offline');
  await vi.waitFor(() => expect(happened).toContain('done'));
  expect(info.lang).toBe('en');

  happened.length = 0;
  await begin({ greets: true }, { loginInfo: 'token' });
  expect([happened, info.isLogin()]).toEqual([[], false]);
});
