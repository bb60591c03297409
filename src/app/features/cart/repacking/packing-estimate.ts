import Big from 'big.js';
import { concatMap, first, from, map, Observable, takeWhile } from 'rxjs';
import { roundHalfUp } from '../../../core/money/round';
import { PackingFeeInfo } from '../../../core/records/packing';
import { ShoppingCartRest } from '../../../core/rest/shopping-cart-rest';
import { isOneOf, PackingType } from './packing-types';

/** Size of one package in one of the units in which it can be measured. */
export interface Measure {
  /** Number of units in a package. */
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
  /** The measure on which the price is based. */
  measure: Measure;
}

/** Ids of the packing types with spools. */
const SPOOL_TYPES = [1, 3];
/** Greatest length on a spool. */
const SPOOL_METRES = 100;
/** Greatest length of a cord on a spool. Cords are thicker. */
const CORD_SPOOL_METRES = 30;
const CORDS_CATEGORY = 48;

/** Returns the measures for which the server may have a price, the most likely first. */
export function possibleMeasures(line: PackingFeeInfo, type: PackingType): [Measure, ...Measure[]] {
  const { unitQty, unit, unitEn, processingNumberC3, processingUnitC3, processingUnitC3lang, weight } = line;
  const salesMeasure = { size: unitQty, unit, code: (unitEn || unit).toLowerCase() };
  const code = processingUnitC3?.toLowerCase();
  const packerMeasures =
    code && processingNumberC3 ? [{ size: processingNumberC3, unit: processingUnitC3lang || code, code }] : [];
  if (type.unit === 'g/bag' && salesMeasure.code !== 'g') {
    // the pack size is in grams, so the package must be measured in grams, too
    const weightMeasure = { size: weight, unit: 'g', code: 'g' };
    return code === 'g' && packerMeasures.length ? [packerMeasures[0], weightMeasure] : [weightMeasure];
  }
  return [
    salesMeasure,
    ...packerMeasures.filter(() => isOneOf(type.packerUnits, code)),
    { ...salesMeasure, code: 'g' },
  ];
}

/** Returns the number of packs that are made from a line. The last one may be partly filled. */
export function packCount({ qty }: PackingFeeInfo, type: PackingType, packageSize: number, packSize: number): number {
  if (type.isByPackage) return qty;
  const packs = new Big(qty)
    .times(packageSize)
    .div(packSize)
    .times(type.splits ?? 1);
  return packs.round(4).round(0, Big.roundUp).toNumber();
}

/** Emits what repacking costs, or undefined if the server has no price for it. */
export function estimate(
  rest: ShoppingCartRest,
  line: PackingFeeInfo,
  type: PackingType,
  packSize: number,
): Observable<Estimate | undefined> {
  const { qty, category1, category2, category3 } = line;
  return from(possibleMeasures(line, type)).pipe(
    takeWhile(({ code }) => !exceedsSpool(line, type, code, packSize)),
    concatMap((measure) => {
      const packs = packCount(line, type, measure.size, packSize);
      const units = new Big(qty).times(measure.size).toNumber();
      return rest
        .getPackingFee(type.id, packSize, packs, units, category1, category2, category3, measure.code)
        .pipe(map((fee) => ({ fee: fee ?? 0, packs, total: totalFee(fee ?? 0, packs), measure })));
    }),
    first(({ fee }) => fee > 0, undefined),
  );
}

const totalFee = (fee: number, packs: number) => roundHalfUp(new Big(fee).times(packs), 2).toNumber();

const exceedsSpool = ({ category2 }: PackingFeeInfo, { id }: PackingType, code: string, metres: number) =>
  SPOOL_TYPES.includes(id) &&
  code === 'm' &&
  metres > (category2 === CORDS_CATEGORY ? CORD_SPOOL_METRES : SPOOL_METRES);
