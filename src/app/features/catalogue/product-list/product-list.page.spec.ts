import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Params, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Subject } from 'rxjs';
import { PageArguments } from '../../../core/page-arguments';
import { CategoryItem } from '../../../core/records/category';
import { ProductListResult } from '../../../core/records/product-list';
import { CategoryRest } from '../../../core/rest/category-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { ProductFeed } from '../shared/product-feed/product-feed';
import { ProductListPage } from './product-list.page';

const navigateForward = vi.fn();
const router = { url: '' };

function open(params: Params): ProductListPage {
  const snapshot = { queryParamMap: convertToParamMap(params) };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideIonicAngular(),
      ProductFeed,
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: NavController, useValue: { navigateForward } },
      { provide: Router, useValue: router },
    ],
  });
  return TestBed.runInInjectionContext(() => new ProductListPage());
}

it.each(['{', 'null', '5', '"x"'])('shows all products when the query in the URL is invalid: %s', (searchCond) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(open({ searchCond }).feed.searchCond).toMatchObject({ page: 1, sort: 8, categoryId: 0 });
});

it('sorts a fixed-price sale by newest in Japanese, and puts the current category before its siblings', () => {
  ClientInfo.instance.lang = 'jp';
  vi.spyOn(PageArguments.prototype, 'find').mockReturnValue([{ id: 1 }, {}, { id: 2 }, { id: 3 }]);
  const page = open({ searchCond: '{"areaType":14,"categoryId":2}' });
  expect(page.feed.searchCond.sort).toBe(4);
  expect(page.brotherCats.map(({ id }) => id)).toEqual([2, 1, 3]);
});

it.each([
  ['/product/detail/7?product=x', '1'],
  ['/filter?visit=x', '1'],
  ['/product-list/8', undefined],
  ['/tabs/home', undefined],
])('keeps the browsing task only on pages that belong to the list: after leaving for %s it is %s', (url, expected) => {
  const page = open({ pointType: '1' });
  router.url = url;
  page.ionViewWillLeave();
  expect(page.pointType).toBe(expected);
});

it('shows the category that was tapped last, even if an earlier response arrives later', () => {
  const response = new Subject<CategoryItem[]>();
  vi.spyOn(CategoryRest.prototype, 'showSubCategories').mockReturnValue(response);
  vi.spyOn(ProductFeed.prototype, 'reload').mockReturnValue();
  const page = open({ isSelected: 'true' });
  page.tosubPage({ id: 1, name: 'Glass', ifLeaf: 0 } as CategoryItem);
  page.tosubPage({ id: 2, name: 'Agate', ifLeaf: 1 } as CategoryItem);
  response.next([]);
  expect(page.feed.searchCond.categoryId).toBe(2);
});

it('opens the only result in place of the list, but not over a page opened meanwhile', () => {
  const page = open({ searchCond: '{"keyword":"GB1"}' });
  page.ionViewDidEnter();
  page.ionViewWillLeave();
  const product = { base: { id: 7 }, repeatProduct: true, relationProductId: 9 };
  page.feed.onFirstPage({ isSearchNoData: true, page: { datas: [product], total: 1 } } as unknown as ProductListResult);
  expect(navigateForward).not.toHaveBeenCalled();
  page.ionViewDidEnter();
  expect(navigateForward).toHaveBeenCalledWith(expect.stringMatching(/^product\/detail\/\d+$/), {
    replaceUrl: true,
    queryParams: { product: JSON.stringify(product), rePid: 9 },
  });
});

it('does not open the only result again if it must not be shown', () => {
  navigateForward.mockClear();
  const page = open({ isSearchNoResult: 'true', keyword: 'GB1' });
  page.ionViewDidEnter();
  const response = { isSearchNoData: true, page: { datas: [{ base: { id: 7 } }], total: 1 } };
  page.feed.onFirstPage(response as unknown as ProductListResult);
  expect(navigateForward).not.toHaveBeenCalled();
});
