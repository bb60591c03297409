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
import { clampReplacementQty } from './replacement-qty';
import { variantRows } from './variant-rows';

const card = (base = {}, change: Partial<ProductCard> = {}) =>
  ({ base: { id: 7, display: true, ...base }, price: { now: 2 }, ...change }) as ProductCard;

class TestPurchase extends Purchase {
  override reload = vi.fn();
  protected override loadVariant = vi.fn();
}

function setup(product = card(), qty = 2) {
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
  const toast = vi.spyOn(ToastHelper.prototype, 'showBottom').mockResolvedValue();
  const purchase = TestBed.runInInjectionContext(() => new TestPurchase());
  Object.assign(purchase, { offer: { product } as Offer, qty });
  const onSuccess = vi.fn();
  const sentQuantities = () => (rest.selectReplacement.mock.calls as unknown[][]).map(([, , total]) => total);
  const messages = () => toast.mock.calls.map(([message]) => message);
  return { purchase, cart, rest, onSuccess, sentQuantities, messages };
}

it('reduces the quantity to the stock, and updates the customer discount', () => {
  const { purchase, cart, onSuccess } = setup();
  purchase.add({ onSuccess });
  const [{ callback, ...order }] = cart.addWithBubble.mock.calls[0];
  expect(order).toMatchObject({ productId: 7, qty: 2, isDetail: true });
  const { StockNotEnough, Success } = ResponseState;
  callback({ res: { state: StockNotEnough }, stock: 9, reCartProductQty: 4 });
  expect(purchase.qty).toBe(5);
  // a quantity that was changed meanwhile stays
  callback({ res: { state: StockNotEnough }, stock: 0 });
  expect(purchase.qty).toBe(5);
  purchase.add();
  cart.addWithBubble.mock.lastCall![0].callback({ res: { state: StockNotEnough }, stock: 0 });
  expect(purchase.qty).toBe(1);
  expect(onSuccess).not.toHaveBeenCalled();
  callback({ res: { state: Success }, stock: 9, batchDiscount: 8 });
  expect([purchase.qty, ClientInfo.instance.batchDiscount, onSuccess.mock.calls.length]).toEqual([1, 8, 1]);
});

it('reduces the quantity to what can still be added, also if the server counts what is in the cart already', () => {
  const { purchase, cart } = setup(undefined, 80);
  const qtyAfterRefusal = () => {
    purchase.add();
    const refusal = { res: { state: ResponseState.StockNotEnough }, stock: 60, reCartProductQty: 40 };
    cart.addWithBubble.mock.lastCall![0].callback(refusal);
    return purchase.qty;
  };
  expect([qtyAfterRefusal(), qtyAfterRefusal()]).toEqual([60, 20]);
});

it('adds nothing while another variant is loading, until the shown one is chosen again', () => {
  const { purchase, cart } = setup();
  purchase.chooseVariant('pwSpecs', 8);
  purchase.add();
  expect(cart.addWithBubble).not.toHaveBeenCalled();
  purchase.chooseVariant('pwSpecs', 7);
  purchase.add();
  expect(cart.addWithBubble).toHaveBeenCalledOnce();
});

it('offers the package size when the server sends no variants', () => {
  const none = { collectives: null, pwSpecs: null, packingWay: null, packageProducts: null };
  const rows = variantRows({ product: card(), ...none } as unknown as Offer);
  expect(rows.map(({ name }) => name)).toEqual(['packageProducts']);
});

describe('adding a replacement for an order', () => {
  it('sends the new quantity, also after it was changed on another page', () => {
    const { purchase, rest, onSuccess, sentQuantities, messages } = setup();
    purchase.replacements.orderId = '55';
    purchase.add({ onSuccess });
    rest.getUpdateReplaceListInfo.mockReturnValue(of({ replaceCartQty: 12 }));
    purchase.add({ onSuccess });
    expect([sentQuantities(), onSuccess.mock.calls.length, ClientInfo.instance.batchDiscount]).toEqual([[5, 14], 2, 8]);
    expect(messages()).toEqual(Array(2).fill('Add to cart successfully'));
  });

  it.each<[string, SelectReplacementResult, string, number]>([
    [
      'stock too low',
      { message: 'ERROR_PRODUCT_QTY_NOT_ENOUGH', currentStock: 4 },
      'Sorry, product only have 4 units in stock.',
      1,
    ],
    ['no stock', { message: 'ERROR_PRODUCT_QTY_NOT_ENOUGH' }, 'Sorry, product only have 0 units in stock.', 1],
    ['another reason', { message: 'ERROR_ORDER_CLOSED' }, 'Failed to Add Product to Cart', 2],
  ])('shows why the server refuses a replacement: %s', (_, response, message, qty) => {
    const { purchase, rest, onSuccess, messages } = setup();
    rest.selectReplacement.mockReturnValue(of(response));
    purchase.replacements.orderId = '55';
    purchase.add({ onSuccess });
    expect([messages(), purchase.qty, onSuccess.mock.calls.length]).toEqual([[message], qty, 0]);
  });

  it('sends nothing and shows the stock when all of it is already chosen', () => {
    const { purchase, onSuccess, sentQuantities, messages } = setup(card({ isPremium: true }, { p3StockQty: 3 }));
    purchase.replacements.orderId = '55';
    purchase.add({ onSuccess });
    expect([sentQuantities(), onSuccess.mock.calls.length]).toEqual([[], 0]);
    expect(messages()).toEqual(['Sorry, product only have 3 units in stock.']);
  });

  it.each([
    ['was added', 5, ['Add to cart successfully'], 1],
    ['was not added', 3, [], 0],
  ])('finds out after a lost response that the product %s', (_, loadedQty, expectedMessages, times) => {
    const { purchase, rest, onSuccess, messages } = setup();
    rest.selectReplacement.mockReturnValue(throwError(() => ({ outcome: 'unknown' }) as HttpError));
    rest.getUpdateReplaceListInfo.mockReturnValueOnce(of({ replaceCartQty: 3 }));
    rest.getUpdateReplaceListInfo.mockReturnValue(of({ replaceCartQty: loadedQty }));
    purchase.replacements.orderId = '55';
    purchase.add({ onSuccess });
    expect([messages(), onSuccess.mock.calls.length]).toEqual([expectedMessages, times]);
  });

  it.each([
    ['plain', {}, 2, 2],
    ['premium, raised to the minimum', { isPremium: true }, 2, 5],
    ['premium, within the stock', { isPremium: true }, 7, 7],
    ['premium, lowered to the stock', { isPremium: true }, 10, 8],
  ])('returns the possible quantity: %s', (_, base, qty, expected) => {
    expect(clampReplacementQty(card({ finalMinOrderQty: 5, ...base }, { p3StockQty: 8 }), qty)).toBe(expected);
  });

  it('does not limit the quantity when the server sends no stock', () => {
    expect(clampReplacementQty(card({ isPremium: true }), 10)).toBe(10);
  });
});
