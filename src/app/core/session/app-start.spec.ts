import { TestBed } from '@angular/core/testing';
import { AppWeb } from '@capacitor/app/dist/esm/web';
import { Capacitor } from '@capacitor/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NEVER, of, Subject, throwError } from 'rxjs';
import { HttpService } from '../http/http-service';
import { ModalController } from '../overlay-controllers';
import { PushService } from '../push/push.service';
import { Currency, Customer } from '../records/session';
import { CustomerInitInfo, SiteByIpResult } from '../records/start';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { AppStart } from './app-start.service';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { Identity } from './identity.service';
import { SessionWatcher } from './session-watcher.service';

const info = ClientInfo.instance;
const tom = { id: 1002, firstName: 'Tom', lastName: 'Becker', email: 'tom.becker@example.com' } as Customer;
const euro: Currency = { ...info.defaultCurrency, id: 2, code: 'EUR', sign: '€' };
const yen: Currency = { ...info.defaultCurrency, id: 5, code: 'JPY', sign: '¥' };
const initInfo: CustomerInitInfo = {
  appCurrency: euro,
  cookieCustomerId: 9000001,
  customerResponse: { customer: tom, cartNum: 3, hadBuyJbac: false },
};
const failed = () => throwError(() => ({ status: '500' }));

const indexRest = {
  getSiteByIp: vi.fn(),
  checkUpdate: vi.fn(),
  recordForcedUpdateInfo: vi.fn(),
  getNotification: vi.fn(),
};
const customerRest = { customerInitInfo: vi.fn(), vipPopUp: vi.fn() };
const http = { get: vi.fn(), post: vi.fn(), loadLanguageDictionary: vi.fn() };
const push = { init: vi.fn() };
let start: AppStart;
let storage: StorageService;

beforeEach(() => {
  for (const mock of [indexRest, customerRest, http, push].flatMap((part) => Object.values(part))) mock.mockReset();
  indexRest.getSiteByIp.mockReturnValue(of({ site: 'de', appCurrency: euro }));
  indexRest.checkUpdate.mockReturnValue(of('0'));
  indexRest.recordForcedUpdateInfo.mockReturnValue(of(null));
  indexRest.getNotification.mockReturnValue(of([{ title: 'Neu' }]));
  customerRest.customerInitInfo.mockReturnValue(of(initInfo));
  customerRest.vipPopUp.mockReturnValue(of({ state: 1 }));
  http.get.mockReturnValue(of({ Language: 'x', More: 'Mehr' }));
  http.post.mockReturnValue(of({ checkedProductQtyMap: { All: 4 } }));
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
  vi.spyOn(AppWeb.prototype, 'getInfo').mockResolvedValue({ version: '3.2.1' } as never);
  TestBed.configureTestingModule({
    providers: [
      { provide: IndexRest, useValue: indexRest },
      { provide: CustomerRest, useValue: customerRest },
      { provide: HttpService, useValue: http },
      { provide: PushService, useValue: push },
      { provide: ModalController, useValue: {} },
      { provide: NavController, useValue: {} },
      { provide: ModalController, useValue: {} },
    ],
  });
  start = TestBed.inject(AppStart);
  storage = TestBed.inject(StorageService);
});

it.each([
  // link language, stored language, guess of the server; then: language, stored language, stored currency
  [undefined, undefined, of({ site: 'de', appCurrency: euro }), 'de', 'de', 2],
  ['jp', undefined, of({ site: 'de', appCurrency: euro }), 'jp', 'de', 2],
  ['jp', 'fr', failed(), 'jp', 'fr', undefined],
  [undefined, undefined, failed(), 'en', undefined, undefined],
  [undefined, undefined, of(null), 'en', undefined, undefined],
  [undefined, '', of({ site: '', appCurrency: null }), 'en', '', undefined],
])(
  'starts in the right language with link language %s and stored language %s',
  async (linkLang, stored, site, expectedLang, expectedStoredLang, currencyId) => {
    customerRest.customerInitInfo.mockReturnValue(failed());
    info.linkLang = linkLang;
    if (stored != null) storage.setLang(stored);
    indexRest.getSiteByIp.mockReturnValue(site);
    await start.begin().customerReady;
    expect([info.lang, await storage.getLang(), await storage.getCurrencyId()]).toEqual([
      expectedLang,
      expectedStoredLang,
      currencyId,
    ]);
    expect(info.currencyId).toBe(currencyId ?? 1);
    expect(http.get.mock.lastCall![0].path).toBe(`assets/i18n/${expectedLang}.json`);
    await vi.waitFor(() => expect(customerRest.customerInitInfo.mock.lastCall?.[0]).toBe(currencyId));
  },
);

it('knows the version of the app before the first request', async () => {
  const versions: string[] = [];
  indexRest.getSiteByIp.mockImplementation(() => (versions.push(info.appVersion), of(null)));
  await start.begin().customerReady;
  expect(versions).toEqual(['3.2.1']);
});

it('sets the language of the document, even if a repeated start returns to an earlier language', async () => {
  for (const lang of ['de', 'fr', 'de']) {
    storage.setLang(lang);
    await start.begin().customerReady;
    expect(document.documentElement.lang).toBe(lang);
  }
});

it('uses the currency that the server guesses, even if it sends only the id', async () => {
  indexRest.getSiteByIp.mockReturnValue(of({ site: 'de', appCurrency: { id: 2 } }));
  await start.begin().customerReady;
  expect([customerRest.customerInitInfo.mock.lastCall?.[0], info.currency]).toEqual([2, euro]);
});

it.each([
  [undefined, 'de'],
  ['fr', 'fr'],
])('uses a late guess of the language unless the customer has chosen one (%s)', async (chosen, expectedLang) => {
  vi.useFakeTimers();
  const guess = new Subject<SiteByIpResult>();
  indexRest.getSiteByIp.mockReturnValue(guess);
  void start.begin();
  await vi.advanceTimersByTimeAsync(6000);
  expect(info.lang).toBe('en');
  if (chosen) info.lang = chosen;
  guess.next({ site: 'de', appCurrency: euro });
  guess.complete();
  expect([info.lang, await storage.getLang()]).toEqual([expectedLang, chosen ? undefined : 'de']);
});

it('waits for the customer only if a login is stored', async () => {
  const response = new Subject<CustomerInitInfo>();
  customerRest.customerInitInfo.mockReturnValue(response);
  http.get.mockReturnValue(NEVER);
  storage.setLang('de');
  storage.setCurrency(euro);
  await start.begin().customerReady;
  expect([info.lang, info.currency]).toEqual(['de', euro]);

  storage.setLoginInfo('token');
  info.loginInfo = 'token';
  const onCustomerReady = vi.fn();
  void start.begin().customerReady.then(onCustomerReady);
  await storage.getLang();
  expect(onCustomerReady).not.toHaveBeenCalled();
  response.next(initInfo);
  response.complete();
  await vi.waitFor(() => expect(onCustomerReady).toHaveBeenCalled());
});

it('does not request the customer again after an empty response', async () => {
  storage.setLoginInfo('token');
  customerRest.customerInitInfo.mockReturnValue(of(null));
  await start.begin().customerReady;
  expect([info.loginInfo, info.isLogin()]).toEqual(['token', false]);
  await start.prepareReload();
  expect(customerRest.customerInitInfo).toHaveBeenCalledTimes(1);
});

it('starts with defaults when requests fail or hang, and requests the customer again later', async () => {
  storage.setLoginInfo('token');
  for (const mock of [indexRest.getSiteByIp, indexRest.checkUpdate, http.get]) mock.mockReturnValue(failed());
  customerRest.customerInitInfo.mockReturnValueOnce(failed()).mockReturnValueOnce(failed());
  await start.begin().customerReady;
  expect([info.loginInfo, info.isLogin(), info.currency.code]).toEqual(['token', false, 'USD']);
  expect(await start.prepareReload()).toBe(true);
  expect(info.isLogin()).toBe(false);
  await start.prepareReload();
  expect([info.customer, info.cartNum, info.currency]).toEqual([tom, 3, euro]);
  await start.prepareReload();
  expect(customerRest.customerInitInfo).toHaveBeenCalledTimes(3);

  vi.useFakeTimers();
  const late = new Subject<CustomerInitInfo>();
  for (const mock of [indexRest.getSiteByIp, indexRest.checkUpdate, http.get]) mock.mockReturnValue(NEVER);
  customerRest.customerInitInfo.mockReturnValue(late);
  info.customer = undefined;
  storage.remove('customer');
  const onCustomerReady = vi.fn();
  void start.begin().customerReady.then(onCustomerReady);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(onCustomerReady).toHaveBeenCalled();
  const settled = TestBed.inject(Identity).waitUntilKnown();
  await vi.advanceTimersByTimeAsync(5000);
  expect(await settled).toBe(false);
  // a response after the time limit is still used
  late.next(initInfo);
  late.complete();
  await vi.advanceTimersByTimeAsync(0);
  expect(info.customer).toEqual(tom);
});

it.each([
  ['confirms', of(initInfo), tom],
  ['rejects', of({ ...initInfo, customerResponse: null }), undefined],
  ['sends an error in place of', of({ state: 500, message: 'System error' }), tom],
])('shows a stored customer at once, before the server %s them', async (_, response, expectedCustomer) => {
  vi.useFakeTimers();
  storage.setLoginInfo('token');
  storage.setCustomer(tom);
  storage.setLang('de');
  storage.setCurrency(euro);
  customerRest.customerInitInfo.mockReturnValueOnce(failed()).mockReturnValue(response);
  await start.begin().customerReady;
  await vi.advanceTimersByTimeAsync(4000);
  expect([info.customer?.firstName, customerRest.customerInitInfo.mock.calls.length]).toEqual(['Tom', 1]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(info.customer).toEqual(expectedCustomer);
});

it('loads the number of cart lines for a returning visitor', async () => {
  storage.setCookieCustomerId(9000001);
  await start.begin().customerReady;
  await vi.waitFor(() => expect(info.cartNum).toBe(4));
});

it('removes a login that the server no longer accepts', async () => {
  storage.setLoginInfo('token');
  customerRest.customerInitInfo.mockReturnValue(of({ ...initInfo, customerResponse: null }));
  await start.begin().customerReady;
  expect([info.loginInfo, await storage.getLoginInfo()]).toEqual([undefined, undefined]);
  expect(await TestBed.inject(Identity).waitUntilKnown()).toBe(true);
  expect(customerRest.customerInitInfo).toHaveBeenCalledOnce();
});

it('keeps values that have changed while the request was pending', async () => {
  storage.setLoginInfo('token');
  const response = new Subject<CustomerInitInfo>();
  customerRest.customerInitInfo.mockReturnValue(response);
  const { customerReady } = start.begin();
  await vi.waitFor(() => expect(response.observed).toBe(true));
  Object.assign(info, { loginInfo: 'other token', currency: yen, cookieCustomerId: 9000007 });
  response.next(initInfo);
  response.complete();
  await customerReady;
  expect([info.customer, info.currency, info.cookieCustomerId]).toEqual([undefined, yen, 9000007]);
});

it.each([
  ['the session watcher', () => TestBed.inject(SessionWatcher).notifyIfChanged()],
  ['a page that reloads', () => start.prepareReload()],
])('loads the texts and notices of a new language once, when %s reports it first', async (_, report) => {
  await start.begin().customerReady;
  await vi.waitFor(() => expect(push.init).toHaveBeenCalled());
  http.get.mockClear();
  info.lang = 'fr';
  void report();
  TestBed.inject(SessionWatcher).notifyIfChanged();
  await vi.waitFor(() => expect(info.globalNotification).toEqual([{ title: 'Neu' }]));
  expect(http.get.mock.calls.map(([{ path }]) => path)).toEqual(['assets/i18n/fr.json']);
});

it.each([
  ['0', true, undefined],
  [null, true, undefined],
  ['1', true, { forcedUpdate: false }],
  ['2#https://www.zorvani.test/app', false, { forcedUpdate: true, updateUrl: 'https://www.zorvani.test/app' }],
])('for the update response %s, lets pages reload: %s', async (response, mayReload, prompt) => {
  indexRest.checkUpdate.mockReturnValue(of(response));
  const prompted = vi.fn();
  info.zvEvent.register(AppEvent.Version_Upgrade, prompted);
  expect(await start.prepareReload()).toBe(mayReload);
  expect(prompted.mock.calls).toEqual(prompt ? [[prompt]] : []);
});
