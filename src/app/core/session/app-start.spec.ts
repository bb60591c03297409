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
const known: CustomerInitInfo = {
  appCurrency: euro,
  cookieCustomerId: 9000001,
  customerResponse: { customer: tom, cartNum: 3, hadBuyJbac: false },
};
const refused = () => throwError(() => ({ status: '500' }));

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
  customerRest.customerInitInfo.mockReturnValue(of(known));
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
  // link, stored, site → spoken, kept on the phone
  [undefined, undefined, of({ site: 'de', appCurrency: euro }), 'de', 'de', 2],
  ['jp', undefined, of({ site: 'de', appCurrency: euro }), 'jp', 'de', 2],
  ['jp', 'fr', refused(), 'jp', 'fr', undefined],
  [undefined, undefined, refused(), 'en', undefined, undefined],
  [undefined, undefined, of(null), 'en', undefined, undefined],
  [undefined, '', of({ site: '', appCurrency: null }), 'en', '', undefined],
])('link %s, stored %s', async (linkLang, stored, site, spoken, kept, currencyId) => {
  customerRest.customerInitInfo.mockReturnValue(refused());
  info.linkLang = linkLang;
  if (stored != null) storage.setLang(stored);
  indexRest.getSiteByIp.mockReturnValue(site);
  await start.begin().customerReady;
  expect([info.lang, await storage.getLang(), await storage.getCurrencyId()]).toEqual([spoken, kept, currencyId]);
  expect(info.currencyId).toBe(currencyId ?? 1);
  expect(http.get.mock.lastCall![0].path).toBe(`assets/i18n/${spoken}.json`);
  await vi.waitFor(() => expect(customerRest.customerInitInfo.mock.lastCall?.[0]).toBe(currencyId));
});

it('takes the currency of the site, of which the shop may name no more than the id', async () => {
  indexRest.getSiteByIp.mockReturnValue(of({ site: 'de', appCurrency: { id: 2 } }));
  await start.begin().customerReady;
  expect([customerRest.customerInitInfo.mock.lastCall?.[0], info.currency]).toEqual([2, euro]);
});

it.each([
  [undefined, 'de'],
  ['fr', 'fr'],
])(
  'a guess of the language that comes late still counts, unless the customer has chosen %s',
  async (chosen, spoken) => {
    vi.useFakeTimers();
    const guess = new Subject<SiteByIpResult>();
    indexRest.getSiteByIp.mockReturnValue(guess);
    void start.begin();
    await vi.advanceTimersByTimeAsync(6000);
    expect(info.lang).toBe('en');
    if (chosen) info.lang = chosen;
    guess.next({ site: 'de', appCurrency: euro });
    guess.complete();
    expect([info.lang, await storage.getLang()]).toEqual([spoken, chosen ? undefined : 'de']);
  },
);

it('waits for the customer of a stored sign-in, and for nobody else', async () => {
  const answer = new Subject<CustomerInitInfo>();
  customerRest.customerInitInfo.mockReturnValue(answer);
  http.get.mockReturnValue(NEVER);
  storage.setLang('de');
  storage.setCurrency(euro);
  await start.begin().customerReady;
  expect([info.lang, info.currency]).toEqual(['de', euro]);

  storage.setLoginInfo('token');
  info.loginInfo = 'token';
  const ended = vi.fn();
  void start.begin().customerReady.then(ended);
  await storage.getLang();
  expect(ended).not.toHaveBeenCalled();
  answer.next(known);
  answer.complete();
  await vi.waitFor(() => expect(ended).toHaveBeenCalled());
});

it('does not ask again when the shop has nothing to tell', async () => {
  storage.setLoginInfo('token');
  customerRest.customerInitInfo.mockReturnValue(of(null));
  await start.begin().customerReady;
  expect([info.loginInfo, info.isLogin()]).toEqual(['token', false]);
  await start.prepareReload();
  expect(customerRest.customerInitInfo).toHaveBeenCalledTimes(1);
});

it('goes on with what it has when the shop fails or lets it wait, and asks for the customer again later', async () => {
  storage.setLoginInfo('token');
  for (const mock of [indexRest.getSiteByIp, indexRest.checkUpdate, http.get]) mock.mockReturnValue(refused());
  customerRest.customerInitInfo.mockReturnValueOnce(refused()).mockReturnValueOnce(refused());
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
  const ended = vi.fn();
  void start.begin().customerReady.then(ended);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(ended).toHaveBeenCalled();
  const settled = TestBed.inject(Identity).waitUntilKnown();
  await vi.advanceTimersByTimeAsync(5000);
  expect(await settled).toBe(false);
  // better late than never
  late.next(known);
  late.complete();
  await vi.advanceTimersByTimeAsync(0);
  expect(info.customer).toEqual(tom);
});

it.each([
  ['still knows', of(known), tom],
  ['knows no longer', of({ ...known, customerResponse: null }), undefined],
])('a customer whom the phone remembers waits for no answer, and the shop %s them', async (_, answer, holder) => {
  vi.useFakeTimers();
  storage.setLoginInfo('token');
  storage.setCustomer(tom);
  storage.setLang('de');
  storage.setCurrency(euro);
  customerRest.customerInitInfo.mockReturnValueOnce(refused()).mockReturnValue(answer);
  await start.begin().customerReady;
  await vi.advanceTimersByTimeAsync(4000);
  expect([info.customer?.firstName, customerRest.customerInitInfo.mock.calls.length]).toEqual(['Tom', 1]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(info.customer).toEqual(holder);
});

it('counts the cart of a visitor who comes back', async () => {
  storage.setCookieCustomerId(9000001);
  await start.begin().customerReady;
  await vi.waitFor(() => expect(info.cartNum).toBe(4));
});

it('forgets a sign-in that the shop no longer knows', async () => {
  storage.setLoginInfo('token');
  customerRest.customerInitInfo.mockReturnValue(of({ ...known, customerResponse: null }));
  await start.begin().customerReady;
  expect([info.loginInfo, await storage.getLoginInfo()]).toEqual([undefined, undefined]);
  expect(await TestBed.inject(Identity).waitUntilKnown()).toBe(true);
  expect(customerRest.customerInitInfo).toHaveBeenCalledOnce();
});

it('an answer does not undo what the customer has done since the question', async () => {
  storage.setLoginInfo('token');
  const answer = new Subject<CustomerInitInfo>();
  customerRest.customerInitInfo.mockReturnValue(answer);
  const { customerReady: ended } = start.begin();
  await vi.waitFor(() => expect(answer.observed).toBe(true));
  Object.assign(info, { loginInfo: 'of somebody else', currency: yen, cookieCustomerId: 9000007 });
  answer.next(known);
  answer.complete();
  await ended;
  expect([info.customer, info.currency, info.cookieCustomerId]).toEqual([undefined, yen, 9000007]);
});

it.each([
  ['the news of it', () => TestBed.inject(SessionWatcher).notifyIfChanged()],
  ['a page that loads anew', () => start.prepareReload()],
])('a language that comes later brings its texts and notices, whether first comes %s', async (_, follow) => {
  await start.begin().customerReady;
  await vi.waitFor(() => expect(push.init).toHaveBeenCalled());
  http.get.mockClear();
  info.lang = 'fr';
  void follow();
  TestBed.inject(SessionWatcher).notifyIfChanged();
  await vi.waitFor(() => expect(info.globalNotification).toEqual([{ title: 'Neu' }]));
  expect(http.get.mock.calls.map(([{ path }]) => path)).toEqual(['assets/i18n/fr.json']);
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
  expect(await start.prepareReload()).toBe(goesOn);
  expect(prompted.mock.calls).toEqual(prompt ? [[prompt]] : []);
});
