import Big from 'big.js';
import { concatMap, first, from, map, Observable, takeWhile } from 'rxjs';
import { roundHalfUp } from '../../../core/money/round';
import { PackingFeeInfo } from '../../../core/records/packing';
import { ShoppingCartRest } from '../../../core/rest/shopping-cart-rest';
import { isOneOf, PackingType } from './packing-types';

/** Contents of one package, such as 50 g or 20 pieces. */
export interface PackageContents {
  size: number;
  /** Name of the unit in the customer's language. */
  unit: string;
  /** Name of the unit in the price list of the server. */
  code: string;
}

export interface Estimate {
  /** US dollars for one pack. */
  fee: number;
  packs: number;
  /** US dollars for all packs. */
  total: number;
  /** The contents on which the price is based. */
  contents: PackageContents;
}

/** Ids of the packing types that use spools. */
const SPOOL_TYPES = [1, 3];
const MAX_SPOOL_METRES = 100;
/** Cords are thicker than other goods. */
const MAX_CORD_SPOOL_METRES = 30;
const CORDS_CATEGORY = 48;

/**
 * Returns the contents of one ordered package, once for each unit in which the server may have a price for the packing type.
 * The most likely unit comes first.
 */
export function possibleContents(line: PackingFeeInfo, type: PackingType): [PackageContents, ...PackageContents[]] {
  const {
    unitQty,
    unit,
    unitEn,
    processingNumberC3: packerSize,
    processingUnitC3: packerUnit,
    processingUnitC3lang: packerUnitText,
    weight,
  } = line;
  const salesContents = { size: unitQty, unit, code: (unitEn || unit).toLowerCase() };
  const code = packerUnit?.toLowerCase();
  const packerContents = code && packerSize ? [{ size: packerSize, unit: packerUnitText || code, code }] : [];
  if (type.unit === 'g/bag' && salesContents.code !== 'g') {
    // the pack size is in grams, so the package must be measured in grams, too
    const weightContents = { size: weight, unit: 'g', code: 'g' };
    return code === 'g' && packerContents.length ? [packerContents[0], weightContents] : [weightContents];
  }
  return [
    salesContents,
    ...packerContents.filter(() => isOneOf(type.packerUnits, code)),
    // the price may be listed under "g", although the size is in the sales unit
    { ...salesContents, code: 'g' },
  ];
}

/**
 * Returns how many packs the shop makes from the goods of a line, rounded up. Some types split strands, or keep the packages.
 * @param packageSize number of units in each ordered package
 * @param packSize number of units in each new pack
 */
export function packCount({ qty }: PackingFeeInfo, type: PackingType, packageSize: number, packSize: number): number {
  // one label for each ordered package, however many units it contains
  if (type.unit === 'label/bag') return qty;
  const packs = new Big(qty)
    .times(packageSize)
    .div(packSize)
    .times(type.splits ?? 1);
  return packs.round(4).round(0, Big.roundUp).toNumber();
}

/**
 * Requests what repacking a line costs, in one possible unit after the other until there is a price. Emits undefined if there
 * is none, or if the new packs are too long for a spool.
 * @param packSize size of the new packs, in the unit of the type
 */
export function fetchEstimate(
  rest: ShoppingCartRest,
  line: PackingFeeInfo,
  type: PackingType,
  packSize: number,
): Observable<Estimate | undefined> {
  const { qty, category1, category2, category3 } = line;
  return from(possibleContents(line, type)).pipe(
    takeWhile(({ code }) => !exceedsSpool(line, type, code, packSize)),
    concatMap((contents) => {
      const packs = packCount(line, type, contents.size, packSize);
      const units = new Big(qty).times(contents.size).toNumber();
      return rest
        .getPackingFee(type.id, packSize, packs, units, category1, category2, category3, contents.code)
        .pipe(map((fee) => ({ fee: fee ?? 0, packs, total: totalFee(fee ?? 0, packs), contents })));
    }),
    first(({ fee }) => fee > 0, undefined),
  );
}

const totalFee = (fee: number, packs: number) => roundHalfUp(new Big(fee).times(packs), 2).toNumber();

const exceedsSpool = ({ category2 }: PackingFeeInfo, { id }: PackingType, code: string, metres: number) =>
  SPOOL_TYPES.includes(id) &&
  code === 'm' &&
  metres > (category2 === CORDS_CATEGORY ? MAX_CORD_SPOOL_METRES : MAX_SPOOL_METRES);
