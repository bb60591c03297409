import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, of } from 'rxjs';
import { AppConfig } from '../app-config';
import { Endpoint } from '../http/endpoint';
import { HttpError } from '../http/http-error';
import { HttpService, QueryParams } from '../http/http-service';
import { CreateOrderRequest } from '../records/checkout';
import { SearchCond } from '../search/search-cond';
import { ClientInfo } from '../session/client-info';
import { AccountRest } from './account-rest';
import { AppTrackRest } from './app-track-rest';
import { CashRest } from './cash-rest';
import { CategoryRest } from './category-rest';
import { CheckOutRest } from './check-out-rest';
import { CouponRest } from './coupon-rest';
import { CustomerRest } from './customer-rest';
import { IndexRest } from './index-rest';
import { OrderRest } from './order-rest';
import { PaymentRest } from './payment-rest';
import { ProductRest } from './product-rest';
import { ReplacementRest } from './replacement-rest';
import { SettingRest } from './setting-rest';
import { ShoppingCartRest } from './shopping-cart-rest';
import { SiteHelpRest } from './site-help-rest';
import { ThirdLoginRest } from './third-login-rest';
import { TicketRest } from './ticket-rest';
import { WishListRest } from './wish-list-rest';

const requests: string[] = [];
const order = {} as CreateOrderRequest;
const client = <T>(client: Type<T>) => TestBed.inject(client);

/** Records a request in one line: reads GET path?query body timeout */
function record(verb: string, { path, isMutation, timeoutMs }: Endpoint, body: unknown, params: QueryParams = {}) {
  const query = Object.entries(params).filter(([, value]) => value !== undefined);
  const address = [path, query.map((pair) => pair.join('=')).join('&')].filter(Boolean).join('?');
  const text = typeof body === 'string' ? body : JSON.stringify(body);
  requests.push(
    [isMutation ? 'changes' : 'reads', verb, address, text, timeoutMs].filter((part) => part != null).join(' '),
  );
  return of(undefined);
}

beforeEach(() => {
  requests.length = 0;
  const http: Partial<HttpService> = {
    get: <T>(endpoint: Endpoint, params?: QueryParams) => record('GET', endpoint, undefined, params) as Observable<T>,
    post: <T>(endpoint: Endpoint, body?: unknown, params?: QueryParams) =>
      record('POST', endpoint, body, params) as Observable<T>,
  };
  TestBed.configureTestingModule({ providers: [{ provide: HttpService, useValue: http }] });
  const info = ClientInfo.instance;
  info.customer = { id: 7, firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com' };
  info.cookieCustomerId = 900;
  info.currency = { ...info.defaultCurrency, id: 2 };
  info.checkedItemIds = [3, 8];
});

const CALLS: [string, () => unknown][] = [
  ['reads GET validateCode?type=byteCode', () => client(CustomerRest).valideCode()],
  ['reads GET customer/customerInfo/7', () => client(CustomerRest).getCustomer()],
  ['changes GET customer/pointsToCoupon?points=50&customerId=7', () => client(CustomerRest).pointsToCoupon(50)],
  [
    'changes POST thirdLogin/googleCallback?cookieCustomerId=900&checkedCartId=3,8 {"id":1}',
    () => client(ThirdLoginRest).googleCallback('{"id":1}'),
  ],
  ['changes POST thirdLogin/doTwitterSignin?customerId=900 {}', () => client(ThirdLoginRest).doTwitterSignin()],
  ['reads GET index/getIsRuCountry 10000', () => client(IndexRest).getIsRuCountry()],
  ['reads POST index/suggestion?keyword=gold%20%26%20red', () => client(IndexRest).suggestion('gold & red')],
  [
    'reads GET index/inspirationList?customerId=7&page=2',
    () => client(IndexRest).inspirationList(undefined, undefined, undefined, 2),
  ],
  ['changes GET index/increasedPointTask?customerId=7&pointType=5', () => client(IndexRest).increasedPointTask(5)],
  [
    'changes POST index/uploadAppTrackInfo {"customerId":7,"position":-124,"type":1}',
    () => client(AppTrackRest).uploadAppTrackInfo({ customerId: 7, position: -124, type: 1 }),
  ],
  ['reads GET settings/html/IosAds?version=1.1&from=app', () => client(SettingRest).html('IosAds')],
  [
    'reads POST product/loadHomeAlsolike/1?customerId=7&currencyId=2&categoryId=0 90000',
    () => client(ProductRest).alsolike(1, 0),
  ],
  [
    'reads GET category/showSubCategories/4/0?isSelected=false',
    () => client(CategoryRest).showSubCategories(4, 0, false),
  ],
  [
    'changes POST wishlist/addToWishListApp/7?dirName=Gifts [5]',
    () => client(WishListRest).addToWishList(7, [5], undefined, 'Gifts'),
  ],
  ['changes GET wishlist/delWishListDir/7/6', () => client(WishListRest).delWishListDir(7, 6)],
  [
    'changes GET cart/addToCart?cartCustomerId=7&productId=5&qty=2&position=-60&buyNow=0&isDetail=true',
    () => client(ShoppingCartRest).addToCart(5, 2, -60, 0, true),
  ],
  [
    'changes GET cart/addToCart?cartCustomerId=7&productId=5&qty=2&isDetail=false',
    () => client(ShoppingCartRest).addToCart(5, 2),
  ],
  [
    'changes POST cart/batchAddToCart {"cartCustomerId":7,"ipProducts":[{"productId":5,"qty":2}]}',
    () => client(ShoppingCartRest).batchAddToCart([{ productId: 5, qty: 2 }]),
  ],
  ['reads POST cart/getFbData/7 {"currencyId":2} 90000', () => client(ShoppingCartRest).getFbData({ currencyId: 2 })],
  ['reads POST checkout/duplicateOrder {}', () => client(CheckOutRest).duplicateOrder(order)],
  ['changes POST checkout/createOrder {} 90000', () => client(CheckOutRest).createOrder(order)],
  [
    'changes GET coupon/bandFacebookCoupon?couponCode=A1&customerId=7',
    () => client(CouponRest).bandFacebookCoupon('A1', 7),
  ],
  ['changes GET customer/refundRequest?customerId=7', () => client(CashRest).refundRequest(7)],
  [
    'reads GET order/getAllOrder/7/0/1?currencyId=2&searchCanpayment=0&searchRequireReplace=0&pNameOrCode=',
    () => client(OrderRest).getAllOrder(7, 0, 1, 2),
  ],
  [
    'changes GET payment/setExpressCheckout?customerId=7&currencyId=2&amount=9.5&scheme=https://app/',
    () => client(PaymentRest).setExpressCheckout(7, 2, 9.5, 'https://app/'),
  ],
  ['reads GET order/newTracking/A9/?customerId=7&pack=1 90000', () => client(OrderRest).newTracking('A9', 7, 1)],
  ['reads GET order/getItemImageUrl?orderId=9&orderItemId=7 90000', () => client(OrderRest).getItemImageUrl(7, 9)],
  ['changes POST order/cancel/9?customerId=7 too late', () => client(OrderRest).cancelOrder(9, 'too late')],
  [
    'changes POST replacement/partOrder?orderId=9&customerId=7&readyDeliveryId=-1&unReadyDeliveryId=-1 {}',
    () => client(ReplacementRest).partOrder(9, -1, -1),
  ],
  [
    'reads GET myAccount/onlyForYouList/7/1?currencyId=2&pCodeOrName=',
    () => client(AccountRest).onlyForYouList(7, 1, 2, ''),
  ],
  [
    'changes POST ticket/addTicketReply?customerId=7 {"ticketId":4,"body":"Hi","customerId":7} 90000',
    () => client(TicketRest).addTicketReply(7, 4, 'Hi'),
  ],
  [
    'changes POST help/saveHelpUs {"email":"a@b.test","aboutProduct":true,"aboutMedia":false,"content":"","fileNames":["1.jpg"],"fileTemps":["x"]}',
    () => client(SiteHelpRest).saveHelpUs('a@b.test', true, false, '', ['1.jpg'], ['x']),
  ],
];

it.each(CALLS)('sends the right request: %s', (request, call) => {
  call();
  expect(requests).toEqual([request]);
});

it('sends the visitor id, or no id, if no customer is signed in', () => {
  ClientInfo.instance.customer = undefined;
  const cond = new SearchCond();
  client(ShoppingCartRest).remove([3]);
  client(CustomerRest).receiveMessage(5, 'token', 'ios');
  client(AccountRest).historyBrowsing(1, undefined, 2);
  client(CustomerRest).getCustomer();
  client(ProductRest).list(cond);
  expect(requests.slice(0, 4)).toEqual([
    'changes POST cart/remove/900 [3]',
    'changes GET customer/receiveMessage?messageId=5&token=token&customerId=900&platform=ios',
    'reads POST myAccount/newHistoryBrowsing?currentPage=1&currencyId=2&cookieCustomerId=900',
    'reads GET customer/customerInfo/null',
  ]);
  expect(requests[4]).toBe(`reads POST product/list ${JSON.stringify(cond)}`);
  expect(cond).toMatchObject({ customerId: 900, currencyId: 2 });
});

describe('an encrypted payload', () => {
  const query = '?cookieCustomerId=900&checkedCartId=3,8';

  beforeAll(async () => {
    const kind = { name: 'RSA-OAEP', hash: 'SHA-256', modulusLength: 2048, publicExponent: new Uint8Array([1, 0, 1]) };
    const { publicKey } = await crypto.subtle.generateKey(kind, true, ['encrypt', 'decrypt']);
    const der = new Uint8Array(await crypto.subtle.exportKey('spki', publicKey));
    AppConfig.publicKey = btoa(String.fromCharCode(...der));
  });
  afterAll(() => (AppConfig.publicKey = ''));
  beforeEach(() => vi.spyOn(HttpService, 'encodeLoginInfo').mockImplementation((text) => `<${text}>`));

  it('contains the stored token at the start of the app, or the word null', () => {
    client(CustomerRest).customerInitInfo(2, 'token', 900, true, '1.0.0', 'phone');
    client(CustomerRest).customerInitInfo(undefined, undefined, undefined, false);
    const start = 'reads POST customer/customerInitInfo?';
    expect(requests).toEqual([
      `${start}currencyId=2&cookieCustomerId=900&havLoginInfo=true&version=1.0.0&model=phone <token,1>`,
      `${start}havLoginInfo=false <null,1>`,
    ]);
  });

  it('has eight fields for a sign-in, even if the password contains a comma', () => {
    vi.useFakeTimers({ now: new Date(2026, 2, 5, 9, 5, 7) });
    client(CustomerRest).login('ann@example.com', 'a,b', 'X4');
    const text = 'ann@example.com,a%2Cb,20260305090507,p,ios,p,X4,1';
    expect(requests).toEqual([`changes POST customer/login${query} <${text}>`]);
  });

  it('has ten fields for a registration, even if the names contain commas', () => {
    client(CustomerRest).register('ann@example.com', 'beads1', 'Ann, Marie', 'Lee,Jr.', true, '', 'first@example.com');
    client(CustomerRest).register('ann@example.com', 'beads1', 'Ann', 'Lee', false);
    const [first, second] = requests.map((request) => request.split('<')[1].split(','));
    expect(first[6]).toMatch(/^[0-9A-T]{24}$/);
    expect(first[6]).not.toBe(second[6]);
    const names = ['Ann Marie', 'Lee Jr.'];
    const rest = ['', 'first@example.com', '1>'];
    expect(first).toEqual(['ann@example.com', 'beads1', ...names, '1', 'ios', first[6], ...rest]);
    expect(second.slice(4)).toEqual(['0', 'ios', second[6], '', '', '1>']);
  });

  it('is not sent if it is too long to encrypt', () => {
    // a block holds 245 bytes: 212 for the password and 33 for the other fields
    const onError = vi.fn<(error: HttpError) => void>();
    const signIn = (password: string) => client(CustomerRest).login('a@b.cd', password).subscribe({ error: onError });
    signIn('x'.repeat(212));
    expect(requests).toHaveLength(1);
    signIn('x'.repeat(213));
    client(CustomerRest)
      .register('a@b.cd', 'beads1', 'Ж'.repeat(80), 'Ж'.repeat(20), true)
      .subscribe({ error: onError });
    expect(requests).toHaveLength(1);
    expect(onError).toHaveBeenCalledTimes(2);
    expect(onError).toHaveBeenLastCalledWith(expect.objectContaining({ message: 'Text too long', fatal: false }));
  });
});
