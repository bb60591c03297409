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
import { HomePopUps } from './home-pop-ups.service';

const info = ClientInfo.instance;
const start = { localeReady: Promise.resolve(), customerReady: Promise.resolve() };
const bargains = { imageUrl: 'b.webp', url: '/Special-Bargains-For-You' };
const pearls = { imageUrl: 'p.webp', url: '/pearls' };

/** The requests sent so far. Each test emits their responses. */
let guest: Subject<Partial<HomeGuestData> | null>[];
let main: Subject<Partial<HomeData> | null>[];
let customer: Subject<Partial<HomeCustomerData> | null>[];
let other: Subject<Partial<HomeOtherData> | null>[];
let content: HomeContent;

/** Returns an endpoint that adds each request to the list. */
function recordRequests<T>(list: Subject<T>[]) {
  return () => {
    const request = new Subject<T>();
    list.push(request);
    return request;
  };
}

// otherwise the last part would wait until a product is shown
beforeAll(stopWaitingForProducts);

beforeEach(() => {
  [guest, main, customer, other] = [[], [], [], []];
  const indexRest = {
    newHomeDataNoCustomer: recordRequests(guest),
    newHomeData: recordRequests(main),
    newHomeDataHavCustomer: recordRequests(customer),
    otherHomeData: recordRequests(other),
  };
  TestBed.configureTestingModule({ providers: [HomeContent, { provide: IndexRest, useValue: indexRest }] });
  content = TestBed.inject(HomeContent);
});

it.each([
  // id before, id when the response arrives, id in the response → expected id
  [undefined, undefined, 9000002, 9000002],
  [9000001, 9000001, 9000002, 9000002],
  [9000001, 9000001, undefined, 9000001],
  [undefined, 9000001, 9000002, 9000001],
])(
  'visitor id %s at the request, %s at the response, which contains %s: the id is then %s',
  (before, meanwhile, cookieCustomerId, expected) => {
    info.cookieCustomerId = before;
    content.parts.guest.load();
    info.cookieCustomerId = meanwhile;
    guest[0].next({ cookieCustomerId });
    expect(info.cookieCustomerId).toBe(expected);
  },
);

it('ignores responses for an earlier session, and sends one request for each part and session', async () => {
  void content.loadMissing(start);
  void content.loadMissing(start);
  await vi.waitFor(() => expect(customer).toHaveLength(1));
  customer[0].next({ batchDiscount: 8 });
  customer[0].complete();
  await vi.waitFor(() => expect(content.responses.customer).toEqual({ batchDiscount: 8 }));
  expect(info.batchDiscount).toBe(8);
  guest[0].next({ newArrivals: [pearls] });

  info.customer = { id: 7 } as Customer;
  main[0].next({ adses: [pearls], appCurrency: { ...info.defaultCurrency, id: 2 } });
  expect([content.banners, info.currencyId]).toEqual([[], 1]);
  expect([content.parts.guest.value, content.parts.main.isPending]).toEqual([{ newArrivals: [pearls] }, true]);
  void content.loadMissing(start);
  await vi.waitFor(() => expect(main).toHaveLength(2));
  main[1].next({ adses: [pearls] });
  expect(content.banners).toEqual([pearls]);
  expect([guest, main, customer].map(({ length }) => length)).toEqual([1, 2, 2]);
});

it('removes the recently viewed products of a customer at the sign-out, before any response arrives', async () => {
  info.customer = { id: 7 } as Customer;
  void content.loadMissing(start);
  await vi.waitFor(() => expect(customer).toHaveLength(1));
  customer[0].next({});
  customer[0].complete();
  await vi.waitFor(() => expect(other).toHaveLength(1));
  other[0].next({ historyList: [] });
  info.customer = undefined;
  void content.loadMissing(start);
  await vi.waitFor(() => expect(customer).toHaveLength(2));
  expect(content.responses.other).toBeUndefined();
});

it.each([
  ['nothing', null, true],
  ['an empty record', {}, false],
])('does not crash if the server sends %s', async (_, response, isMissing) => {
  void content.reload('refresh');
  for (const [request] of [guest, main, customer]) {
    request.next(response);
    request.complete();
  }
  await vi.waitFor(() => expect(other).toHaveLength(1));
  other[0].next(response);
  const { main: mainPart, other: otherPart } = content.parts;
  expect([!!mainPart.error, !!otherPart.error]).toEqual([isMissing, isMissing]);
  expect(BLOCKS.map((block) => block.moreLink?.(content.responses)).filter((moreLink) => moreLink?.cond)).toHaveLength(
    4,
  );
  // a missing part is only loaded again after `clearErrors()`, which the retry button calls
  await content.loadMissing(start);
  expect(customer).toHaveLength(1);
  content.clearErrors();
  void content.loadMissing(start);
  await vi.waitFor(() => expect(customer).toHaveLength(isMissing ? 2 : 1));
});

it('shows banners for special bargains only to customers who have any, whichever response arrives first', async () => {
  info.customer = { id: 7 } as Customer;
  void content.loadMissing(start);
  await vi.waitFor(() => expect(customer).toHaveLength(1));
  main[0].next({ adses: [pearls, bargains] });
  expect(content.banners).toEqual([pearls]);
  customer[0].next({ specialBargainsMaxDiscount: 60 });
  customer[0].complete();
  await vi.waitFor(() => expect(content.banners).toEqual([pearls, bargains]));
  info.customer = undefined;
  void content.loadMissing(start);
  await vi.waitFor(() => expect(main).toHaveLength(2));
  main[1].next({ adses: [pearls, bargains] });
  expect(content.banners).toEqual([pearls]);
});

it('sends the daily offer of each response when the page is ready, and the coupon ads only once', async () => {
  vi.useFakeTimers();
  const events: unknown[] = [];
  info.zvEvent.register(AppEvent.Customer_Coupon, (offer) => events.push(offer));
  info.zvEvent.register(AppEvent.App_ShowCoupon, (ads) => events.push(ads));
  const response = async (img: string) => {
    void content.reload('refresh');
    main.at(-1)!.next({ coupons: [], nowTime: 5, homeAds: { img } as HomeData['homeAds'] });
    main.at(-1)!.complete();
    await vi.advanceTimersByTimeAsync(300);
  };
  await response('1');
  expect(events).toEqual([]);
  TestBed.inject(HomePopUps).onPageReady();
  await vi.advanceTimersByTimeAsync(300);
  await response('2');
  expect(events).toEqual([{ coupons: [], nowTime: 5 }, { img: '1' }, { coupons: [], nowTime: 5 }]);
});
