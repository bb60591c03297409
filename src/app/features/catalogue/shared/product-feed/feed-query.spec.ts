import { provideHttpClient } from '@angular/common/http';
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { AreaType } from '../../../../core/search/area-type';
import { SearchCond } from '../../../../core/search/search-cond';
import { isFiltered, sortCodes } from './feed-query';
import { getDefault } from './filter-arguments';
import { ProductFeed } from './product-feed';
import { ProductFeedComponent } from './product-feed.component';

type Query = Partial<Record<keyof SearchCond, unknown>>;

it.each<[Query, string | undefined, string, object]>([
  [{}, undefined, '', { sort: 8, page: 1, categoryId: 0 }],
  [{ areaType: 2 }, undefined, 'Best Sellers', { sort: 8 }],
  [{ areaType: 2, sort: null }, undefined, 'Best Sellers', { sort: 11 }],
  [{ areaType: 1, sort: null }, undefined, 'New Arrivals', { sort: null }],
  [{ areaType: 45, sort: 1 }, undefined, '', { sort: 11 }],
  [{ areaType: 33 }, undefined, 'Premium', { areaType: 38 }],
  [{ areaType: 33, keyword: 'jade' }, undefined, 'jade', { areaType: 33 }],
  [{ categoryId: 7 }, 'Beads &amp; <i>more</i>', 'Beads & more', { categoryId: 7 }],
  [{ title: '<b>Fernlight</b>' }, 'Beads', 'Fernlight', {}],
  [{ keyword: '<b>jade</b>' }, undefined, '<b>jade</b>', {}],
])('gives a list with the query %o and the name %s the title "%s"', (query, name, title, filled) => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), ProductFeed] });
  const feed = TestBed.inject(ProductFeed);
  feed.setQuery(query as unknown as SearchCond, name);
  expect(feed.title).toBe(title);
  expect(feed.searchCond).toMatchObject(filled);
});

it.each([
  [{}, [8, 4, 11, 1, 2]],
  [{ areaType: AreaType.Brands }, [11, 4, 1, 2]],
  [{ areaType: AreaType.BrandsMakuna }, [8, 4, 11, 1, 2]],
  [{ promotionType: 19 }, [8, 4, 11, 1, 2, 10]],
])('offers for the query %o the sort codes %o', (query, codes) => {
  expect(sortCodes(query as SearchCond)).toEqual(codes);
});

it.each<[Query, boolean]>([
  [{ sort: 1, keyword: 'jade', inStore: 0, minprice: null, propertyOffers: [] }, false],
  [{ maxprice: 8 }, true],
  [{ discountType: 0 }, true],
  [{ inStore: 1 }, true],
  [{ propertyOffers: [3] }, true],
  [{ supplierId: [3] }, false],
  [{ supplierId: [3], supplierListName: ['Fernlight'] }, true],
])('finds out whether the query %o has filters: %s', (query, expected) => {
  expect(isFiltered(query as unknown as SearchCond)).toBe(expected);
});

it.each<[Query, boolean]>([
  [{}, false],
  [{ inStore: 1 }, true],
  [{ productType: 1 }, true],
])('shows the toolbar and the chips of an empty list only if filters are set: %o', (query, expected) => {
  const element = { provide: ElementRef, useValue: new ElementRef(document.body) };
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideIonicAngular(), ProductFeed, element] });
  const list = TestBed.runInInjectionContext(() => new ProductFeedComponent());
  vi.spyOn(list.feed.pager, 'isEmpty', 'get').mockReturnValue(true);
  list.feed.searchCond = query as SearchCond;
  expect(list.hasTools).toBe(expected);
});

it('returns the first category with `on` as the current one, a parent before its children', () => {
  const node = (id: number, on: boolean, ...subList: object[]) => ({ id, on, subList }) as never;
  expect(getDefault([node(1, false, node(2, false, node(3, true))), node(4, true)])).toMatchObject({ id: 3 });
  expect(getDefault([node(1, true, node(2, true))])).toMatchObject({ id: 1 });
  expect(getDefault(undefined)).toBeNull();
});
