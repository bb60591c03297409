import type { FeeJson, PackingFeeInfo } from '../src/app/core/records/packing';
import { productById } from './catalogue';
import type { CartLine } from './state';
import { translateUnit } from './translations';

interface Price {
  /** US dollars for one pack. */
  usd: number;
  /** Units in which the price list has the work, as codes. */
  per: string;
  /** Strands that one becomes. */
  splits?: number;
  /** One pack for each package. */
  byPackage?: true;
}

/** By the number of the repacking type. What is not here is priced by hand. */
const PRICES: Record<number, Price> = {
  1: { usd: 0.3, per: 'm' },
  2: { usd: 0.12, per: 'm' },
  3: { usd: 0.35, per: 'm' },
  4: { usd: 0.08, per: 'strand' },
  5: { usd: 0.05, per: 'pc' },
  6: { usd: 0.06, per: 'g' },
  9: { usd: 0.05, per: 'strand' },
  13: { usd: 0.125, per: 'pc' },
  14: { usd: 0.07, per: 'pc' },
  15: { usd: 0.15, per: 'strand', splits: 2 },
  16: { usd: 0.18, per: 'strand', splits: 2 },
  17: { usd: 0.25, per: 'strand', splits: 4 },
  18: { usd: 0.3, per: 'strand', splits: 4 },
  19: { usd: 0.04, per: 'g', byPackage: true },
  20: { usd: 0.1, per: 'g' },
  21: { usd: 0.03, per: 'g', byPackage: true },
  22: { usd: 0.1, per: 'strand' },
  23: { usd: 0.02, per: 'pc' },
  24: { usd: 0.02, per: 'pc' },
};

/** The packers number some categories in a way of their own. */
const CHARMS = 294;
const HEAD_PINS = 353;

/** What a package holds: as it is sold, then as the packers count it. */
function contentOf({ productId }: CartLine) {
  const { good, package: pack, weight } = productById(productId)!;
  const unit = good.unit.toLowerCase().replace('pcs', 'pc');
  const sold = { unit, size: pack.qty };
  // rolls are measured and hanks are weighed
  const packed = unit === 'roll' ? { unit: 'm', size: 25 * pack.qty } : { unit: 'g', size: weight };
  return { sold, packed: unit === 'roll' || unit === 'hank' ? packed : sold, weight };
}

export const packPrice = (type: number, unit: string) => (PRICES[type]?.per === unit ? PRICES[type].usd : 0);

/** What the line's repacking costs, in the shop's own reckoning; nothing when that is settled by hand. */
function costOf(line: CartLine): Pick<FeeJson, 'fee' | 'packQty' | 'total'> | undefined {
  const { type = 0, num = 1 } = line.packing ?? {};
  const price = PRICES[type];
  if (!price) return undefined;
  const { sold, packed, weight } = contentOf(line);
  const content = [sold, packed, { unit: 'g', size: weight }].find(({ unit }) => unit === price.per);
  if (!content) return undefined;
  const parts = Math.round((1e4 * line.qty * content.size * (price.splits ?? 1)) / num);
  const packQty = price.byPackage ? line.qty : Math.ceil(parts / 1e4);
  return { fee: price.usd, packQty, total: Math.round((Math.round(price.usd * 1000) * packQty) / 10) / 100 };
}

/** In US dollars. */
export const packingFee = (line: CartLine): number => costOf(line)?.total ?? 0;

export function packingInfo(line: CartLine, lang: string): PackingFeeInfo {
  const { good, categories } = productById(line.productId)!;
  const { sold, packed, weight } = contentOf(line);
  const nameOf = ({ unit, size }: typeof sold) =>
    translateUnit(unit === sold.unit ? good.unit : unit.replace('pc', 'pcs'), size, lang);
  const [department, second, third] = categories;
  const cost = costOf(line);
  return {
    cartItemId: line.id,
    qty: line.qty,
    unit: nameOf(sold),
    unitEn: sold.unit,
    unitQty: sold.size,
    // tags are printed as the customer says
    isLettering: good.file === 'hang-tags.webp',
    category1: department.id,
    category2: department.name === 'Charms & Pendants' ? CHARMS : second?.id,
    category3: third?.name === 'Head & Eye Pins' ? HEAD_PINS : third?.id,
    weight,
    processingNumberC3: packed.size,
    processingUnitC3: packed.unit,
    processingUnitC3lang: nameOf(packed),
    feeJson: line.packing && { ...line.packing, ...cost, sure: !!cost },
  };
}
