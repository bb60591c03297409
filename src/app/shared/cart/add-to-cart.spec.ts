import { provideHttpClient } from '@angular/common/http';
import { NgZone } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of, Subject, throwError } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { AddToCartResult } from '../../core/records/cart';
import { ProductCard } from '../../core/records/product-card';
import { ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { StorageService } from '../../core/storage/storage.service';
import { ToastHelper } from '../../core/toast-helper';
import { UNKNOWN_OUTCOME } from '../mutation';
import { PointTasks } from '../point-tasks.service';
import { AddToCartService } from './add-to-cart.service';

const product = { base: { id: 7, code: 'GB1' }, price: { now: 2 } } as ProductCard;
const resultWith = (state: ResponseState): AddToCartResult => ({ res: { state }, id: 70, cartCount: 1 });
const lost = throwError(() => ({ outcome: 'unknown' }) as HttpError);
const offline = throwError(() => ({ outcome: 'unsent' }) as HttpError);
const cart = (...ids: number[]) =>
  of({ zvPageData: { datas: ids.map((id) => ({ id: id * 10, qty: 3, base: { id } })), page: 1, size: 20, total: 1 } });

const FAILED = 'Failed to Add Product to Cart';
const results: string[] = [];

function setUp(rest: object): AddToCartService {
  results.length = 0;
  const toasts = { showBottom: async (message: string) => void results.push(message) };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideIonicAngular(),
      { provide: ShoppingCartRest, useValue: rest },
      { provide: ToastHelper, useValue: toasts },
      { provide: PointTasks, useValue: { reportDone: vi.fn() } },
    ],
  });
  return TestBed.inject(AddToCartService);
}

const nameOf = (state: number) => Object.entries(ResponseState).find(([, number]) => number === state)![0];
const tap = (service: AddToCartService) =>
  service.addWithToast({ productId: 7, product, qty: 1, callback: ({ res }) => results.push(nameOf(res.state)) });

it.each([
  ['success', of(resultWith(ResponseState.Success)), cart(), ['Add to cart successfully', 'Success']],
  [
    'off shelf',
    of(resultWith(ResponseState.ProductOffShelf)),
    cart(),
    ['Sorry, product has been off shelf.', 'ProductOffShelf'],
  ],
  ['refused', of(resultWith(ResponseState.SystemError)), cart(), [FAILED, 'SystemError']],
  ['offline', offline, cart(), [FAILED, 'SystemError']],
  ['lost response, in the cart', lost, cart(3, 7), ['You have {0} of this product in your shopping cart.', 'Success']],
  // the server may still add it
  ['empty response, not in the cart', of(null), cart(3), [UNKNOWN_OUTCOME, 'SystemError']],
  ['lost response, cart not available', lost, lost, [UNKNOWN_OUTCOME, 'SystemError']],
])('shows one message and calls the callback once: %s', async (_what, added, cartResponse, expected) => {
  vi.useFakeTimers();
  tap(setUp({ addToCart: () => added, getCartProduct: () => cartResponse }));
  await vi.advanceTimersByTimeAsync(1500);
  expect(results).toEqual(expected);
});

it('selects the new line once, and accepts the product again although the clock was set back', async () => {
  vi.useFakeTimers({ now: 5_000_000 });
  ClientInfo.instance.checkedItemIds = [];
  const responses: Subject<AddToCartResult>[] = [];
  const addToCart = vi.fn(() => {
    responses.push(new Subject());
    return responses.at(-1)!;
  });
  const service = setUp({ addToCart });
  tap(service);
  tap(service);
  expect([addToCart.mock.calls.length, service.isAdding(7)]).toEqual([1, true]);
  vi.setSystemTime(1_000_000);
  responses[0].next(resultWith(ResponseState.Success));
  await vi.advanceTimersByTimeAsync(1000);
  expect(service.isAdding(7)).toBe(false);
  tap(service);
  responses[1].next(resultWith(ResponseState.Success));
  await vi.advanceTimersByTimeAsync(1000);
  expect(ClientInfo.instance.checkedItemIds).toEqual([70]);
});

it("renders the button again when it is enabled, also after a tap outside of Angular's zone", async () => {
  vi.useFakeTimers();
  const service = setUp({ addToCart: () => of(resultWith(ResponseState.Success)) });
  const zone = TestBed.inject(NgZone);
  let isDisabled = true;
  zone.onMicrotaskEmpty.subscribe(() => (isDisabled = service.isAdding(7)));
  zone.runOutsideAngular(() => tap(service));
  await vi.advanceTimersByTimeAsync(1500);
  expect(isDisabled).toBe(false);
});

it('stores the id of the visitor after an add', async () => {
  ClientInfo.instance.cookieCustomerId = 9_000_001;
  tap(setUp({ addToCart: () => of(resultWith(ResponseState.Success)) }));
  await vi.waitFor(() => expect(results).toContain('Success'));
  expect(await TestBed.inject(StorageService).getCookieCustomerId()).toBe(9_000_001);
});

it("does not take the customer's id for the visitor's", async () => {
  const { instance } = ClientInfo;
  instance.customer = { id: 5, firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com' };
  instance.cookieCustomerId = 9_000_001;
  tap(setUp({ addToCart: () => of({ ...resultWith(ResponseState.Success), cartCustomerId: 5 }) }));
  await vi.waitFor(() => expect(results).toContain('Success'));
  expect(instance.cookieCustomerId).toBe(9_000_001);
});

it('does not change the cart count or visitor id if the customer has signed out meanwhile', async () => {
  const { instance } = ClientInfo;
  instance.customer = { id: 5, firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com' };
  const added = new Subject<AddToCartResult>();
  tap(setUp({ addToCart: () => added }));
  instance.customer = undefined;
  added.next({ ...resultWith(ResponseState.Success), cartCustomerId: 5 });
  await vi.waitFor(() => expect(results).toEqual(['Success']));
  expect([instance.cartNum, instance.cookieCustomerId]).toEqual([0, undefined]);
});
