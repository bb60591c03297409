import { PackingFeeInfo } from '../../../core/records/packing';

export interface PackingType {
  id: number;
  label: string;
  /** Unit of the pack size. Without one there is nothing to count: the customer says in words what to do, if anything. */
  unit?: string;
  /** The pack size is always 1. */
  hasPackSizeOne?: true;
  /** Packs that come from what would be one. */
  splits?: 2 | 4;
  /** One pack for each package, whatever is in it. */
  isByPackage?: true;
  /** Units of the packers in which the pack size makes sense. */
  packerUnits?: string;
  appliesTo(line: PackingFeeInfo): boolean;
}

const REELS = 'bundle bundles roll rolls m yard yards';
const STRANDS = 'strand strands';
const WEIGHABLE = 'pc g bag bags pair pairs gross pound group groups';
const PIECES =
  'pc pcs set sets g box boxes bag bags book books pair pairs board boards sheet sheets card cards batch batches dozen ' +
  'gross pound group groups bottle bottles strand strands';

const JEWELRY_BEADS_CATEGORY = 2;
const PENDANTS_CHARMS_CATEGORY = 294;
const EYE_PINS_CATEGORY = 340;
const HEAD_PINS_CATEGORY = 353;
const OTHER_PINS_CATEGORY = 372;

type Condition = PackingType['appliesTo'];

export const isOneOf = (units: string | undefined, unit: string | undefined) =>
  !!units && !!unit && units.split(' ').includes(unit.toLowerCase());

const soldBy = (units: string) => (line: PackingFeeInfo) => isOneOf(units, line.unitEn);
/** Sold by these units, or counted by them when it is packed. */
const countedBy = (units: string) => (line: PackingFeeInfo) =>
  soldBy(units)(line) || isOneOf(units, line.processingUnitC3);
const both = (one: Condition, other: Condition) => (line: PackingFeeInfo) => one(line) && other(line);

const always = () => true;
const isPin: Condition = ({ category3 = 0 }) =>
  [EYE_PINS_CATEGORY, HEAD_PINS_CATEGORY, OTHER_PINS_CATEGORY].includes(category3);
const pieces = both(soldBy(PIECES), (line) => !isPin(line));
const pins = both(countedBy(PIECES), isPin);
const weighedPins = both(countedBy(WEIGHABLE), ({ category3 = 0 }) =>
  [EYE_PINS_CATEGORY, HEAD_PINS_CATEGORY].includes(category3),
);
const weighed = soldBy(`${STRANDS} ${WEIGHABLE}`);
const reels = soldBy(REELS);
const strands = soldBy(STRANDS);
const splittable = countedBy(STRANDS);
const beads = both(splittable, ({ category1 }) => category1 === JEWELRY_BEADS_CATEGORY);
const charms = both(countedBy('pc'), ({ category2 }) => category2 === PENDANTS_CHARMS_CATEGORY);

export const NO_REQUIREMENT = 0;
export const OTHER_PACKING = 7;
export const PERSONALIZED_SERVICE = 8;

const [isDirect, isByPackage] = [true, true] as const;

/** In the order in which customers see them. */
export const PACKING_TYPES: readonly PackingType[] = [
  { id: NO_REQUIREMENT, appliesTo: always, label: 'No repacking requirement' },
  {
    id: 5,
    appliesTo: pieces,
    unit: 'pcs/bag',
    packerUnits: 'pc pcs pair pairs',
    label: 'Divide into small bags by pieces',
  },
  { id: 6, appliesTo: weighed, unit: 'g/bag', packerUnits: 'g pair pairs', label: 'Divide into small bags by weight' },
  {
    id: 13,
    appliesTo: pins,
    unit: 'pc/bag',
    packerUnits: 'pc pcs',
    label: 'Pins(straighten), divide into small bags by pieces',
  },
  {
    id: 14,
    appliesTo: pins,
    unit: 'pc/bag',
    packerUnits: 'pc pcs',
    label: 'Pins(not straighten), divide into small bags by pieces',
  },
  {
    id: 20,
    appliesTo: weighedPins,
    unit: 'g/bag',
    packerUnits: 'g',
    label: 'Pins(straighten), divide into small bags by weight',
  },
  { id: 1, appliesTo: reels, unit: 'm/reel', packerUnits: 'm', label: 'Wind onto one spool' },
  { id: 2, appliesTo: reels, unit: 'm/bag', packerUnits: 'm', label: 'Cut and bag packing' },
  { id: 3, appliesTo: reels, unit: 'm/reel', packerUnits: 'm', label: 'Cut and wind onto spools' },
  {
    id: 4,
    appliesTo: strands,
    unit: 'strand/card',
    hasPackSizeOne: isDirect,
    packerUnits: STRANDS,
    label: 'Full strand put on cards',
  },
  {
    id: 9,
    appliesTo: strands,
    unit: 'strand/bag',
    hasPackSizeOne: isDirect,
    packerUnits: STRANDS,
    label: 'Divide into Small Bags by Strands',
  },
  // no longer on offer, but some lines still have it
  {
    id: 10,
    appliesTo: () => false,
    unit: 'strand/card',
    hasPackSizeOne: isDirect,
    packerUnits: STRANDS,
    label: 'Cut and Put on cards',
  },
  {
    id: 15,
    appliesTo: splittable,
    unit: 'strand/bag',
    hasPackSizeOne: isDirect,
    splits: 2,
    label: 'Split 1 into 2 strands (bag packing)',
  },
  {
    id: 16,
    appliesTo: splittable,
    unit: 'strand/card',
    hasPackSizeOne: isDirect,
    splits: 2,
    label: 'Split 1 into 2 strands (put on cards)',
  },
  {
    id: 17,
    appliesTo: splittable,
    unit: 'strand/bag',
    hasPackSizeOne: isDirect,
    splits: 4,
    label: 'Split 1 into 4 strands (bag packing)',
  },
  {
    id: 18,
    appliesTo: splittable,
    unit: 'strand/card',
    hasPackSizeOne: isDirect,
    splits: 4,
    label: 'Split 1 into 4 strands (put on cards)',
  },
  {
    id: 19,
    appliesTo: always,
    unit: 'label/bag',
    hasPackSizeOne: isDirect,
    isByPackage,
    label: 'Label replacement without repacking',
  },
  {
    id: 21,
    appliesTo: always,
    unit: 'label/bag',
    hasPackSizeOne: isDirect,
    isByPackage,
    label: 'Label removal & bulk packing',
  },
  {
    id: 22,
    appliesTo: beads,
    unit: 'loop/strand',
    hasPackSizeOne: isDirect,
    packerUnits: STRANDS,
    label: 'Top loop for bead strands',
  },
  { id: 23, appliesTo: charms, unit: 'ring/pc', hasPackSizeOne: isDirect, packerUnits: 'pc', label: 'Add jump rings' },
  {
    id: 24,
    appliesTo: charms,
    unit: 'ring/pc',
    hasPackSizeOne: isDirect,
    packerUnits: 'pc',
    label: 'Remove jump rings',
  },
  { id: PERSONALIZED_SERVICE, appliesTo: ({ isLettering }) => !!isLettering, label: 'Personalized Service' },
  { id: OTHER_PACKING, appliesTo: always, label: 'Others' },
];

export const packingType = (id: number): PackingType =>
  PACKING_TYPES.find((type) => type.id === id) ?? PACKING_TYPES[0];

const PACKS: Record<string, [one: string, several: string]> = {
  'pcs/bag': ['Bag In Total', 'Bags In Total'],
  'g/bag': ['Bag In Total', 'Bags In Total'],
  'm/bag': ['Bag In Total', 'Bags In Total'],
  'm/reel': ['Reel In Total', 'Reels In Total'],
  'strand/card': ['Card In Total', 'Cards In Total'],
  'label/bag': ['Labels In Total', 'Labels In Total'],
  'loop/strand': ['Strands In Total', 'Strands In Total'],
  'ring/pc': ['PCS In Total', 'PCS In Total'],
};

/** What the packs of a type are called behind their number. Some have no word. */
export function packLabel({ unit = '' }: PackingType, packs: number): string {
  const [one, several] = PACKS[unit] ?? ['', ''];
  return packs > 1 ? several : one;
}
