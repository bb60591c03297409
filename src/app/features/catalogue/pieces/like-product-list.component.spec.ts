import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { ProductRest } from '../../../core/rest/product-rest';
import { LikeProductListComponent } from './like-product-list.component';

const products = (...ids: number[]) => ids.map((id) => ({ base: { id } }));

function begin(alsolike: (page: number) => unknown) {
  TestBed.configureTestingModule({ providers: [{ provide: ProductRest, useValue: { alsolike } }] });
  TestBed.overrideComponent(LikeProductListComponent, { set: { imports: [], template: '' } });
  const fixture = TestBed.createComponent(LikeProductListComponent);
  fixture.detectChanges();
  const { pager } = fixture.componentInstance;
  const blocks = () => pager.rows.map((block) => block.map(({ base }) => base.id));
  return { pager, blocks };
}

it('shows each product once and two to a row, the odd last one as well', () => {
  const pages = [products(1, 2, 3), products(3, 4, 4, 5), products(6, 7)];
  const { pager, blocks } = begin((page) => of({ datas: pages[page - 1], total: 7 }));
  expect(blocks()).toEqual([[1, 2]]);
  pager.next();
  pager.next();
  expect(blocks()).toEqual([
    [1, 2],
    [3, 4],
    [5, 6, 7],
  ]);
  expect(pager.ended).toBe(true);
});

it('ends when the shop only repeats itself', () => {
  const { pager, blocks } = begin(() => of({ datas: products(1), total: 90 }));
  pager.next();
  expect([blocks(), pager.ended]).toEqual([[[1]], true]);
});

it('ends after 500 products', () => {
  const datas = (page: number) => products(...Array.from({ length: 20 }, (_, i) => page * 20 + i));
  const { pager } = begin((page) => of({ datas: datas(page), total: 9000 }));
  while (!pager.ended) pager.next();
  expect(pager.rows.flat()).toHaveLength(500);
});

it('begins after a failed start', () => {
  let isOnline = false;
  const { pager, blocks } = begin(() =>
    isOnline ? of({ datas: products(1, 2), total: 2 }) : throwError(() => ({ fatal: true })),
  );
  isOnline = true;
  pager.next();
  expect(blocks()).toEqual([[1, 2]]);
});
