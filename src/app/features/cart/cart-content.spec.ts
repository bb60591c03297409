import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { CartInfoResult, CartLine, CartProductResult, CartStatistic } from '../../core/records/cart';
import { CartInfoRequest, CartProductRequest } from '../../core/records/requests';
import { Customer } from '../../core/records/session';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { CartContent } from './cart-content.service';

const info = ClientInfo.instance;

/** Both requests of one load. */
interface Asked {
  info: CartInfoRequest;
  page: CartProductRequest;
  answer(lineIds: number[], total?: number, more?: Partial<CartInfoResult>, line?: Partial<CartLine>): void;
  fail(): void;
}

let asked: Asked[];
let content: CartContent;
const getCartStatistic = vi.fn(() => new Subject<CartStatistic>());

beforeEach(() => {
  asked = [];
  getCartStatistic.mockClear();
  info.cookieCustomerId = 9_000_001;
  let infoRequest: CartInfoRequest;
  let infos = new Subject<CartInfoResult>();
  const rest = {
    getCartStatistic,
    getSensitiveProductIds: () => new Subject<number[]>(),
    getCartInfo: (request: CartInfoRequest) => {
      infoRequest = request;
      return (infos = new Subject());
    },
    getCartProduct: (page: CartProductRequest) => {
      const pages = new Subject<CartProductResult>();
      const own = infos;
      const answer: Asked['answer'] = (ids, total = ids.length, more, line) => {
        const datas = ids.map((id) => ({ id, qty: 1, base: {}, price: { now: 1 }, ...line }) as CartLine);
        pages.next({ zvPageData: { datas, page: page.page, size: 2, total }, totalQty: total });
        pages.complete();
        own.next({ showState: total > 0, totalQty: total, productQty: total, allZvCartIds: [1, 2, 3], ...more });
        own.complete();
      };
      asked.push({ info: infoRequest, page, answer, fail: () => pages.error({ outcome: 'unknown' }) });
      return pages;
    },
  };
  TestBed.configureTestingModule({ providers: [CartContent, { provide: ShoppingCartRest, useValue: rest }] });
  content = TestBed.inject(CartContent);
});

const lines = () => content.products.map(({ id }) => id);

it('shows what the newest load brings, and asks for a page that failed again', async () => {
  content.load('replace');
  content.load('replace');
  asked[1].answer([1, 2], 3);
  asked[0].answer([9]);
  expect([lines(), content.hasNextPage, info.cartNum]).toEqual([[1, 2], true, 3]);

  const failed = content.loadZvNextProduct();
  asked[2].fail();
  expect(await failed).toBe(false);
  const all = content.loadAllSelected();
  await vi.waitFor(() => asked[3].answer([3], 3));
  expect((await all)?.length).toBe(3);
  expect([asked[2].page.page, asked[3].page.page, lines()]).toEqual([2, 2, [1, 2, 3]]);

  // back to the same place
  content.load('invalidated');
  expect(asked[4].page).toMatchObject({ page: 2, goBackCart: true, checkedCartIds: [1, 2, 3] });
});

it('counts as ticked what shows a tick once the view is there', async () => {
  content.load('replace');
  asked[0].answer([1, 2, 3]);
  content.changeView({ tab: 'Promotion' });
  const ticked = content.loadAllSelected();
  asked[1].answer([2, 3]);
  expect((await ticked)?.map(({ id }) => id)).toEqual([2, 3]);
  content.setLine(3, { cartDisabled: true });
  expect((await content.loadAllSelected())?.map(({ id }) => id)).toEqual([2]);
  content.load('replace');
  const unknown = content.loadAllSelected();
  asked[2].fail();
  expect(await unknown).toBeUndefined();
});

it('takes no sums from before the newest load', () => {
  content.load('replace');
  asked[0].answer([1]);
  content.loadCartStatis();
  const old = getCartStatistic.mock.results[0].value;
  content.load('replace');
  old.next({ productTotalAmount: 99 });
  expect(content.statistic).toBeUndefined();
});

it('sums up anew when lines have come that its question did not name', () => {
  content.load('replace');
  asked[0].answer([1, 2, 3]);
  content.clickCheck(2);
  asked[1].answer([1, 2, 3]);
  expect([info.checkedItemIds, getCartStatistic.mock.calls.length]).toEqual([[1, 3], 0]);
  content.load('invalidated');
  asked[2].answer([4, 1], 4, { allZvCartIds: [4, 1, 2, 3] });
  expect([info.checkedItemIds, getCartStatistic.mock.calls.length]).toEqual([[4, 1, 3], 1]);
});

it('ticks nothing by itself when the same cart is shown in another currency', () => {
  content.load('replace');
  asked[0].answer([1, 2, 3]);
  content.clickCheckAll();
  content.reloadForSession();
  asked[2].answer([1, 2, 3]);
  expect([asked[2].info.checkedCartIds, info.checkedItemIds]).toEqual([[], []]);
});

it('does not say that the cart is empty once something was added', () => {
  content.load('replace');
  asked[0].answer([]);
  expect(content.info).toBeDefined();
  info.cartNum = 1;
  content.load('replace');
  expect(content.info).toBeUndefined();
});

it('leaves a kind of lines when its last one has gone', () => {
  content.load('replace');
  asked[0].answer([1, 2, 3]);
  content.changeView({ tab: 'Promotion' });
  asked[1].answer([], 3, { productQty: 0 });
  expect(asked[2].info).toMatchObject({ strProductType: 'All', checkedCartIds: null });
});

it('goes back to the first page when the last one has gone', async () => {
  content.load('replace');
  asked[0].answer([1, 2], 3);
  const next = content.loadZvNextProduct();
  asked[1].answer([3], 3);
  await next;
  content.load('invalidated');
  asked[2].answer([], 2, { productQty: undefined });
  asked[3].answer([1, 2]);
  expect([asked[3].page.page, lines(), asked.length]).toEqual([1, [1, 2], 4]);
});

it('counts a promotion down to the end that the shop told last, and redraws nothing for one that runs on', () => {
  vi.useFakeTimers();
  const ends = (seconds: number) => {
    content.load('replace');
    asked.at(-1)!.answer([1], 1, {}, { promotionCountDown: seconds });
    return (content.products[0].promotionEnd! - Date.now()) / 1000;
  };
  expect(ends(5400)).toBe(5400);
  const [line] = content.products;
  vi.advanceTimersByTime(3_600_000);
  expect([ends(1801), content.products[0] === line, ends(80_000)]).toEqual([1800, true, 80_000]);
});

it('shows every line that is ordered, also when the shop tells nothing of its product', () => {
  content.load('replace');
  asked[0].answer([1], 1, {}, { base: undefined, price: undefined });
  expect(content.products).toMatchObject([{ id: 1, qty: 1, base: { name: 'Item' } }]);
});

it('shows nobody the lines of somebody else', () => {
  content.load('replace');
  asked[0].answer([1, 2, 3]);
  const another = () => TestBed.runInInjectionContext(() => new CartContent());
  expect(another().total).toBe(3);
  info.cookieCustomerId = 9_000_002;
  expect(another().total).toBe(0);
  content.reloadForSession();
  expect([content.info, lines()]).toEqual([undefined, []]);
});

it('counts no answer for a customer who has signed out meanwhile', () => {
  info.customer = { id: 7 } as Customer;
  content.load('replace');
  Object.assign(info, { customer: undefined, cartNum: 0, batchDiscount: 0 });
  asked[0].answer([1, 2], 2, { batchDiscount: 100 });
  expect([info.cartNum, info.batchDiscount]).toEqual([0, 0]);
});
