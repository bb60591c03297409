import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { AppWeb } from '@capacitor/app/dist/esm/web';
import { NavController } from '@ionic/angular/nav-controller';
import { NEVER, of, Subject, throwError } from 'rxjs';
import { AppStart } from './app-start.service';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { HttpService } from '../http/http-service';
import { PushService } from '../push/push.service';
import { Currency, Customer } from '../records/session';
import { CustomerInitInfo } from '../records/start';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';

const info = ClientInfo.instance;
const tom = { id: 1002, firstName: 'Tom', lastName: 'Becker', email: 'tom.becker@example.com' } as Customer;
const euro = { id: 2, code: 'EUR' } as Currency;
const yen = { id: 5, code: 'JPY' } as Currency;
const known: CustomerInitInfo = {
  appCurrency: euro,
  cookieCustomerId: 9000001,
  customerResponse: { customer: tom, cartNum: 3, hadBuyJbac: false },
};
const refused = () => throwError(() => ({ status: '500' }));

const indexRest = { getSiteByIp: vi.fn(), checkUpdate: vi.fn(), recordForcedUpdateInfo: vi.fn() };
const customerRest = { customerInitInfo: vi.fn(), vipPopUp: vi.fn() };
const http = { get: vi.fn() };
const push = { init: vi.fn() };
let start: AppStart;
let storage: StorageService;

beforeEach(() => {
  for (const mock of [indexRest, customerRest, http, push].flatMap((part) => Object.values(part))) mock.mockReset();
  indexRest.getSiteByIp.mockReturnValue(of({ site: 'de', appCurrency: euro }));
  indexRest.checkUpdate.mockReturnValue(of('0'));
  indexRest.recordForcedUpdateInfo.mockReturnValue(of(null));
  customerRest.customerInitInfo.mockReturnValue(of(known));
  customerRest.vipPopUp.mockReturnValue(of({ state: 1 }));
  http.get.mockReturnValue(of({ Language: 'x', More: 'Mehr' }));
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
  vi.spyOn(AppWeb.prototype, 'getInfo').mockResolvedValue({ version: '3.2.1' } as never);
  TestBed.configureTestingModule({
    providers: [
      { provide: IndexRest, useValue: indexRest },
      { provide: CustomerRest, useValue: customerRest },
      { provide: HttpService, useValue: http },
      { provide: PushService, useValue: push },
      { provide: NavController, useValue: {} },
    ],
  });
  start = TestBed.inject(AppStart);
  storage = TestBed.inject(StorageService);
});

it.each([
  // link, stored, site → spoken, kept on the phone
  [undefined, undefined, of({ site: 'de', appCurrency: euro }), 'de', 'de', 2],
  ['jp', undefined, of({ site: 'de', appCurrency: euro }), 'jp', 'de', 2],
  ['jp', 'fr', refused(), 'jp', 'fr', undefined],
  [undefined, undefined, refused(), 'en', undefined, undefined],
  [undefined, undefined, of(null), 'en', undefined, undefined],
])('link %s, stored %s', async (linkLang, stored, site, spoken, kept, currencyId) => {
  info.linkLang = linkLang;
  if (stored) storage.setLang(stored);
  indexRest.getSiteByIp.mockReturnValue(site);
  await start.begin().known;
  expect([info.lang, await storage.getLang(), await storage.getCurrencyId()]).toEqual([spoken, kept, currencyId]);
  expect(http.get.mock.lastCall![0].path).toBe(`assets/i18n/${spoken}.json`);
  expect(customerRest.customerInitInfo.mock.lastCall![0]).toBe(currencyId);
});

it('goes on with what it has when the shop fails or lets it wait, and asks for the customer again later', async () => {
  storage.setLoginInfo('token');
  for (const mock of [indexRest.getSiteByIp, indexRest.checkUpdate, http.get]) mock.mockReturnValue(refused());
  customerRest.customerInitInfo.mockReturnValueOnce(refused()).mockReturnValueOnce(of(null));
  await start.begin().known;
  expect([info.loginInfo, info.isLogin(), info.currency.code]).toEqual(['token', false, 'USD']);
  expect(await start.renew()).toBe(true);
  expect(info.isLogin()).toBe(false);
  await start.settle();
  expect([info.customer, info.cartNum, info.currency]).toEqual([tom, 3, euro]);
  await start.renew();
  expect(customerRest.customerInitInfo).toHaveBeenCalledTimes(3);

  vi.useFakeTimers();
  for (const mock of [indexRest.getSiteByIp, indexRest.checkUpdate, http.get]) mock.mockReturnValue(NEVER);
  const ended = vi.fn();
  void start.begin().known.then(ended);
  await vi.advanceTimersByTimeAsync(15_000);
  expect(ended).toHaveBeenCalled();
});

it('an answer does not undo what the customer has done since the question', async () => {
  storage.setLoginInfo('token');
  const answer = new Subject<CustomerInitInfo>();
  customerRest.customerInitInfo.mockReturnValue(answer);
  const { known: ended } = start.begin();
  await vi.waitFor(() => expect(answer.observed).toBe(true));
  Object.assign(info, { loginInfo: 'of somebody else', currency: yen, cookieCustomerId: 9000007 });
  answer.next(known);
  answer.complete();
  await ended;
  expect([info.customer, info.currency, info.cookieCustomerId]).toEqual([undefined, yen, 9000007]);
});

it.each([
  ['0', true, undefined],
  [null, true, undefined],
  ['1', true, { forcedUpdate: false }],
  ['2#https://www.zorvani.test/app', false, { forcedUpdate: true, updateUrl: 'https://www.zorvani.test/app' }],
])('update answer %s: pages load anew %s', async (answer, goesOn, prompt) => {
  indexRest.checkUpdate.mockReturnValue(of(answer));
  const prompted = vi.fn();
  info.zvEvent.register(AppEvent.Version_Upgrade, prompted);
  expect(await start.renew()).toBe(goesOn);
  expect(prompted.mock.calls).toEqual(prompt ? [[prompt]] : []);
});
