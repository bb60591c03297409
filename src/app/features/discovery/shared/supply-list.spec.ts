import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { InspirationProduct } from '../../../core/records/discovery';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { SUPPLY_RULES, SupplyList } from './supply-list';
import { SupplyListComponent } from './supply-list.component';

const product = (id: number, display?: boolean, more: object = {}) =>
  ({ base: { id, display }, price: { now: 1 }, ...more }) as InspirationProduct;

// for sale, no longer sold and without a price, unknown; then one that the server doesn't preselect, and one with a text as
// its quantity
const products = [
  product(1, true),
  product(2, false, { price: {} }),
  product(3),
  product(4, true, { checked: false }),
  product(5, true, { qty: '5' }),
];

it.each([
  [
    'project' as const,
    [
      [1, 1],
      [4, 1],
      [5, 5],
    ],
  ],
  [
    'video' as const,
    [
      [1, 1],
      [3, 1],
      [5, 5],
    ],
  ],
])(
  'preselects the products of a %s, and keeps selection and quantities when they are loaded again',
  (use, expected) => {
    TestBed.configureTestingModule({ providers: [provideIonicAngular()] });
    const list = TestBed.runInInjectionContext(() => new SupplyList(SUPPLY_RULES[use]));
    list.setProducts(products);
    expect(list.rows.map(({ base }) => base.id)).toEqual([1, 2, 3, 4, 5]);
    expect(list.selectedSupplies.map(({ product, qty }) => [product.base.id, qty])).toEqual(expected);
    // the same products after a sign-in
    list.selection.toggle(list.rows[0]);
    list.rows[4].qty = 7;
    const [, second] = expected;
    list.setProducts(products);
    expect(list.selectedSupplies.map(({ product, qty }) => [product.base.id, qty])).toEqual([second, [5, 7]]);
    // "Select All" has no effect when nothing is for sale
    list.setProducts([product(2, false)]);
    list.selection.toggleAll();
    expect([list.selection.isAllSelected, list.selectedSupplies]).toEqual([false, []]);
  },
);

it.each([
  [10, 5],
  [2, 2],
])('lowers a quantity of 5 to a stock of %i, but never raises it', (stock, expected) => {
  const actions = {
    addToCart: (_: unknown, { callback }: { callback: (response: object) => void }) => callback({ stock }),
  };
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), { provide: ProductActions, useValue: actions }],
  });
  const list = TestBed.createComponent(SupplyListComponent).componentInstance;
  list.supplies = TestBed.runInInjectionContext(() => new SupplyList(SUPPLY_RULES.project));
  list.supplies.setProducts([product(1, true, { qty: 5 })]);
  const [row] = list.supplies.rows;
  list.addToCart(row);
  expect(row.qty).toBe(expected);
});
