import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { CartInfoResult, CartLine, CartProductResult, CartStatistic } from '../../core/records/cart';
import { CartInfoRequest, CartProductRequest } from '../../core/records/requests';
import { Customer } from '../../core/records/session';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { CartContent } from './cart-content.service';

const session = ClientInfo.instance;

/** The two requests of one load, and functions that end it. */
interface PendingLoad {
  info: CartInfoRequest;
  page: CartProductRequest;
  respond(lineIds: number[], total?: number, more?: Partial<CartInfoResult>, line?: Partial<CartLine>): void;
  fail(): void;
}

let loads: PendingLoad[];
let content: CartContent;
const getCartStatistic = vi.fn(() => new Subject<CartStatistic>());

beforeEach(() => {
  loads = [];
  getCartStatistic.mockClear();
  session.cookieCustomerId = 9_000_001;
  let infoRequest: CartInfoRequest;
  let info$ = new Subject<CartInfoResult>();
  const rest = {
    getCartStatistic,
    getSensitiveProductIds: () => new Subject<number[]>(),
    getCartInfo: (request: CartInfoRequest) => {
      infoRequest = request;
      return (info$ = new Subject());
    },
    getCartProduct: (page: CartProductRequest) => {
      const page$ = new Subject<CartProductResult>();
      const ownInfo$ = info$;
      const respond: PendingLoad['respond'] = (ids, total = ids.length, more, line) => {
        const datas = ids.map((id) => ({ id, qty: 1, base: {}, price: { now: 1 }, ...line }) as CartLine);
        // the server doesn't say which list page it is, and earlier ones count as one
        const paging = { page: 1, size: page.goBackCart ? 2 * page.page : 2 };
        page$.next({ zvPageData: { datas, ...paging, total }, totalQty: total });
        page$.complete();
        ownInfo$.next({ showState: total > 0, totalQty: total, productQty: total, allZvCartIds: [1, 2, 3], ...more });
        ownInfo$.complete();
      };
      loads.push({ info: infoRequest, page, respond, fail: () => page$.error({ outcome: 'unknown' }) });
      return page$;
    },
  };
  TestBed.configureTestingModule({ providers: [CartContent, { provide: ShoppingCartRest, useValue: rest }] });
  content = TestBed.inject(CartContent);
});

const lines = () => content.products.map(({ id }) => id);

it('shows only the result of the latest load, and requests a list page again that failed', async () => {
  content.load('first-load');
  content.load('first-load');
  loads[1].respond([1, 2], 3);
  loads[0].respond([9]);
  expect([lines(), content.hasNextPage, session.cartNum]).toEqual([[1, 2], true, 3]);

  const failed = content.loadZvNextProduct();
  loads[2].fail();
  expect(await failed).toBe(false);
  const all = content.loadAllSelected();
  await vi.waitFor(() => loads[3].respond([3], 3));
  expect((await all)?.length).toBe(3);
  expect([loads[2].page.page, loads[3].page.page, lines()]).toEqual([2, 2, [1, 2, 3]]);

  // a reload returns all list pages loaded so far
  content.load('invalidated');
  expect(loads[4].page).toMatchObject({ page: 2, goBackCart: true, checkedCartIds: [1, 2, 3] });
  loads[4].respond([1, 2, 3, 4], 5);
  void content.loadZvNextProduct();
  expect([content.hasNextPage, loads[5].page.page]).toEqual([true, 3]);
});

it('returns the selected lines of the new filter once they are loaded, without those that cannot be bought', async () => {
  content.load('first-load');
  loads[0].respond([1, 2, 3]);
  content.applyFilters({ tab: 'Promotion' });
  const selected = content.loadAllSelected();
  loads[1].respond([2, 3]);
  expect((await selected)?.map(({ id }) => id)).toEqual([2, 3]);
  content.updateLine(3, { cartDisabled: true });
  expect((await content.loadAllSelected())?.map(({ id }) => id)).toEqual([2]);
  content.load('first-load');
  const unknown = content.loadAllSelected();
  loads[2].fail();
  expect(await unknown).toBeUndefined();
});

it('ignores totals that were requested before the latest load', () => {
  content.load('first-load');
  loads[0].respond([1]);
  content.loadCartStatis();
  const old = getCartStatistic.mock.results[0].value;
  content.load('first-load');
  old.next({ productTotalAmount: 99 });
  expect(content.statistic).toBeUndefined();
});

it('reloads the totals if the loaded cart has selected lines that were missing in the request', () => {
  content.load('first-load');
  loads[0].respond([1, 2, 3]);
  content.clickCheck(2);
  loads[1].respond([1, 2, 3]);
  expect([session.checkedItemIds, getCartStatistic.mock.calls.length]).toEqual([[1, 3], 0]);
  content.load('invalidated');
  loads[2].respond([4, 1], 4, { allZvCartIds: [4, 1, 2, 3] });
  expect([session.checkedItemIds, getCartStatistic.mock.calls.length]).toEqual([[4, 1, 3], 1]);
});

it('keeps an empty selection when the currency changes', () => {
  content.load('first-load');
  loads[0].respond([1, 2, 3]);
  content.clickCheckAll();
  content.reloadForSession();
  loads[2].respond([1, 2, 3]);
  expect([loads[2].info.checkedCartIds, session.checkedItemIds]).toEqual([[], []]);
});

it('removes the data of an empty cart once something was added', () => {
  content.load('first-load');
  loads[0].respond([]);
  expect(content.info).toBeDefined();
  session.cartNum = 1;
  content.load('first-load');
  expect(content.info).toBeUndefined();
});

it('shows all lines again when a tab has none left', () => {
  content.load('first-load');
  loads[0].respond([1, 2, 3]);
  content.applyFilters({ tab: 'Promotion' });
  loads[1].respond([], 3, { productQty: 0 });
  expect(loads[2].info).toMatchObject({ strProductType: 'All', checkedCartIds: null });
});

it('loads the first list page when the last one no longer exists', async () => {
  content.load('first-load');
  loads[0].respond([1, 2], 3);
  const next = content.loadZvNextProduct();
  loads[1].respond([3], 3);
  await next;
  content.load('invalidated');
  loads[2].respond([], 2, { productQty: undefined });
  loads[3].respond([1, 2]);
  expect([loads[3].page.page, lines(), loads.length]).toEqual([1, [1, 2], 4]);
});

it('keeps the free gifts on offer when a list page comes without them, but not for another customer', async () => {
  content.load('first-load');
  loads[0].respond([1, 2], 3);
  content.lastListPage!.giftActivity = [{ minPrice: 30 }];
  const next = content.loadZvNextProduct();
  loads[1].respond([3], 3);
  await next;
  content.clickCheck(3);
  loads[2].respond([1, 2, 3]);
  expect(content.lastListPage?.giftActivity).toEqual([{ minPrice: 30 }]);
  content.reloadForSession();
  loads[3].respond([4]);
  expect(content.lastListPage?.giftActivity).toBeUndefined();
});

it('keeps the counts of the tabs when the totals are reloaded without them', () => {
  content.load('first-load');
  const counts = { checkedProductQtyMap: { All: 3, Promotion: 1 } };
  loads[0].respond([1], 1, { statistic: counts as CartStatistic });
  content.loadCartStatis();
  getCartStatistic.mock.results[0].value.next({ needPayPrice: 9 } as CartStatistic);
  expect(content.statistic).toEqual({ ...counts, needPayPrice: 9 });
});

it('updates the end of a promotion after a reload', () => {
  vi.useFakeTimers();
  const secondsAfterReload = (seconds: number) => {
    content.load('first-load');
    loads.at(-1)!.respond([1], 1, {}, { promotionCountDown: seconds });
    return (content.products[0].promotionEnd! - Date.now()) / 1000;
  };
  expect(secondsAfterReload(5400)).toBe(5400);
  vi.advanceTimersByTime(3_600_000);
  expect(secondsAfterReload(1801)).toBe(1801);
});

it('shows a line whose response has no product data', () => {
  content.load('first-load');
  loads[0].respond([1], 1, {}, { base: undefined, price: undefined });
  expect(content.products).toMatchObject([{ id: 1, qty: 1, base: { name: 'Item' } }]);
});

it('shows the last cart at once, but not to another customer', () => {
  content.load('first-load');
  loads[0].respond([1, 2, 3]);
  const createAnother = () => TestBed.runInInjectionContext(() => new CartContent());
  expect(createAnother().total).toBe(3);
  session.cookieCustomerId = 9_000_002;
  expect(createAnother().total).toBe(0);
  content.reloadForSession();
  expect([content.info, lines()]).toEqual([undefined, []]);
});

it('ignores the response if the customer has signed out meanwhile', () => {
  session.customer = { id: 7 } as Customer;
  content.load('first-load');
  Object.assign(session, { customer: undefined, cartNum: 0, batchDiscount: 0 });
  loads[0].respond([1, 2], 2, { batchDiscount: 100 });
  expect([session.cartNum, session.batchDiscount]).toEqual([0, 0]);
});
