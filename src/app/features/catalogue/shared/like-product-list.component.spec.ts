import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of } from 'rxjs';
import { ProductRest } from '../../../core/rest/product-rest';
import { LikeProductListComponent } from './like-product-list.component';

const products = (...ids: number[]) => ids.map((id) => ({ base: { id }, price: { now: 1 } }));

function loadAll(datas: (page: number) => object[], total: number) {
  const alsolike = (page: number) => of({ datas: datas(page), page, size: datas(page).length, total });
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), { provide: ProductRest, useValue: { alsolike } }],
  });
  TestBed.overrideComponent(LikeProductListComponent, { set: { imports: [], template: '' } });
  const { pager } = TestBed.createComponent(LikeProductListComponent).componentInstance;
  while (!pager.isComplete) pager.next();
  return pager.rows.map(({ base }) => base.id);
}

it('shows each product once and ends when a list page has no new products', () => {
  const pages = [products(1, 2, 3), products(3, 4, 4, 5), products(4, 5)];
  expect(loadAll((page) => pages[page - 1], 90)).toEqual([1, 2, 3, 4, 5]);
});

it('ends the recommendations after 500 products', () => {
  expect(loadAll((page) => products(...Array.from({ length: 20 }, (_, i) => page * 20 + i)), 9000)).toHaveLength(500);
});
