import { PackingFeeInfo } from '../../../core/records/packing';
import { packCount, possibleContents } from './packing-estimate';
import { PACKING_TYPES, packingType, packLabel } from './packing-types';

const line = (more: Partial<PackingFeeInfo>): PackingFeeInfo => ({
  cartItemId: 1,
  qty: 10,
  unit: 'unit',
  unitEn: 'pc',
  unitQty: 7,
  weight: 30,
  ...more,
});

/** Ids of the types that are offered for every line. */
const ALWAYS_OFFERED = [0, 19, 21, 7];

it.each<[Partial<PackingFeeInfo>, number[]]>([
  [{ unitEn: 'Hank' }, []],
  [{ unitEn: 'Pcs' }, [5]],
  [{ unitEn: 'pc' }, [5, 6]],
  [{ unitEn: 'm' }, [1, 2, 3]],
  [{ unitEn: 'Strand', category1: 2 }, [5, 6, 4, 9, 15, 16, 17, 18, 22]],
  [{ unitEn: 'set', processingUnitC3: 'strand' }, [5, 15, 16, 17, 18]],
  [{ unitEn: 'pc', category3: 353 }, [6, 13, 14, 20]],
  [{ unitEn: 'box', processingUnitC3: 'g', category3: 340 }, [13, 14, 20]],
  [{ unitEn: 'g', category3: 372 }, [6, 13, 14]],
  [{ unitEn: 'pc', category2: 294 }, [5, 6, 23, 24]],
  [{ unitEn: undefined, isLettering: true }, [8]],
])('offers a line with %j the packing types %j', (more, types) => {
  const offered = PACKING_TYPES.filter((type) => type.appliesTo(line(more))).map(({ id }) => id);
  expect(offered.filter((id) => !ALWAYS_OFFERED.includes(id))).toEqual(types);
  expect(offered).toEqual(expect.arrayContaining(ALWAYS_OFFERED));
});

it('has 23 packing types, and replaces an unknown one by "no requirement"', () => {
  expect(new Set(PACKING_TYPES.map(({ id }) => id)).size).toBe(23);
  expect(packingType(11).id).toBe(0);
});

it.each([
  // type, packages, units in a package, pack size, packs, label
  [5, 10, 7, 3, 24, 'Bags In Total'],
  // 0.1 × 3 ÷ 0.3 is a little more than 1 in binary numbers
  [2, 3, 0.1, 0.3, 1, 'Bag In Total'],
  [15, 3, 5, 1, 30, ''],
  [18, 3, 5, 1, 60, 'Cards In Total'],
  [19, 3, 100, 1, 3, 'Labels In Total'],
])(
  'calculates the packs for type %i: %i packages of %d units in packs of %d make %i %s',
  (type, qty, size, packSize, packs, name) => {
    expect(packCount(line({ qty }), packingType(type), size, packSize)).toBe(packs);
    expect(packLabel(packingType(type), packs)).toBe(name);
  },
);

it.each<[string, number, Partial<PackingFeeInfo>, string[]]>([
  ['in the sales unit, then by weight', 5, { unitEn: 'pc' }, ['7 pc', '7 g']],
  [
    'in the unit of the packers if the type supports it',
    5,
    { unitEn: 'box', processingUnitC3: 'pair' },
    ['7 box', '50 pair', '7 g'],
  ],
  ['only in grams if the pack size is in grams', 6, { unitEn: 'pc', processingUnitC3: 'pair' }, ['30 g']],
  [
    'in grams, first with the weight that the packers use',
    6,
    { unitEn: 'pc', processingUnitC3: 'g' },
    ['50 g', '30 g'],
  ],
  // the translated unit must be ignored: in Russian it is "г"
  ['in grams with the sales quantity', 6, { unitEn: 'g', unit: 'г' }, ['7 g', '7 g']],
])('measures a package %s', (_, type, more, measures) => {
  const measured = possibleContents(line({ processingNumberC3: 50, ...more }), packingType(type));
  expect(measured.map(({ size, code }) => `${size} ${code}`)).toEqual(measures);
});
