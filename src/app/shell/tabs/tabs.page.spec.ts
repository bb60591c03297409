import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { DailyCoupon, HomeCouponAds } from '../../core/records/offers';
import { ClientInfo } from '../../core/session/client-info';
import { AppEvent } from '../../core/session/event-bus';
import { StorageService } from '../../core/storage/storage.service';
import { TabsPage } from './tabs.page';

const ads: HomeCouponAds = {
  img: 'gifts.webp',
  bgColor: 'pink',
  textColor: 'red',
  coupons: [{ img: 'a.svg', activeImg: 'b.svg', code: 'BEADS5' }],
};
const coupon = { couponType: 1, couponValue: 'US $5.00', couponCode: 'BEADS5' } as DailyCoupon;
const offer = (nowTime: number, coupons = [coupon]) => ({ nowTime, coupons });

const { Customer_Coupon, App_ShowCoupon, Login_Coupon, Vip_Popup, LogOut_Show, Version_Upgrade, Product_InfoModal } =
  AppEvent;

let page: TabsPage;

/** What happens to the app: an event with its data, or something that the customer does. */
type Step = [AppEvent, unknown?] | (() => void);

const signIn = () => Object.assign(ClientInfo.instance, { loginInfo: 'token', customer: { id: 7 } });
const otherSignsIn = () => Object.assign(ClientInfo.instance, { loginInfo: 'other', customer: { id: 8 } });
const signOut = () => Object.assign(ClientInfo.instance, { loginInfo: undefined, customer: undefined });
const knownPhone = () => TestBed.inject(StorageService).setFirstLoginApp();
const toCart = () => page.onTabChange({ tab: 'cart' });
const closeVip = () => (page.state.showVipPopup = false);
const closeDaily = () => page.state.closeDailyOffer();

/** The phone's store answers in the order of the questions. */
const settle = () => TestBed.inject(StorageService).getLang();

async function open(): Promise<void> {
  page = TestBed.runInInjectionContext(() => new TabsPage());
  await settle();
}

async function run(steps: Step[]): Promise<string> {
  for (const step of steps) {
    if (typeof step === 'function') step();
    else ClientInfo.instance.zvEvent.call(...step);
    await settle();
  }
  const { state } = page;
  const elements = {
    bar: state.isSignInBarShown,
    ads: state.areCouponAdsShown,
    gift: state.isWelcomeGiftShown,
    login: state.showLoginCoupon,
    daily: state.isDailyOfferShown,
    vip: state.showVipPopup,
    update: ClientInfo.instance.update,
  };
  return Object.entries(elements)
    .filter(([, shows]) => shows)
    .map(([name]) => name)
    .join(' ');
}

beforeEach(() => TestBed.configureTestingModule({ providers: [provideHttpClient(), provideIonicAngular()] }));

test.each<[string, Step[], Step[], string]>([
  ['a new phone', [], [], 'gift'],
  ['a new phone, with ads', [], [[App_ShowCoupon, ads]], 'bar gift'],
  ['the first sign-in', [], [signIn, [Login_Coupon, true], [App_ShowCoupon, ads]], 'login'],
  ['a sign-out with the gift never seen', [signIn], [signOut, [LogOut_Show]], 'bar gift'],

  ['a guest', [knownPhone], [], ''],
  ['a guest, with ads', [knownPhone], [[App_ShowCoupon, ads]], 'ads'],
  ['a guest, nothing advertised', [knownPhone], [[App_ShowCoupon]], 'bar'],
  ['a guest, no coupon advertised', [knownPhone], [[App_ShowCoupon, { ...ads, coupons: [] }]], 'bar'],
  ['a guest on the cart tab', [knownPhone], [[LogOut_Show], toCart], ''],
  ['a guest without tab bar', [knownPhone], [[LogOut_Show], [Product_InfoModal, true]], ''],
  [
    'a guest, tab bar back',
    [knownPhone],
    [[LogOut_Show], [Product_InfoModal, true], [Product_InfoModal, false]],
    'bar',
  ],

  ['a customer, with ads', [knownPhone, signIn], [[App_ShowCoupon, ads]], 'ads'],
  [
    'the daily offer goes before ads',
    [signIn],
    [
      [Customer_Coupon, offer(1)],
      [App_ShowCoupon, ads],
    ],
    'daily',
  ],
  [
    'an empty offer keeps ads away',
    [signIn],
    [
      [Customer_Coupon, offer(1, [])],
      [App_ShowCoupon, ads],
    ],
    '',
  ],
  ['the daily offer ends with the session', [knownPhone, signIn], [[Customer_Coupon, offer(1)], signOut], ''],
  ['and is not for the next customer', [knownPhone, signIn], [[Customer_Coupon, offer(1)], signOut, otherSignsIn], ''],
  ['the same offer again', [signIn], [[Customer_Coupon, offer(1)], closeDaily, [Customer_Coupon, offer(1)]], ''],
  ['a newer offer', [signIn], [[Customer_Coupon, offer(1)], closeDaily, [Customer_Coupon, offer(2)]], 'daily'],
  [
    'VIP news go before the offer',
    [signIn],
    [
      [Vip_Popup, true],
      [Customer_Coupon, offer(1)],
    ],
    'vip',
  ],
  [
    'an offer held back comes later',
    [signIn],
    [[Vip_Popup, true], [Customer_Coupon, offer(1)], closeVip, [Customer_Coupon, offer(1)]],
    'daily',
  ],
  [
    'login coupons hold the offer back',
    [signIn],
    [
      [Login_Coupon, true],
      [Customer_Coupon, offer(1)],
    ],
    'login',
  ],
  ['an update', [knownPhone], [[Version_Upgrade, { forcedUpdate: true }]], 'update'],
])('%s', async (_, before, steps, elements) => {
  for (const step of before) (step as () => void)();
  await open();
  expect(await run(steps)).toBe(elements);
});

test.each<[[AppEvent, unknown?], string]>([
  [[Version_Upgrade, { forcedUpdate: true }], 'update'],
  [[Vip_Popup, true], 'vip'],
  [[Login_Coupon, true], 'login'],
  [[LogOut_Show], ''],
])('what was said before the shell stood: %s', async (said, elements) => {
  knownPhone();
  ClientInfo.instance.zvEvent.call(...said);
  await open();
  expect(await run([])).toBe(elements);
});

test('a new offer forgets the older ones of this customer only', async () => {
  signIn();
  const storage = TestBed.inject(StorageService);
  storage.setFirstShow(1, 17);
  await open();
  await run([
    [Customer_Coupon, offer(1)],
    [Customer_Coupon, offer(2)],
  ]);
  expect(
    await Promise.all([storage.getFirstShow(1, 7), storage.getFirstShow(2, 7), storage.getFirstShow(1, 17)]),
  ).toEqual([undefined, true, true]);
});

test('a shell that is gone takes no offer from the next one', async () => {
  signIn();
  await open();
  page.ngOnDestroy();
  await open();
  expect(await run([[Customer_Coupon, offer(1)]])).toBe('daily');
});

test.each([
  [999, '999'],
  [1000, '99+'],
])('a cart of %i shows %s', async (cartNum, badge) => {
  await open();
  ClientInfo.instance.cartNum = cartNum;
  expect(page.cartBadge).toBe(badge);
});

test.each([
  ['2026-03-03T12:00', '2026-04-01'],
  ['2026-12-20T23:30', '2027-01-18'],
])('welcome coupons of %s are valid until %s', async (today, last) => {
  vi.useFakeTimers({ now: new Date(today), toFake: ['Date'] });
  await open();
  expect(page.date).toBe(last);
});
