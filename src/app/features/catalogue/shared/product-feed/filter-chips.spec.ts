import { SearchCond } from '../../../../core/search/search-cond';
import { removableFilters } from './filter-chips';

const query = () =>
  ({
    productType: 1,
    isSelected: false,
    finishedTypeId: 5,
    propertyValueObjs: [
      { id: 11, pvId: 1, name: 'Round' },
      { id: 12, pvId: 1, name: 'Oval' },
      { id: 21, name: '8 mm' },
    ],
    propertyValues: { 1: [11, 12], 2: [21] },
    propertyValueGroupObjs: [{ id: 31, pvId: 3, name: 'Green' }],
    propertyValueGroups: { 3: [31] },
    propertyOfferObjs: [{ id: 4, name: 'New' }],
    propertyOffers: [4, 5],
    supplierId: [7, 8],
    supplierListName: ['Fernlight', 'Hollow Lane'],
    minprice: 1,
    maxprice: 8,
  }) as unknown as SearchCond;

it.each<[string[], object]>([
  [['Zorvani'], { productType: 0, isSelected: null }],
  [['Round'], { finishedTypeId: null, propertyValues: { 1: [12], 2: [21] } }],
  [['Round', 'Oval'], { propertyValues: { 2: [21] } }],
  [['8 mm'], { propertyValues: { 1: [11, 12] }, propertyValueGroups: { 3: [31] } }],
  [['Round', 'Oval', '8 mm'], { propertyValues: {}, propertyValueObjs: [] }],
  [['Green'], { propertyValues: { 1: [11, 12], 2: [21] }, propertyValueGroups: {} }],
  [['New'], { propertyOfferObjs: [], propertyOffers: [5] }],
  [['Fernlight'], { supplierId: [8], supplierListName: ['Hollow Lane'] }],
  [['Fernlight', 'Hollow Lane'], { supplierId: null, supplierListName: null }],
  [['US $1-US $8'], { minprice: null, maxprice: null }],
])('removes the filters %o from the query, which then contains %o', (labels, expected) => {
  const changed = query();
  for (const label of labels) {
    removableFilters(changed)
      .find((filter) => filter.label === label)!
      .remove();
    expect(removableFilters(changed).map((filter) => filter.label)).not.toContain(label);
  }
  expect(changed).toMatchObject(expected);
});

it.each([
  [{ minprice: 2 }, '≥ US $2'],
  [{ maxprice: 8 }, '≤ US $8'],
])('shows a chip for a price range with only one limit: %o', (range, label) => {
  expect(removableFilters(range as SearchCond).map((filter) => filter.label)).toEqual([label]);
});
