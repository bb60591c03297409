import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { defer, Observable, of } from 'rxjs';
import { BrandListResult, SupplierInfo } from '../../../core/records/supplier';
import { ApiResult } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { BrandListContentComponent } from './brand-list-content.component';

const supplier = (num: number, more: Partial<SupplierInfo> = {}): SupplierInfo => ({
  ...{ supplierId: 500 + num, supplierName: `Mill ${num}`, num, entryImg: '' },
  ...{ productCount: 1284, disSales: 36420, averageStar: 4, starCount: 1250 },
  ...more,
});

const suppliers = [supplier(0), supplier(1, { averageStar: 3.5 }), supplier(2, { averageStar: 0.5 }), supplier(3)];

const createResponse = (page: number): Observable<ApiResult<BrandListResult>> => {
  const data = { datas: suppliers.slice((page - 1) * 2, page * 2), page, size: 2, total: suppliers.length };
  const supplierInfo = { image: '', title: 'Makers', description: '' };
  return of({ state: 0, data: { supplierInfo, data } } as ApiResult<BrandListResult>);
};

function setup() {
  const getBrandList = vi.fn((page: number, _sort: number) => createResponse(page));
  TestBed.configureTestingModule({
    providers: [provideRouter([]), provideIonicAngular(), { provide: ProductRest, useValue: { getBrandList } }],
  });
  const fixture = TestBed.createComponent(BrandListContentComponent);
  let refresh!: () => Promise<void>;
  fixture.componentInstance.registerRefresh.subscribe((action) => (refresh = action));
  const texts = (selector: string) => {
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    const found: Element[] = [...fixture.nativeElement.querySelectorAll(selector)];
    return found.map((element) => element.textContent!.replace(/\s+/g, ' ').trim());
  };
  fixture.detectChanges();
  return { fixture, getBrandList, refresh: () => refresh(), texts };
}

it('shows the rank and the full stars of each supplier, and no stars below 1', () => {
  const { fixture, texts } = setup();
  fixture.componentInstance.pager.next();
  expect(texts('.zv-medal')).toEqual(['1', '2', '3', '4']);
  const stars = [...fixture.nativeElement.querySelectorAll('zv-stars')].map((each) => each.getAttribute('aria-label'));
  expect(stars).toEqual(['4 / 5', '3 / 5', '4 / 5']);
});

it('reloads the chosen ranking after a pull-to-refresh, and keeps the list if that fails', async () => {
  const { fixture, getBrandList, refresh, texts } = setup();
  const { pager } = fixture.componentInstance;
  fixture.nativeElement.querySelector('.zv-tabs button:last-child').click();
  pager.next();
  expect([texts('.zv-medal').length, pager.isComplete]).toEqual([4, true]);

  getBrandList.mockReturnValueOnce(defer(() => Promise.reject({ status: 500 })));
  await refresh();
  expect(texts('.zv-medal').length).toBe(4);

  await refresh();
  expect([texts('.zv-medal').length, pager.isComplete]).toEqual([2, false]);
  expect(getBrandList.mock.calls.at(-1)).toEqual([1, 2]);
});
