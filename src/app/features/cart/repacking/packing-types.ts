import { PackingFeeInfo } from '../../../core/records/packing';

/** A way in which the shop can pack the goods of a cart line. */
export interface PackingType {
  id: number;
  label: string;
  /** Unit of the pack size, if the type has one. */
  unit?: string;
  /** Number of parts into which each strand is split. Each part makes one pack. */
  splits?: 2 | 4;
  /** If the packers measure the goods in one of these units (`processingUnitC3`), the server may have a price for it. */
  packerUnits?: string;
  appliesTo(line: PackingFeeInfo): boolean;
}

// units in which goods are sold, as the server names them
const REEL_UNITS = 'bundle bundles roll rolls m yard yards';
const STRAND_UNITS = 'strand strands';
const WEIGHABLE_UNITS = 'pc g bag bags pair pairs gross pound group groups';
// goods in these units can be counted, even if they are sold by weight
const COUNTABLE_UNITS =
  'pc pcs set sets g box boxes bag bags book books pair pairs board boards sheet sheets card cards batch batches dozen ' +
  'gross pound group groups bottle bottles strand strands';

const JEWELRY_BEADS_CATEGORY = 2;
const PENDANTS_CHARMS_CATEGORY = 294;
const EYE_PINS_CATEGORY = 340;
const HEAD_PINS_CATEGORY = 353;
const OTHER_PINS_CATEGORY = 372;

type LineCondition = PackingType['appliesTo'];

/** Whether the unit is one of `units`, a text with spaces between them. */
export const isOneOf = (units: string | undefined, unit: string | undefined) =>
  !!units && !!unit && units.split(' ').includes(unit.toLowerCase());

const isSoldIn = (units: string) => (line: PackingFeeInfo) => isOneOf(units, line.unitEn);
/** Whether the goods are sold in one of the units, or the packers use one of them. */
const isSoldOrPackedIn = (units: string) => (line: PackingFeeInfo) =>
  isSoldIn(units)(line) || isOneOf(units, line.processingUnitC3);
const both = (one: LineCondition, other: LineCondition) => (line: PackingFeeInfo) => one(line) && other(line);

const always = () => true;
const isPin: LineCondition = ({ category3 = 0 }) =>
  [EYE_PINS_CATEGORY, HEAD_PINS_CATEGORY, OTHER_PINS_CATEGORY].includes(category3);
const isCountable = both(isSoldIn(COUNTABLE_UNITS), (line) => !isPin(line));
const isCountablePin = both(isSoldOrPackedIn(COUNTABLE_UNITS), isPin);
const isWeighablePin = both(isSoldOrPackedIn(WEIGHABLE_UNITS), ({ category3 = 0 }) =>
  [EYE_PINS_CATEGORY, HEAD_PINS_CATEGORY].includes(category3),
);
const isWeighable = isSoldIn(`${STRAND_UNITS} ${WEIGHABLE_UNITS}`);
const isSoldByLength = isSoldIn(REEL_UNITS);
const isSoldInStrands = isSoldIn(STRAND_UNITS);
const hasStrands = isSoldOrPackedIn(STRAND_UNITS);
const isBeadStrand = both(hasStrands, ({ category1 }) => category1 === JEWELRY_BEADS_CATEGORY);
const isCharm = both(isSoldOrPackedIn('pc'), ({ category2 }) => category2 === PENDANTS_CHARMS_CATEGORY);

export const NO_REQUIREMENT = 0;
export const OTHER_PACKING = 7;
export const PERSONALIZED_SERVICE = 8;

/** In the order of the menu. */
export const PACKING_TYPES: readonly PackingType[] = [
  { id: NO_REQUIREMENT, appliesTo: always, label: 'No repacking requirement' },
  {
    id: 5,
    appliesTo: isCountable,
    unit: 'pcs/bag',
    packerUnits: 'pc pcs pair pairs',
    label: 'Divide into small bags by pieces',
  },
  {
    id: 6,
    appliesTo: isWeighable,
    unit: 'g/bag',
    packerUnits: 'g pair pairs',
    label: 'Divide into small bags by weight',
  },
  {
    id: 13,
    appliesTo: isCountablePin,
    unit: 'pc/bag',
    packerUnits: 'pc pcs',
    label: 'Pins(straighten), divide into small bags by pieces',
  },
  {
    id: 14,
    appliesTo: isCountablePin,
    unit: 'pc/bag',
    packerUnits: 'pc pcs',
    label: 'Pins(not straighten), divide into small bags by pieces',
  },
  {
    id: 20,
    appliesTo: isWeighablePin,
    unit: 'g/bag',
    packerUnits: 'g',
    label: 'Pins(straighten), divide into small bags by weight',
  },
  { id: 1, appliesTo: isSoldByLength, unit: 'm/reel', packerUnits: 'm', label: 'Wind onto one spool' },
  { id: 2, appliesTo: isSoldByLength, unit: 'm/bag', packerUnits: 'm', label: 'Cut and bag packing' },
  { id: 3, appliesTo: isSoldByLength, unit: 'm/reel', packerUnits: 'm', label: 'Cut and wind onto spools' },
  {
    id: 4,
    appliesTo: isSoldInStrands,
    unit: 'strand/card',
    packerUnits: STRAND_UNITS,
    label: 'Full strand put on cards',
  },
  {
    id: 9,
    appliesTo: isSoldInStrands,
    unit: 'strand/bag',
    packerUnits: STRAND_UNITS,
    label: 'Divide into Small Bags by Strands',
  },
  // no longer offered, but saved for some lines
  { id: 10, appliesTo: () => false, unit: 'strand/card', packerUnits: STRAND_UNITS, label: 'Cut and Put on cards' },
  { id: 15, appliesTo: hasStrands, unit: 'strand/bag', splits: 2, label: 'Split 1 into 2 strands (bag packing)' },
  { id: 16, appliesTo: hasStrands, unit: 'strand/card', splits: 2, label: 'Split 1 into 2 strands (put on cards)' },
  { id: 17, appliesTo: hasStrands, unit: 'strand/bag', splits: 4, label: 'Split 1 into 4 strands (bag packing)' },
  { id: 18, appliesTo: hasStrands, unit: 'strand/card', splits: 4, label: 'Split 1 into 4 strands (put on cards)' },
  { id: 19, appliesTo: always, unit: 'label/bag', label: 'Label replacement without repacking' },
  { id: 21, appliesTo: always, unit: 'label/bag', label: 'Label removal & bulk packing' },
  {
    id: 22,
    appliesTo: isBeadStrand,
    unit: 'loop/strand',
    packerUnits: STRAND_UNITS,
    label: 'Top loop for bead strands',
  },
  { id: 23, appliesTo: isCharm, unit: 'ring/pc', packerUnits: 'pc', label: 'Add jump rings' },
  { id: 24, appliesTo: isCharm, unit: 'ring/pc', packerUnits: 'pc', label: 'Remove jump rings' },
  { id: PERSONALIZED_SERVICE, appliesTo: ({ isLettering }) => !!isLettering, label: 'Personalized Service' },
  { id: OTHER_PACKING, appliesTo: always, label: 'Others' },
];

/** Returns the type with this id, or "No repacking requirement" if there is none. */
export const packingType = (id: number): PackingType =>
  PACKING_TYPES.find((type) => type.id === id) ?? PACKING_TYPES[0];

const PACK_LABELS: Record<string, [one: string, several: string]> = {
  'pcs/bag': ['Bag In Total', 'Bags In Total'],
  'g/bag': ['Bag In Total', 'Bags In Total'],
  'm/bag': ['Bag In Total', 'Bags In Total'],
  'm/reel': ['Reel In Total', 'Reels In Total'],
  'strand/card': ['Card In Total', 'Cards In Total'],
  'label/bag': ['Labels In Total', 'Labels In Total'],
  'loop/strand': ['Strands In Total', 'Strands In Total'],
  'ring/pc': ['PCS In Total', 'PCS In Total'],
};

/** Returns the text after the number of packs, such as "Bags In Total". It is empty if the type has none. */
export function packLabel({ unit = '' }: PackingType, packs: number): string {
  const [one, several] = PACK_LABELS[unit] ?? ['', ''];
  return packs > 1 ? several : one;
}
