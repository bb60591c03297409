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

/** The request under way, and how to answer it with the products from `first` on. */
function asked() {
  const request = server.expectOne((sent) => sent.url.endsWith('product/list'));
  const answer = (first: number, count: number, total = 100, more: object = {}) => {
    const datas = Array.from(
      { length: count },
      (_, i) => ({ base: { id: first + i, name: 'Bead' }, price: { now: 1 } }) as ProductCard,
    );
    const page = { datas, page: request.request.body.page, size: count || 1, total };
    request.flush({ page, ...more } as ProductListResult);
  };
  return { query: request.request.body as SearchCond, request, answer };
}

const shown = () => feed.pager.rows.map((row) => (isAd(row) ? 'ad' : row.base.id));

it('asks for a failed page again', () => {
  feed.reload('replace');
  asked().answer(1, 3);
  feed.pager.next();
  asked().request.flush(null, { status: 500, statusText: 'down' });
  feed.pager.next();
  const second = asked();
  expect(second.query.page).toBe(2);
  second.answer(4, 0);
  expect([shown(), feed.pager.isComplete]).toEqual([[1, 2, 3], true]);
});

it('ranks count products, not advertisements, nor what came before', () => {
  feed.reload('replace');
  asked().answer(1, 20, 40, { adsList: [{ info2: 'Sale' }] });
  feed.pager.next();
  asked().answer(20, 21, 40);
  expect(shown().filter((id) => id === 'ad')).toHaveLength(3);
  expect(feed.products.map(({ rankIndex }) => rankIndex)).toEqual(feed.products.map(({ base }) => base.id));
});

it('later pages belong to the list on screen, whatever has been chosen since', () => {
  feed.setQuery({ keyword: 'turqoise' } as SearchCond);
  feed.reload('replace');
  const first = asked();
  expect(first.query).toMatchObject({ keyword: 'turqoise', page: 1, needFilter: true });
  first.answer(1, 2, 10, { correctWord: 'turquoise' });
  feed.searchCond.minprice = 5;
  feed.pager.next();
  const { query } = asked();
  expect(query).toMatchObject({ keyword: 'turquoise', page: 2, needFilter: false });
  expect(query.minprice).toBeUndefined();
});

it('follows a redirect, but not for ever', () => {
  feed.setQuery({ keyword: 'clearance' } as SearchCond);
  feed.reload('replace');
  for (const areaType of [17, 4, 17]) {
    asked().answer(0, 0, 0, { redirectCond: { areaType } });
    expect([feed.title, feed.searchCond.areaType]).toEqual([areaType === 4 ? 'Promotion' : 'Big Sale', areaType]);
  }
  asked().answer(0, 0, 0, { redirectCond: { areaType: 4 } });
  expect(feed.pager.isEmpty).toBe(true);
});

it('ends at its most rows with all of them on screen', () => {
  feed.maxRows = 5;
  feed.reload('replace');
  asked().answer(1, 3);
  feed.pager.next();
  asked().answer(4, 4);
  expect(feed.pager.isComplete).toBe(true);
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6, 7]);
});

it('lends its query to the filter screen and can go back to where the filter began', () => {
  const facets = { filter: { categories: [{ id: 3, name: 'Glass', on: true }] } };
  feed.searchCond.categoryId = 3;
  expect(feed.createFilterArguments(false)).toBeUndefined();
  feed.reload('replace');
  asked().answer(1, 2, 2, facets);
  expect(feed.title).toBe('Glass');

  const visit = feed.createFilterArguments(false)!;
  visit.searchCond.minprice = 99;
  visit.callback();
  expect(asked().query).toMatchObject({ minprice: 99 });
  expect(feed.createFilterArguments(false)!.orSearchCond.minprice).toBeUndefined();

  feed.reload('replace');
  asked().answer(0, 0, 0, { filter: { categories: [] } });
  // the list keeps its filter in sight until another one is applied
  expect([feed.createFilterArguments(false)!.searchCond.minprice, feed.searchCond.minprice]).toEqual([undefined, 99]);
  feed.resetFiltersIfStuck();
  expect(asked().query.minprice).toBeUndefined();
});

it('whoever pulls a filtered list down over a bad line does not go on in another one', () => {
  const facets = { filter: { categories: [{ id: 3, name: 'Glass', on: true }] } };
  feed.reload('replace');
  asked().answer(1, 2, 10, facets);
  feed.refresh();
  asked().request.flush(null, { status: 500, statusText: 'down' });
  expect(shown()).toEqual([1, 2]);

  const visit = feed.createFilterArguments(false)!;
  visit.searchCond.minprice = 99;
  visit.callback();
  asked().answer(7, 2, 10, facets);
  feed.refresh();
  asked().request.flush(null, { status: 500, statusText: 'down' });
  expect(shown()).toEqual([]);
  feed.pager.next();
  expect(asked().query).toMatchObject({ page: 1, minprice: undefined });
});
