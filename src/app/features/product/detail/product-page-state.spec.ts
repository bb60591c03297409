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
const first = (id: number, change: Partial<ProductDetailResult> = {}): ProductDetailResult => ({
  product: card(id),
  images: [],
  originalImges: [`${id}.webp`],
  ...change,
});
const more = (id: number) =>
  ({ product: { totalReview: id }, collectives: [{ productId: id }] }) as unknown as ProductDetailOtherResult;

/** The shop answers when it is told to. */
function begin(opened: Partial<Parameters<ProductPageState['begin']>[0]> = {}) {
  const asked = new Map<string, Subject<unknown>>();
  const ask = (name: string) => (id: number) => {
    const answer = new Subject<unknown>();
    asked.set(`${name} ${id}`, answer);
    return answer;
  };
  const rest = {
    newDetail: vi.fn(ask('first')),
    newDetailOther: vi.fn(ask('more')),
    newDetailData: vi.fn(ask('strips')),
    newDetailOtherData: vi.fn(ask('extras')),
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
  const visit = TestBed.inject(ProductPageState);
  visit.begin({ card: card(1), productId: 1, rePid: 0, ...opened });
  const answer = (name: string, value: unknown) => {
    asked.get(name)!.next(value);
    asked.get(name)!.complete();
  };
  const fail = (name: string) => {
    const failure: Partial<HttpError> = { fatal: true };
    asked.get(name)!.error(failure);
    return failure;
  };
  const open = (id: number) => {
    answer(`first ${id}`, first(id));
    answer(`more ${id}`, more(id));
  };
  /** What is shown, what it costs, and what would be bought. */
  const state = () => {
    cart.addWithBubble.mockClear();
    visit.add();
    const [order] = cart.addWithBubble.mock.lastCall ?? [];
    return [visit.product.base.id, visit.price.now, order?.productId];
  };
  return { visit, rest, cart, answer, fail, open, state };
}

it('shows what the list knew at once, and sells it once all has come', () => {
  const { visit, answer, state } = begin();
  expect([state(), visit.offer!.originalImges]).toEqual([[1, 1, undefined], ['1.webp']]);
  visit.qty = 12;
  answer('first 1', first(1));
  expect(state()).toEqual([1, 1, undefined]);
  answer('more 1', more(1));
  expect([state(), visit.qty]).toEqual([[1, 1, 1], 12]);
});

it('stays with its product until all of the next has come', () => {
  const { visit, rest, answer, fail, open, state } = begin();
  open(1);
  visit.choose('packageProducts', 2);
  answer('first 2', first(2));
  expect(state()).toEqual([1, 1, undefined]);
  expect(fail('more 2').isHandled).toBeFalsy();
  expect(state()).toEqual([1, 1, 1]);

  visit.choose('collectives', 3);
  visit.choose('pwSpecs', 4);
  open(3);
  expect(state()).toEqual([1, 1, undefined]);
  open(4);
  expect(state()).toEqual([4, 4, 4]);
  expect(rest.componentProducts.mock.calls).toEqual([
    [2, 3],
    [3, 0],
    [4, 2],
  ]);
});

it('keeps nothing of another product', () => {
  const { visit, answer, open } = begin();
  open(1);
  answer('extras 1', { sellRaking: 1 });
  visit.choose('pwSpecs', 2);
  open(2);
  expect(visit.extras.value).toBeUndefined();
  answer('strips 1', { similarProducts: [card(1)] });
  answer('extras 2', {});
  expect([visit.recommendations.value, visit.extras.value]).toEqual([undefined, {}]);
});

it('can be loaded again, and says itself that it has failed', () => {
  const { visit, fail, open } = begin({ card: undefined });
  expect([fail('first 1').isHandled, visit.hasFailed, visit.offer]).toEqual([true, true, undefined]);
  visit.reload();
  open(1);
  expect([visit.hasFailed, visit.product.base.id]).toEqual([false, 1]);
});

it('shows no amount in another currency, and nothing to another customer that it can not tell anew', () => {
  const { visit, answer, fail, open, state } = begin();
  open(1);
  answer('extras 1', {});
  visit.reloadForSession();
  expect(state()).toEqual([1, 1, undefined]);
  open(1);
  expect(state()).toEqual([1, 1, 1]);

  ClientInfo.instance.currency = { ...ClientInfo.instance.currency, id: 2 };
  visit.qty = 12;
  visit.reloadForSession();
  expect([visit.offer, visit.extras.value]).toEqual([undefined, undefined]);
  open(1);
  expect(visit.qty).toBe(12);
  visit.reloadForSession();
  expect(visit.offer).toBeDefined();
  fail('more 1');
  expect([visit.offer, visit.hasFailed]).toEqual([undefined, true]);
});

it('tells the prices for a new customer also when a variant was called off meanwhile', () => {
  const { visit, open, state } = begin();
  open(1);
  visit.reloadForSession();
  visit.choose('collectives', 2);
  visit.choose('collectives', 1);
  open(1);
  expect(state()).toEqual([1, 1, 1]);
});

it('asks for the price after a promotion until it comes, and not when the shop says that it is over', () => {
  vi.useFakeTimers();
  const { visit, rest, answer, fail } = begin();
  const openWith = (promoteSeconds: number) => {
    answer('first 1', first(1, { product: { ...card(1), price: { now: 1, promotion: true } } }));
    answer('more 1', { ...more(1), promoteType: 1, promoteSeconds });
  };
  const asked = () => {
    visit.refresh();
    return rest.newDetail.mock.calls.length;
  };
  openWith(60);
  expect(asked()).toBe(1);
  vi.advanceTimersByTime(60_000);
  expect([asked(), fail('first 1').isHandled]).toEqual([2, true]);
  visit.isPageHidden = true;
  vi.advanceTimersByTime(60_000);
  expect(asked()).toBe(2);
  visit.isPageHidden = false;
  expect(asked()).toBe(3);
  openWith(-5);
  expect([asked(), visit.promotionEnd]).toEqual([3, undefined]);
});

it.each([
  ['banned in the country', first(1, { countryEmbargoProduct: true })],
  ['an imitation', first(1, { product: card(1, { isImitationBrand: true }) })],
])('gives way when the product is %s', (_, answered) => {
  const { visit, answer } = begin();
  visit.onForbidden = vi.fn();
  answer('first 1', answered);
  expect(visit.onForbidden).toHaveBeenCalledWith('GB1');
});

it('asks for new prices when an add has changed the discount', () => {
  const { visit, rest, cart, open } = begin();
  open(1);
  const add = (batchDiscount: number) => {
    visit.qty = 50;
    visit.add();
    cart.addWithBubble.mock.lastCall![0].callback({ res: { state: ResponseState.Success }, batchDiscount });
    return [rest.newDetail.mock.calls.length, visit.qty, ClientInfo.instance.batchDiscount];
  };
  expect([add(0), add(8)]).toEqual([
    [1, 50, 0],
    [2, 1, 8],
  ]);
});

it('leaves the replacements of an order with the first variant', () => {
  const { visit, rest, open } = begin({ replaceOrdeId: '55' });
  open(1);
  expect([rest.newDetail.mock.calls[0], visit.isReplacement]).toEqual([[1, 0, 0, 1], true]);
  visit.choose('pwSpecs', 2);
  open(2);
  expect([rest.newDetail.mock.calls[1], visit.isReplacement]).toEqual([[2, 0, 0, 0], false]);
});
