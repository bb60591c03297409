import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { stopWaitingForProducts } from '../../core/first-product-shown';
import { HomeCustomerData, HomeData, HomeGuestData, HomeOtherData } from '../../core/records/home';
import { Customer } from '../../core/records/session';
import { IndexRest } from '../../core/rest/index-rest';
import { ClientInfo } from '../../core/session/client-info';
import { AppEvent } from '../../core/session/event-bus';
import { BLOCKS } from './home-blocks';
import { HomeContent } from './home-content.service';

const info = ClientInfo.instance;
const start = { localeReady: Promise.resolve(), customerReady: Promise.resolve() };
const bargains = { imageUrl: 'b.webp', url: '/Special-Bargains-For-You' };
const pearls = { imageUrl: 'p.webp', url: '/pearls' };

/** The requests so far, each answered when the test wants it. */
let guest: Subject<Partial<HomeGuestData> | null>[];
let main: Subject<Partial<HomeData> | null>[];
let customer: Subject<Partial<HomeCustomerData> | null>[];
let other: Subject<Partial<HomeOtherData> | null>[];
let content: HomeContent;

function asked<T>(list: Subject<T>[]) {
  return () => {
    const request = new Subject<T>();
    list.push(request);
    return request;
  };
}

// what comes after the first goods comes at once
beforeAll(stopWaitingForProducts);

beforeEach(() => {
  [guest, main, customer, other] = [[], [], [], []];
  const indexRest = {
    newHomeDataNoCustomer: asked(guest),
    newHomeData: asked(main),
    newHomeDataHavCustomer: asked(customer),
    otherHomeData: asked(other),
  };
  TestBed.configureTestingModule({ providers: [HomeContent, { provide: IndexRest, useValue: indexRest }] });
  content = TestBed.inject(HomeContent);
});

it.each([
  // before, meanwhile, answered → kept
  [undefined, undefined, 9000002, 9000002],
  [9000001, 9000001, 9000002, 9000002],
  [9000001, 9000001, undefined, 9000001],
  [undefined, 9000001, 9000002, 9000001],
])('the id of visitor %s, then %s, answered %s', (before, meanwhile, cookieCustomerId, kept) => {
  info.cookieCustomerId = before;
  void content.loadGuest();
  info.cookieCustomerId = meanwhile;
  guest[0].next({ cookieCustomerId });
  expect(info.cookieCustomerId).toBe(kept);
});

it('shows nothing that was asked for somebody else, and asks once for each', async () => {
  void content.loadMissingParts(start);
  void content.loadMissingParts(start);
  await vi.waitFor(() => expect(customer).toHaveLength(1));
  customer[0].next({ batchDiscount: 8 });
  customer[0].complete();
  await vi.waitFor(() => expect(content.responses.customer).toEqual({ batchDiscount: 8 }));
  expect(info.batchDiscount).toBe(8);
  guest[0].next({ newArrivals: [pearls] });

  info.customer = { id: 7 } as Customer;
  main[0].next({ adses: [pearls], appCurrency: { ...info.defaultCurrency, id: 2 } });
  expect([content.banners, info.currencyId]).toEqual([[], 1]);
  content.dropOutdatedParts();
  expect([content.responses, content.isPending('main')]).toEqual([{ guest: { newArrivals: [pearls] } }, true]);
  void content.loadMissingParts(start);
  await vi.waitFor(() => expect(main).toHaveLength(2));
  main[1].next({ adses: [pearls] });
  expect(content.banners).toEqual([pearls]);
  expect([guest, main, customer].map(({ length }) => length)).toEqual([1, 2, 2]);
});

it.each([
  ['nothing', null, true],
  ['an empty answer', {}, false],
])('%s from the shop is no crash', async (_, answer, failed) => {
  void content.load();
  for (const [request] of [guest, main, customer]) {
    request.next(answer);
    request.complete();
  }
  await vi.waitFor(() => expect(other).toHaveLength(1));
  other[0].next(answer);
  expect([content.hasFailed, content.isMissing('other')]).toEqual([failed, failed]);
  expect(BLOCKS.map((block) => block.more?.(content.responses)).filter((more) => more?.cond)).toHaveLength(4);
  // what is missing is asked for again at a tap, and not before
  void content.loadCustomerParts();
  expect(customer).toHaveLength(1);
  content.dropOutdatedParts();
  void content.loadCustomerParts();
  expect(customer).toHaveLength(failed ? 2 : 1);
});

it('bargain banners are for customers who have some, whichever answer comes first', async () => {
  info.customer = { id: 7 } as Customer;
  void content.loadCustomerParts();
  main[0].next({ adses: [pearls, bargains] });
  expect(content.banners).toEqual([pearls]);
  customer[0].next({ specialBargainsMaxDiscount: 60 });
  customer[0].complete();
  await vi.waitFor(() => expect(content.banners).toEqual([pearls, bargains]));
  info.customer = undefined;
  void content.loadCustomerParts();
  main[1].next({ adses: [pearls, bargains] });
  expect(content.banners).toEqual([pearls]);
});

it('offers come with each answer once the page is there, advertised coupons a moment after the first', async () => {
  vi.useFakeTimers();
  const raised: unknown[] = [];
  info.zvEvent.register(AppEvent.Customer_Coupon, (offer) => raised.push(offer));
  info.zvEvent.register(AppEvent.App_ShowCoupon, (ads) => raised.push(ads));
  const answer = async (img: string) => {
    void content.loadCustomerParts(true);
    main.at(-1)!.next({ coupons: [], nowTime: 5, homeAds: { img } as HomeData['homeAds'] });
    main.at(-1)!.complete();
    await vi.advanceTimersByTimeAsync(300);
  };
  await answer('1');
  expect(raised).toEqual([]);
  content.onPageReady();
  await vi.advanceTimersByTimeAsync(300);
  await answer('2');
  expect(raised).toEqual([{ coupons: [], nowTime: 5 }, { img: '1' }, { coupons: [], nowTime: 5 }]);
});
