import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ProductCard } from '../../../../core/records/product-card';
import { ItemQuery, ProductPager } from './product-pager';

const product = (id: number) => ({ base: { id }, price: { now: 1 } }) as ProductCard;

it('shows all categories when the chosen one has lost its last product', () => {
  let rows = [1, 2, 3].map(product);
  const inCategory = (id?: number | null) => rows.filter(({ base }) => !id || base.id === id);
  const load = (_: number, { category }: ItemQuery) => of({ rows: inCategory(category.id), isLast: true });
  const pager = TestBed.runInInjectionContext(() => new ProductPager(load));
  pager.updateQuery({ category: { id: 2, name: 'Pearls' } });
  rows = rows.filter(({ base }) => base.id !== 2);
  pager.remove(({ base }) => base.id === 2);
  expect(pager.rows.map(({ base }) => base.id)).toEqual([1, 3]);
});

it('leaves out records without the data of a product. Only products that are no longer sold need no price', () => {
  const unsold = { base: { id: 4, display: false }, price: {} };
  const broken = [null, {}, { info: {} }, { base: { id: 1 } }, { ...unsold, base: { id: 1 } }];
  const rows = [...broken, product(2), { appProduct: product(3) }, unsold] as ProductCard[];
  const pager = TestBed.runInInjectionContext(() => new ProductPager(() => of({ rows, isLast: true })));
  pager.next();
  expect(pager.rows).toEqual(rows.slice(broken.length));
});
