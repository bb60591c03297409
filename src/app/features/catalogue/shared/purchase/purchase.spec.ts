import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Observable, of, throwError } from 'rxjs';
import { HttpError } from '../../../../core/http/http-error';
import { ProductCard } from '../../../../core/records/product-card';
import { SelectReplacementResult } from '../../../../core/records/replacement';
import { ResponseState } from '../../../../core/response-state';
import { ReplacementRest } from '../../../../core/rest/replacement-rest';
import { ClientInfo } from '../../../../core/session/client-info';
import { ToastHelper } from '../../../../core/toast-helper';
import { AddToCartService } from '../../../../shared/cart/add-to-cart.service';
import { Offer } from './offer';
import { Purchase } from './purchase';
import { replacementQty } from './replacement-qty';
import { variantRows } from './variant-rows';

const card = (base = {}, change: Partial<ProductCard> = {}) =>
  ({ base: { id: 7, display: true, ...base }, price: { now: 2 }, ...change }) as ProductCard;

class Bought extends Purchase {
  override reload = vi.fn();
  protected override load = vi.fn();
}

function buy(product = card(), qty = 2) {
  const cart = { addWithBubble: vi.fn(), addWithToast: vi.fn(), isAdding: () => false };
  const rest = {
    selectReplacement: vi.fn((): Observable<SelectReplacementResult> => of({ batchDiscount: 8 })),
    getUpdateReplaceListInfo: vi.fn(() => of({ replaceCartQty: 3 })),
  };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      { provide: AddToCartService, useValue: cart },
      { provide: ReplacementRest, useValue: rest },
    ],
  });
  const told = vi.spyOn(ToastHelper.prototype, 'showBottom').mockResolvedValue();
  const purchase = TestBed.runInInjectionContext(() => new Bought());
  Object.assign(purchase, { offer: { product } as Offer, qty });
  const done = vi.fn();
  const sent = () => (rest.selectReplacement.mock.calls as unknown[][]).map(([, , total]) => total);
  const messages = () => told.mock.calls.map(([message]) => message);
  return { purchase, cart, rest, done, sent, messages };
}

it('offers what is left when the shop has less, and takes a new discount over', () => {
  const { purchase, cart, done } = buy();
  purchase.add({ onSuccess: done });
  const [{ callback, ...order }] = cart.addWithBubble.mock.calls[0];
  expect(order).toMatchObject({ productId: 7, qty: 2, isDetail: true });
  const { StockNotEnough, Success } = ResponseState;
  callback({ res: { state: StockNotEnough }, stock: 9, reCartProductQty: 4 });
  expect(purchase.qty).toBe(5);
  // whoever has thought of another number meanwhile keeps it
  callback({ res: { state: StockNotEnough }, stock: 0 });
  expect(purchase.qty).toBe(5);
  purchase.add();
  cart.addWithBubble.mock.lastCall![0].callback({ res: { state: StockNotEnough }, stock: 0 });
  expect(purchase.qty).toBe(1);
  expect(done).not.toHaveBeenCalled();
  callback({ res: { state: Success }, stock: 9, batchDiscount: 8 });
  expect([purchase.qty, ClientInfo.instance.batchDiscount, done.mock.calls.length]).toEqual([1, 8, 1]);
});

it('adds nothing while another variant is coming, unless the customer stays with the one shown', () => {
  const { purchase, cart } = buy();
  purchase.choose('pwSpecs', 8);
  purchase.add();
  expect(cart.addWithBubble).not.toHaveBeenCalled();
  purchase.choose('pwSpecs', 7);
  purchase.add();
  expect(cart.addWithBubble).toHaveBeenCalledOnce();
});

it('has its package size to choose from when the shop sends no lists of variants', () => {
  const none = { collectives: null, pwSpecs: null, packingWay: null, packageProducts: null };
  const rows = variantRows({ product: card(), ...none } as unknown as Offer);
  expect(rows.map(({ name }) => name)).toEqual(['packageProducts']);
});

describe('substitutes for an order', () => {
  it('sends new totals, also when their number was changed elsewhere', () => {
    const { purchase, rest, done, sent, messages } = buy();
    purchase.replacements.orderId = '55';
    purchase.add({ onSuccess: done });
    rest.getUpdateReplaceListInfo.mockReturnValue(of({ replaceCartQty: 12 }));
    purchase.add({ onSuccess: done });
    expect([sent(), done.mock.calls.length, ClientInfo.instance.batchDiscount]).toEqual([[5, 14], 2, 8]);
    expect(messages()).toEqual(Array(2).fill('Add to cart successfully'));
  });

  it.each<[string, SelectReplacementResult, string, number]>([
    [
      'some left',
      { message: 'ERROR_PRODUCT_QTY_NOT_ENOUGH', currentStock: 4 },
      'Sorry, product only have 4 units in stock.',
      1,
    ],
    ['none left', { message: 'ERROR_PRODUCT_QTY_NOT_ENOUGH' }, 'Sorry, product only have 0 units in stock.', 1],
    ['another reason', { message: 'ERROR_ORDER_CLOSED' }, 'Failed to Add Product to Cart', 2],
  ])('is refused: %s', (_, answer, message, qty) => {
    const { purchase, rest, done, messages } = buy();
    rest.selectReplacement.mockReturnValue(of(answer));
    purchase.replacements.orderId = '55';
    purchase.add({ onSuccess: done });
    expect([messages(), purchase.qty, done.mock.calls.length]).toEqual([[message], qty, 0]);
  });

  it('does not call it an add when the stock has been chosen already', () => {
    const { purchase, done, sent, messages } = buy(card({ isPremium: true }, { p3StockQty: 3 }));
    purchase.replacements.orderId = '55';
    purchase.add({ onSuccess: done });
    expect([sent(), done.mock.calls.length]).toEqual([[], 0]);
    expect(messages()).toEqual(['Sorry, product only have 3 units in stock.']);
  });

  it.each([
    ['was done all the same', 5, ['Add to cart successfully'], 1],
    ['was lost, as the customer has heard', 3, [], 0],
  ])('looks again after a lost answer: it %s', (_, held, told, times) => {
    const { purchase, rest, done, messages } = buy();
    rest.selectReplacement.mockReturnValue(throwError(() => ({ outcome: 'unknown' }) as HttpError));
    rest.getUpdateReplaceListInfo.mockReturnValueOnce(of({ replaceCartQty: 3 }));
    rest.getUpdateReplaceListInfo.mockReturnValue(of({ replaceCartQty: held }));
    purchase.replacements.orderId = '55';
    purchase.add({ onSuccess: done });
    expect([messages(), done.mock.calls.length]).toEqual([told, times]);
  });

  it.each([
    ['plain', {}, 2, 2],
    ['premium, raised to its least', { isPremium: true }, 2, 5],
    ['premium, within its stock', { isPremium: true }, 7, 7],
    ['premium, lowered to its stock', { isPremium: true }, 10, 8],
  ])('knows the quantity: %s', (_, base, qty, expected) => {
    expect(replacementQty(card({ finalMinOrderQty: 5, ...base }, { p3StockQty: 8 }), qty)).toBe(expected);
  });

  it('knows no limit where the shop names none', () => {
    expect(replacementQty(card({ isPremium: true }), 10)).toBe(10);
  });
});
