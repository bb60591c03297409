import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ProductCard } from '../../../../core/records/product-card';
import { ItemQuery, ProductPager } from './product-pager';

it('shows all that is left when a category has lost its last product', () => {
  let rows = [1, 2, 3].map((id) => ({ base: { id } }) as ProductCard);
  const inCategory = (id?: number | null) => rows.filter(({ base }) => !id || base.id === id);
  const load = (_: number, { category }: ItemQuery) => of({ rows: inCategory(category.id), last: true });
  const pager = TestBed.runInInjectionContext(() => new ProductPager(load));
  pager.ask({ category: { id: 2, name: 'Pearls' } });
  rows = rows.filter(({ base }) => base.id !== 2);
  pager.remove(({ base }) => base.id === 2);
  expect(pager.rows.map(({ base }) => base.id)).toEqual([1, 3]);
});
