import { TestBed } from '@angular/core/testing';
import { Observable, of, Subject, throwError } from 'rxjs';
import { ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { CartContent } from './cart-content.service';
import { CartGift } from './cart-gift.service';

it.each<[string, Observable<unknown>, boolean]>([
  ['the totals still name the gift', of({ state: 1, data: 5 }), false],
  ['the first response is lost', throwError(() => ({ outcome: 'unknown' })), false],
  ['the server rejects the change', of({ state: 500 }), true],
])('keeps a free gift deselected unless the server rejects that: %s', async (_, response, isSelected) => {
  vi.useFakeTimers();
  ClientInfo.instance.giftChoice = undefined;
  const loaded$ = new Subject<string>();
  const gift = { base: { id: 5 }, price: { now: 0 }, stockQty: 3, activityId: 70 };
  const statistic = { productTotalAmount: 100, giftProductId: 5 };
  const content = {
    loaded$,
    statistic,
    lastListPage: { giftActivity: [{ minPrice: 50, products: [gift] }] },
    fetchStatistic: () => of(statistic),
    loadCartStatis: () => queueMicrotask(() => loaded$.next('sums')),
  };
  const addGiftToCart = vi.fn(() => of<unknown>({ state: 0, data: 5 })).mockReturnValueOnce(response);
  TestBed.configureTestingModule({
    providers: [
      CartGift,
      { provide: CartContent, useValue: content },
      { provide: ShoppingCartRest, useValue: { addGiftToCart } },
      { provide: ToastHelper, useValue: { show: vi.fn() } },
    ],
  });
  const gifts = TestBed.inject(CartGift);
  expect(gifts.checkedGiftProduct).toBe(true);
  gifts.clickCheckedGiftProduct();
  await vi.advanceTimersByTimeAsync(3000);
  loaded$.next('sums');
  expect(gifts.checkedGiftProduct).toBe(isSelected);
});

it.each([
  ['never name it', undefined],
  ['always say 0', 0],
])('adds a gift once for each loaded cart and removes it on a tap, also if the totals %s', async (_, giftProductId) => {
  ClientInfo.instance.giftChoice = undefined;
  const loaded$ = new Subject<string>();
  const gift = { base: { id: 5 }, price: { now: 0 }, stockQty: 3, activityId: 70 };
  const other = { ...gift, base: { id: 4 } };
  const content = {
    loaded$,
    statistic: { productTotalAmount: 100, giftProductId },
    // the customer chose the second gift at an earlier visit
    lastListPage: { giftActivity: [{ minPrice: 50, products: [other, gift] }], giftProductId: 5 },
    fetchStatistic: () => of({}),
    loadCartStatis: () => queueMicrotask(() => loaded$.next('sums')),
  };
  const addGiftToCart = vi.fn(() => of({ state: ResponseState.Success, data: 9 }));
  TestBed.configureTestingModule({
    providers: [
      CartGift,
      { provide: CartContent, useValue: content },
      { provide: ShoppingCartRest, useValue: { addGiftToCart } },
    ],
  });
  const gifts = TestBed.inject(CartGift);
  await vi.waitFor(() => expect(addGiftToCart).toHaveBeenCalled());
  await new Promise((resolve) => setTimeout(resolve));
  expect(gifts.checkedGiftProduct).toBe(true);
  // the server may have dropped the gift meanwhile
  loaded$.next('cart');
  await new Promise((resolve) => setTimeout(resolve));
  expect(gifts.checkedGiftProduct).toBe(true);
  gifts.clickCheckedGiftProduct();
  await new Promise((resolve) => setTimeout(resolve));
  expect(gifts.checkedGiftProduct).toBe(false);
  expect(addGiftToCart.mock.calls).toEqual([
    [5, 70, true],
    [5, 70, true],
    [5, 70, false],
  ]);
});

it('adds a gift before the order if the totals name one that is not in the cart', async () => {
  ClientInfo.instance.giftChoice = undefined;
  const gift = { base: { id: 5 }, price: { now: 0 }, stockQty: 3, activityId: 70 };
  const content = {
    loaded$: new Subject<string>(),
    statistic: { productTotalAmount: 100, giftProductId: 5 },
    lastListPage: { giftActivity: [{ minPrice: 50, products: [gift] }] },
  };
  let lineId: number | undefined;
  const rest = {
    addGiftToCart: () => of({ state: ResponseState.Success, data: (lineId = 9) }),
    checkGift: () => of({ state: ResponseState.Success, data: lineId }),
  };
  TestBed.configureTestingModule({
    providers: [
      CartGift,
      { provide: CartContent, useValue: content },
      { provide: ShoppingCartRest, useValue: rest },
      { provide: ToastHelper, useValue: Object.create(ToastHelper.prototype) },
    ],
  });
  expect(await TestBed.inject(CartGift).checkGift()).toEqual({ lineId: 9 });
});
