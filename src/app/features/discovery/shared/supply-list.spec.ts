import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { InspirationProduct } from '../../../core/records/discovery';
import { SUPPLY_RULES, SupplyList } from './supply-list';

const product = (id: number, display?: boolean, more: object = {}) =>
  ({ base: { id, display }, price: { now: 1 }, ...more }) as InspirationProduct;

// for sale, not for sale, unknown; then one that the server doesn't preselect, and one with a text as its quantity
const products = [
  product(1, true),
  product(2, false),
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
