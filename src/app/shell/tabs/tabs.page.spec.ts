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

/** An event with its data, or a function that does what the customer does. */
type Step = [AppEvent, unknown?] | (() => void);

const signIn = () => Object.assign(ClientInfo.instance, { loginInfo: 'token', customer: { id: 7 } });
const signInAsOther = () => Object.assign(ClientInfo.instance, { loginInfo: 'other', customer: { id: 8 } });
const signOut = () => Object.assign(ClientInfo.instance, { loginInfo: undefined, customer: undefined });
const markAsSignedInBefore = () => TestBed.inject(StorageService).setFirstLoginApp();
const openCartTab = () => page.onTabChange({ tab: 'cart' });
const closeVipPopUp = () => (page.state.showVipPopup = false);
const closeDailyOffer = () => page.state.closeDailyOffer();

/** The storage handles requests in their order, so this one ends after all earlier ones. */
const waitForStorage = () => TestBed.inject(StorageService).getLang();

async function openPage(): Promise<void> {
  page = TestBed.runInInjectionContext(() => new TabsPage());
  await waitForStorage();
}

/** Runs the steps and returns the names of the elements that are shown then. */
async function run(steps: Step[]): Promise<string> {
  for (const step of steps) {
    if (typeof step === 'function') step();
    else ClientInfo.instance.zvEvent.call(...step);
    await waitForStorage();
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
  ['shows the welcome gift on a new phone', [], [], 'gift'],
  ['shows no coupon ads on a new phone', [], [[App_ShowCoupon, ads]], 'bar gift'],
  [
    'shows the login coupons after the first sign-in',
    [],
    [signIn, [Login_Coupon, true], [App_ShowCoupon, ads]],
    'login',
  ],
  [
    'shows the welcome gift after a sign-out if it was not shown before',
    [signIn],
    [signOut, [LogOut_Show]],
    'bar gift',
  ],

  ['shows nothing to a visitor at first', [markAsSignedInBefore], [], ''],
  ['shows the coupon ads to a visitor', [markAsSignedInBefore], [[App_ShowCoupon, ads]], 'ads'],
  ['shows the sign-in bar to a visitor if there are no ads', [markAsSignedInBefore], [[App_ShowCoupon]], 'bar'],
  [
    'shows the sign-in bar to a visitor if the ads contain no coupon',
    [markAsSignedInBefore],
    [[App_ShowCoupon, { ...ads, coupons: [] }]],
    'bar',
  ],
  ['hides the sign-in bar on the cart tab', [markAsSignedInBefore], [[LogOut_Show], openCartTab], ''],
  [
    'hides the sign-in bar together with the tab bar',
    [markAsSignedInBefore],
    [[LogOut_Show], [Product_InfoModal, true]],
    '',
  ],
  [
    'shows the sign-in bar again together with the tab bar',
    [markAsSignedInBefore],
    [[LogOut_Show], [Product_InfoModal, true], [Product_InfoModal, false]],
    'bar',
  ],

  ['shows the coupon ads to a signed-in customer', [markAsSignedInBefore, signIn], [[App_ShowCoupon, ads]], 'ads'],
  [
    'shows no coupon ads beside the daily offer',
    [signIn],
    [
      [Customer_Coupon, offer(1)],
      [App_ShowCoupon, ads],
    ],
    'daily',
  ],
  [
    'shows no coupon ads after an empty daily offer',
    [signIn],
    [
      [Customer_Coupon, offer(1, [])],
      [App_ShowCoupon, ads],
    ],
    '',
  ],
  [
    'hides the daily offer after a sign-out',
    [markAsSignedInBefore, signIn],
    [[Customer_Coupon, offer(1)], signOut],
    '',
  ],
  [
    'hides the daily offer when another customer signs in',
    [markAsSignedInBefore, signIn],
    [[Customer_Coupon, offer(1)], signOut, signInAsOther],
    '',
  ],
  [
    'shows a daily offer only once',
    [signIn],
    [[Customer_Coupon, offer(1)], closeDailyOffer, [Customer_Coupon, offer(1)]],
    '',
  ],
  [
    'shows a newer daily offer after an older one',
    [signIn],
    [[Customer_Coupon, offer(1)], closeDailyOffer, [Customer_Coupon, offer(2)]],
    'daily',
  ],
  [
    'shows the VIP pop-up instead of the daily offer',
    [signIn],
    [
      [Vip_Popup, true],
      [Customer_Coupon, offer(1)],
    ],
    'vip',
  ],
  [
    'shows the daily offer after the VIP pop-up if it is sent again',
    [signIn],
    [[Vip_Popup, true], [Customer_Coupon, offer(1)], closeVipPopUp, [Customer_Coupon, offer(1)]],
    'daily',
  ],
  [
    'shows the login coupons instead of the daily offer',
    [signIn],
    [
      [Login_Coupon, true],
      [Customer_Coupon, offer(1)],
    ],
    'login',
  ],
  ['shows the update pop-up', [markAsSignedInBefore], [[Version_Upgrade, { forcedUpdate: true }]], 'update'],
])('%s', async (_, setUp, steps, elements) => {
  for (const step of setUp) (step as () => void)();
  await openPage();
  expect(await run(steps)).toBe(elements);
});

test.each<[[AppEvent, unknown?], string]>([
  [[Version_Upgrade, { forcedUpdate: true }], 'update'],
  [[Vip_Popup, true], 'vip'],
  [[Login_Coupon, true], 'login'],
  [[LogOut_Show], ''],
])('handles an event that was sent before the tabs page was created: %s', async (event, elements) => {
  markAsSignedInBefore();
  ClientInfo.instance.zvEvent.call(...event);
  await openPage();
  expect(await run([])).toBe(elements);
});

test('a new daily offer removes the stored marks of older offers, but only for this customer', async () => {
  signIn();
  const storage = TestBed.inject(StorageService);
  storage.setFirstShow(1, 17);
  await openPage();
  await run([
    [Customer_Coupon, offer(1)],
    [Customer_Coupon, offer(2)],
  ]);
  expect(
    await Promise.all([storage.getFirstShow(1, 7), storage.getFirstShow(2, 7), storage.getFirstShow(1, 17)]),
  ).toEqual([undefined, true, true]);
});

test('a destroyed tabs page does not handle the event of a daily offer', async () => {
  signIn();
  await openPage();
  page.ngOnDestroy();
  await openPage();
  expect(await run([[Customer_Coupon, offer(1)]])).toBe('daily');
});

test.each([
  [999, '999'],
  [1000, '99+'],
])('shows a cart of %i lines as %s on the badge', async (cartNum, badge) => {
  await openPage();
  ClientInfo.instance.cartNum = cartNum;
  expect(page.cartBadge).toBe(badge);
});

test.each([
  ['2026-03-03T12:00', '2026-04-01'],
  ['2026-12-20T23:30', '2027-01-18'],
])('welcome coupons that are shown on %s are valid until %s', async (today, last) => {
  vi.useFakeTimers({ now: new Date(today), toFake: ['Date'] });
  await openPage();
  expect(page.date).toBe(last);
});
