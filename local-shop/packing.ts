import type { FeeJson, PackingFeeInfo } from '../src/app/core/records/packing';
import type { CartLine } from './cart/lines';
import { productById } from './catalogue';
import { translateUnit } from './translations';

interface RepackingPrice {
  /** Price of one repacked package, in US dollars. */
  usd: number;
  /** Unit that the price refers to, such as 'pc' or 'strand'. */
  unit: string;
  /** Number of strands that one strand is split into. */
  strandsFromOne?: number;
  /** Charge one pack for each ordered package. */
  byPackage?: true;
}

/** Prices by repacking type. Other types are priced by hand. */
const PRICES: Record<number, RepackingPrice> = {
  1: { usd: 0.3, unit: 'm' },
  2: { usd: 0.12, unit: 'm' },
  3: { usd: 0.35, unit: 'm' },
  4: { usd: 0.08, unit: 'strand' },
  5: { usd: 0.05, unit: 'pc' },
  6: { usd: 0.06, unit: 'g' },
  9: { usd: 0.05, unit: 'strand' },
  13: { usd: 0.125, unit: 'pc' },
  14: { usd: 0.07, unit: 'pc' },
  15: { usd: 0.15, unit: 'strand', strandsFromOne: 2 },
  16: { usd: 0.18, unit: 'strand', strandsFromOne: 2 },
  17: { usd: 0.25, unit: 'strand', strandsFromOne: 4 },
  18: { usd: 0.3, unit: 'strand', strandsFromOne: 4 },
  19: { usd: 0.04, unit: 'g', byPackage: true },
  20: { usd: 0.1, unit: 'g' },
  21: { usd: 0.03, unit: 'g', byPackage: true },
  22: { usd: 0.1, unit: 'strand' },
  23: { usd: 0.02, unit: 'pc' },
  24: { usd: 0.02, unit: 'pc' },
};

/** The app's repacking rules use their own ids for these two categories. */
const CHARMS_CATEGORY_ID = 294;
const HEAD_PINS_CATEGORY_ID = 353;

/** Returns the content of a package in the unit of sale and in the unit for repacking. */
function packageContentOf({ productId }: CartLine) {
  const { base, package: pack, weight } = productById(productId)!;
  const unit = base.unit.toLowerCase().replace('pcs', 'pc');
  const sold = { unit, size: pack.qty };
  // repacking measures rolls in metres and hanks in grams
  const packed = unit === 'roll' ? { unit: 'm', size: 25 * pack.qty } : { unit: 'g', size: weight };
  return { sold, packed: unit === 'roll' || unit === 'hank' ? packed : sold, weight };
}

/** Returns the price of one pack in US dollars, or 0 if the unit doesn't match. */
export const packPrice = (type: number, unit: string) => (PRICES[type]?.unit === unit ? PRICES[type].usd : 0);

/** Calculates the repacking cost of a line. Returns nothing if it is priced by hand. */
function costOf(line: CartLine): Pick<FeeJson, 'fee' | 'packQty' | 'total'> | undefined {
  const { type = 0, num = 1 } = line.packing ?? {};
  const price = PRICES[type];
  if (!price) return undefined;
  const { sold, packed, weight } = packageContentOf(line);
  const content = [sold, packed, { unit: 'g', size: weight }].find(({ unit }) => unit === price.unit);
  if (!content) return undefined;
  const parts = Math.round((1e4 * line.qty * content.size * (price.strandsFromOne ?? 1)) / num);
  const packQty = price.byPackage ? line.qty : Math.ceil(parts / 1e4);
  return { fee: price.usd, packQty, total: Math.round((Math.round(price.usd * 1000) * packQty) / 10) / 100 };
}

/** Returns the repacking cost of a line in US dollars. */
export const packingFee = (line: CartLine): number => costOf(line)?.total ?? 0;

/** Returns the data for the repacking dialog of a line. */
export function packingInfo(line: CartLine, lang: string): PackingFeeInfo {
  const { base, categories } = productById(line.productId)!;
  const { sold, packed, weight } = packageContentOf(line);
  const nameOf = ({ unit, size }: typeof sold) =>
    translateUnit(unit === sold.unit ? base.unit : unit.replace('pc', 'pcs'), size, lang);
  const [department, second, third] = categories;
  const cost = costOf(line);
  return {
    cartItemId: line.id,
    qty: line.qty,
    unit: nameOf(sold),
    unitEn: sold.unit,
    unitQty: sold.size,
    // tags are printed with the customer's text
    isLettering: base.file === 'hang-tags.webp',
    category1: department.id,
    category2: department.name === 'Charms & Pendants' ? CHARMS_CATEGORY_ID : second?.id,
    category3: third?.name === 'Head & Eye Pins' ? HEAD_PINS_CATEGORY_ID : third?.id,
    weight,
    processingNumberC3: packed.size,
    processingUnitC3: packed.unit,
    processingUnitC3lang: nameOf(packed),
    feeJson: line.packing && { ...line.packing, ...cost, sure: !!cost },
  };
}
