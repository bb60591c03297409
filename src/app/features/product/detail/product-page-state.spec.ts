import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of, Subject } from 'rxjs';
import { HttpError } from '../../../core/http/http-error';
import { ProductCard } from '../../../core/records/product-card';
import { ProductDetailOtherResult, ProductDetailResult } from '../../../core/records/product-detail';
import { ResponseState } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { AddToCartService } from '../../../shared/cart/add-to-cart.service';
import { ProductPageState } from './product-page-state';

const card = (id: number, change = {}) =>
  ({ base: { id, code: `GB${id}`, display: true, image: `${id}.webp`, ...change }, price: { now: id } }) as ProductCard;
const productResponse = (id: number, change: Partial<ProductDetailResult> = {}): ProductDetailResult => ({
  product: card(id),
  images: [],
  originalImges: [`${id}.webp`],
  ...change,
});
const detailResponse = (id: number) =>
  ({ product: { totalReview: id }, collectives: [{ productId: id }] }) as unknown as ProductDetailOtherResult;

/** Creates the state of a page. Requests stay pending until `respond()` or `failRequest()` is called with their name. */
function setUp(opened: Partial<Parameters<ProductPageState['init']>[0]> = {}) {
  const requests = new Map<string, Subject<unknown>>();
  const createRequest = (name: string) => (id: number) => {
    const request = new Subject<unknown>();
    requests.set(`${name} ${id}`, request);
    return request;
  };
  const rest = {
    newDetail: vi.fn(createRequest('product')),
    newDetailOther: vi.fn(createRequest('details')),
    newDetailData: vi.fn(createRequest('recommendations')),
    newDetailOtherData: vi.fn(createRequest('extras')),
    componentProducts: vi.fn(() => of({ collectives: [], pwSpecs: [], packingWay: [] })),
  };
  const cart = { addWithBubble: vi.fn(), isAdding: () => false };
  TestBed.configureTestingModule({
    providers: [
      ProductPageState,
      provideIonicAngular(),
      { provide: ProductRest, useValue: rest },
      { provide: AddToCartService, useValue: cart },
    ],
  });
  const state = TestBed.inject(ProductPageState);
  state.init({ card: card(1), productId: 1, rePid: 0, ...opened });
  const respond = (name: string, value: unknown) => {
    requests.get(name)!.next(value);
    requests.get(name)!.complete();
  };
  const failRequest = (name: string) => {
    const error: Partial<HttpError> = { fatal: true };
    requests.get(name)!.error(error);
    return error;
  };
  const open = (id: number) => {
    respond(`product ${id}`, productResponse(id));
    respond(`details ${id}`, detailResponse(id));
  };
  /** Returns the shown product, its price, and the product that "Add To Cart" adds, if any. */
  const snapshot = () => {
    cart.addWithBubble.mockClear();
    state.add();
    const [order] = cart.addWithBubble.mock.lastCall ?? [];
    return [state.product.base.id, state.price.now, order?.productId];
  };
  return { state, rest, cart, respond, failRequest, open, snapshot };
}

it('shows the record from the list at once, and can add it to the cart when both responses have arrived', () => {
  const { state, respond, snapshot } = setUp();
  expect([snapshot(), state.offer!.originalImges]).toEqual([[1, 1, undefined], ['1.webp']]);
  state.qty = 12;
  respond('product 1', productResponse(1));
  expect(snapshot()).toEqual([1, 1, undefined]);
  respond('details 1', detailResponse(1));
  expect([snapshot(), state.qty]).toEqual([[1, 1, 1], 12]);
});

it('shows a product that is no longer sold, even without a price', () => {
  const { state, respond } = setUp({ card: undefined });
  respond('product 1', productResponse(1, { product: { ...card(1, { display: false }), price: {} } as ProductCard }));
  respond('details 1', detailResponse(1));
  expect([state.hasFailed, state.product.base.id]).toEqual([false, 1]);
});

it('keeps the product until both responses for another variant have arrived', () => {
  const { state, rest, respond, failRequest, open, snapshot } = setUp();
  open(1);
  state.chooseVariant('packageProducts', 2);
  respond('product 2', productResponse(2));
  expect(snapshot()).toEqual([1, 1, undefined]);
  expect(failRequest('details 2').isHandled).toBeFalsy();
  expect(snapshot()).toEqual([1, 1, 1]);

  state.chooseVariant('collectives', 3);
  state.chooseVariant('pwSpecs', 4);
  open(3);
  expect(snapshot()).toEqual([1, 1, undefined]);
  open(4);
  expect(snapshot()).toEqual([4, 4, 4]);
  expect(rest.componentProducts.mock.calls).toEqual([
    [2, 3],
    [3, 0],
    [4, 2],
  ]);
});

it('removes recommendations and extras when another variant is shown', () => {
  const { state, respond, open } = setUp();
  open(1);
  respond('extras 1', { sellRaking: 1 });
  state.chooseVariant('pwSpecs', 2);
  open(2);
  expect(state.extras.value).toBeUndefined();
  respond('recommendations 1', { similarProducts: [card(1)] });
  respond('extras 2', {});
  expect([state.recommendations.value, state.extras.value]).toEqual([undefined, {}]);
});

it('reports an error of the first load by `hasFailed`, and can be loaded again', () => {
  const { state, failRequest, open } = setUp({ card: undefined });
  expect([failRequest('product 1').isHandled, state.hasFailed, state.offer]).toEqual([true, true, undefined]);
  state.reload();
  open(1);
  expect([state.hasFailed, state.product.base.id]).toEqual([false, 1]);
});

it('removes the product at once when the currency changes, and for another customer if the reload fails', () => {
  const { state, respond, failRequest, open, snapshot } = setUp();
  open(1);
  respond('extras 1', {});
  state.reloadForSession();
  expect(snapshot()).toEqual([1, 1, undefined]);
  open(1);
  expect(snapshot()).toEqual([1, 1, 1]);

  ClientInfo.instance.currency = { ...ClientInfo.instance.currency, id: 2 };
  state.qty = 12;
  state.reloadForSession();
  expect([state.offer, state.extras.value]).toEqual([undefined, undefined]);
  open(1);
  expect(state.qty).toBe(12);
  state.reloadForSession();
  expect(state.offer).toBeDefined();
  failRequest('details 1');
  expect([state.offer, state.hasFailed]).toEqual([undefined, true]);
});

it('reloads the prices for another customer, also when the customer cancels a switch to a variant meanwhile', () => {
  const { state, open, snapshot } = setUp();
  open(1);
  state.reloadForSession();
  state.chooseVariant('collectives', 2);
  state.chooseVariant('collectives', 1);
  open(1);
  expect(snapshot()).toEqual([1, 1, 1]);
});

it('requests new prices after a promotion has ended until a response arrives, but only while the page is visible', () => {
  vi.useFakeTimers();
  const { state, rest, respond, failRequest } = setUp();
  const openWith = (promoteSeconds: number) => {
    respond('product 1', productResponse(1, { product: { ...card(1), price: { now: 1, promotion: true } } }));
    respond('details 1', { ...detailResponse(1), promoteType: 1, promoteSeconds });
  };
  const countRequests = () => {
    state.reloadIfOutdated();
    return rest.newDetail.mock.calls.length;
  };
  openWith(60);
  expect(countRequests()).toBe(1);
  vi.advanceTimersByTime(60_000);
  expect([countRequests(), failRequest('product 1').isHandled]).toEqual([2, true]);
  state.isPageHidden = true;
  vi.advanceTimersByTime(60_000);
  expect(countRequests()).toBe(2);
  state.isPageHidden = false;
  expect(countRequests()).toBe(3);
  openWith(-5);
  expect([countRequests(), state.promotionEnd]).toEqual([3, undefined]);
});

it.each([
  ['banned in the country', productResponse(1, { countryEmbargoProduct: true })],
  ['an imitation', productResponse(1, { product: card(1, { isImitationBrand: true }) })],
])('calls `onForbidden` when the product is %s', (_, response) => {
  const { state, respond } = setUp();
  state.onForbidden = vi.fn();
  respond('product 1', response);
  expect(state.onForbidden).toHaveBeenCalledWith('GB1');
});

it('reloads the prices when the discount has changed after adding to the cart', () => {
  const { state, rest, cart, open } = setUp();
  open(1);
  const add = (batchDiscount: number) => {
    state.qty = 50;
    state.add();
    cart.addWithBubble.mock.lastCall![0].callback({ res: { state: ResponseState.Success }, batchDiscount });
    return [rest.newDetail.mock.calls.length, state.qty, ClientInfo.instance.batchDiscount];
  };
  expect([add(0), add(8)]).toEqual([
    [1, 50, 0],
    [2, 1, 8],
  ]);
});

it('no longer adds to the replacements of an order after a switch to a variant', () => {
  const { state, rest, open } = setUp({ replaceOrdeId: '55' });
  open(1);
  expect([rest.newDetail.mock.calls[0], state.isReplacement]).toEqual([[1, 0, 0, 1], true]);
  state.chooseVariant('pwSpecs', 2);
  open(2);
  expect([rest.newDetail.mock.calls[1], state.isReplacement]).toEqual([[2, 0, 0, 0], false]);
});
