import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ProductCard } from '../../../../core/records/product-card';
import { ProductListResult } from '../../../../core/records/product-list';
import { SearchCond } from '../../../../core/search/search-cond';
import { isAd } from './feed-ads';
import { ProductFeed } from './product-feed';

let feed: ProductFeed;
let server: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), ProductFeed] });
  feed = TestBed.inject(ProductFeed);
  server = TestBed.inject(HttpTestingController);
});

/** Returns the pending request, and a function that responds with `count` products, with ids from `first` on. */
function pendingRequest() {
  const request = server.expectOne((sent) => sent.url.endsWith('product/list'));
  const respond = (first: number, count: number, total = 100, more: object = {}) => {
    const datas = Array.from(
      { length: count },
      (_, i) => ({ base: { id: first + i, name: 'Bead' }, price: { now: 1 } }) as ProductCard,
    );
    const page = { datas, page: request.request.body.page, size: count || 1, total };
    request.flush({ page, ...more } as ProductListResult);
  };
  return { query: request.request.body as SearchCond, request, respond };
}

const shown = () => feed.pager.rows.map((row) => (isAd(row) ? 'ad' : row.base.id));

it('requests a failed list page again', () => {
  feed.reload('first-load');
  pendingRequest().respond(1, 3);
  feed.pager.next();
  pendingRequest().request.flush(null, { status: 500, statusText: 'down' });
  feed.pager.next();
  const second = pendingRequest();
  expect(second.query.page).toBe(2);
  second.respond(4, 0);
  expect([shown(), feed.pager.isComplete]).toEqual([[1, 2, 3], true]);
});

it('ranks products without counting advertisements and duplicates', () => {
  feed.reload('first-load');
  pendingRequest().respond(1, 20, 40, { adsList: [{ info2: 'Sale' }] });
  feed.pager.next();
  pendingRequest().respond(20, 21, 40);
  expect(shown().filter((id) => id === 'ad')).toHaveLength(3);
  expect(feed.products.map(({ rankIndex }) => rankIndex)).toEqual(feed.products.map(({ base }) => base.id));
});

it('loads later pages with the corrected search text', () => {
  feed.setQuery({ keyword: 'turqoise' } as SearchCond);
  feed.reload('first-load');
  const first = pendingRequest();
  expect(first.query).toMatchObject({ keyword: 'turqoise', page: 1, needFilter: true });
  first.respond(1, 2, 10, { correctWord: 'turquoise' });
  feed.pager.next();
  expect(pendingRequest().query).toMatchObject({ keyword: 'turquoise', page: 2, needFilter: false });
});

it('follows redirects, but at most three in a row', () => {
  feed.setQuery({ keyword: 'clearance' } as SearchCond);
  feed.reload('first-load');
  for (const areaType of [17, 4, 17]) {
    pendingRequest().respond(0, 0, 0, { redirectCond: { areaType } });
    expect([feed.title, feed.searchCond.areaType]).toEqual([areaType === 4 ? 'Promotion' : 'Big Sale', areaType]);
  }
  pendingRequest().respond(0, 0, 0, { redirectCond: { areaType: 4 } });
  expect(feed.pager.isEmpty).toBe(true);
});

it('ends the list with the page that reaches `maxRows`', () => {
  feed.maxRows = 5;
  feed.reload('first-load');
  pendingRequest().respond(1, 3);
  feed.pager.next();
  pendingRequest().respond(4, 4);
  expect(feed.pager.isComplete).toBe(true);
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6, 7]);
});

it('passes its query to the filter screen and can restore the unfiltered one', () => {
  const facets = { filter: { categories: [{ id: 3, name: 'Glass', on: true }] } };
  feed.searchCond.categoryId = 3;
  expect(feed.createFilterArguments()).toBeUndefined();
  feed.reload('first-load');
  pendingRequest().respond(1, 2, 2, facets);
  expect(feed.title).toBe('Glass');

  const { searchCond, callback } = feed.createFilterArguments()!;
  callback({ ...searchCond, minprice: 99 });
  expect(pendingRequest().query).toMatchObject({ minprice: 99 });
  expect(feed.createFilterArguments()!.orSearchCond.minprice).toBeUndefined();

  feed.reload('first-load');
  pendingRequest().respond(0, 0, 0, { filter: { categories: [] } });
  // the list keeps its filter until another one is applied
  expect([feed.createFilterArguments()!.searchCond.minprice, feed.searchCond.minprice]).toEqual([undefined, 99]);
  feed.resetIfNoFiltersLeft();
  expect(pendingRequest().query.minprice).toBeUndefined();
});

it('after a failed pull-to-refresh, keeps an unfiltered list but not a filtered one', () => {
  const facets = { filter: { categories: [{ id: 3, name: 'Glass', on: true }] } };
  feed.reload('first-load');
  pendingRequest().respond(1, 2, 10, facets);
  feed.refresh();
  pendingRequest().request.flush(null, { status: 500, statusText: 'down' });
  expect(shown()).toEqual([1, 2]);

  const { searchCond, callback } = feed.createFilterArguments()!;
  callback({ ...searchCond, minprice: 99 });
  pendingRequest().respond(7, 2, 10, facets);
  feed.refresh();
  pendingRequest().request.flush(null, { status: 500, statusText: 'down' });
  expect(shown()).toEqual([]);
  feed.pager.next();
  expect(pendingRequest().query).toMatchObject({ page: 1, minprice: undefined });
});
