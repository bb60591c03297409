import Big from 'big.js';
import { concatMap, first, from, map, Observable, takeWhile } from 'rxjs';
import { roundHalfUp } from '../../../core/money/round';
import { PackingFeeInfo } from '../../../core/records/packing';
import { ShoppingCartRest } from '../../../core/rest/shopping-cart-rest';
import { isOneOf, PackingType } from './packing-types';

/** One way to measure a package. */
export interface Measure {
  /** What a package holds, in the unit. */
  size: number;
  /** The unit in the customer's language. */
  unit: string;
  /** The unit as the shop's price list names it. */
  code: string;
}

export interface Estimate {
  /** US dollars for one pack. */
  fee: number;
  packs: number;
  /** US dollars. */
  total: number;
  /** What the price goes by. */
  measure: Measure;
}

/** Spools hold so many metres, and less of the thick cords. */
const SPOOL_TYPES = [1, 3];
const SPOOL_METRES = 100;
const CORD_SPOOL_METRES = 30;
const CORDS_CATEGORY = 48;

/** The ways to measure a package that the shop may have a price for, the likeliest first. */
export function possibleMeasures(line: PackingFeeInfo, type: PackingType): [Measure, ...Measure[]] {
  const { unitQty, unit, unitEn, processingNumberC3, processingUnitC3, processingUnitC3lang, weight } = line;
  const sold = { size: unitQty, unit, code: (unitEn || unit).toLowerCase() };
  const code = processingUnitC3?.toLowerCase();
  const packed =
    code && processingNumberC3 ? [{ size: processingNumberC3, unit: processingUnitC3lang || code, code }] : [];
  if (type.unit === 'g/bag' && sold.code !== 'g') {
    // only grams can be divided by grams
    const weighed = { size: weight, unit: 'g', code: 'g' };
    return code === 'g' && packed.length ? [packed[0], weighed] : [weighed];
  }
  return [sold, ...packed.filter(() => isOneOf(type.packerUnits, code)), { ...sold, code: 'g' }];
}

/** Packs that come out of the line. The last one may be half full. */
export function packCount({ qty }: PackingFeeInfo, type: PackingType, packageSize: number, packSize: number): number {
  if (type.isByPackage) return qty;
  const packs = new Big(qty)
    .times(packageSize)
    .div(packSize)
    .times(type.splits ?? 1);
  return packs.round(4).round(0, Big.roundUp).toNumber();
}

/** What repacking will cost, or nothing when the shop has no price for it. */
export function estimate(
  rest: ShoppingCartRest,
  line: PackingFeeInfo,
  type: PackingType,
  packSize: number,
): Observable<Estimate | undefined> {
  const { qty, category1, category2, category3 } = line;
  return from(possibleMeasures(line, type)).pipe(
    takeWhile(({ code }) => !isTooLong(line, type, code, packSize)),
    concatMap((measure) => {
      const packs = packCount(line, type, measure.size, packSize);
      const units = new Big(qty).times(measure.size).toNumber();
      return rest
        .getPackingFee(type.id, packSize, packs, units, category1, category2, category3, measure.code)
        .pipe(map((fee) => ({ fee: fee ?? 0, packs, total: totalOf(fee ?? 0, packs), measure })));
    }),
    first(({ fee }) => fee > 0, undefined),
  );
}

const totalOf = (fee: number, packs: number) => roundHalfUp(new Big(fee).times(packs), 2).toNumber();

const isTooLong = ({ category2 }: PackingFeeInfo, { id }: PackingType, code: string, metres: number) =>
  SPOOL_TYPES.includes(id) &&
  code === 'm' &&
  metres > (category2 === CORDS_CATEGORY ? CORD_SPOOL_METRES : SPOOL_METRES);
