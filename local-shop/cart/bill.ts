import type { Call } from '../call';
import { fullPrice, percentFor, percentOf, type Product, productById } from '../catalogue';
import { packingFee } from '../packing';
import type { CartLine, GiftLine } from '../state';
import { orderDiscount } from './discounts';
import { earnedGift } from './gifts';

export type CartOwner = Pick<Call, 'state' | 'customer' | 'owner'>;

/** A line with its product and what it costs, in US dollars. */
export interface BilledLine {
  line: CartLine;
  product: Product;
  /** One package, after the best of all discounts. */
  packagePrice: number;
  /** The whole line, without its packing. */
  sum: number;
}

/** What an owner would order now, and what it costs. Amounts are in US dollars. */
export interface Bill {
  lines: BilledLine[];
  /** The free gift that goes along. */
  gift?: GiftLine;
  packages: number;
  goods: number;
  packing: number;
  /** Goods and packing, before coupons, cash and shipping. */
  total: number;
  /** In grams. */
  weight: number;
  /** Percent that the size of the order takes off each line that has no better discount. */
  discount: number;
}

export const productOf = ({ productId }: CartLine): Product => productById(productId)!;

/** Why a line can't be ordered: it is no longer to be had, or there is less of it than it wants. */
export function unavailableReason(line: CartLine, { state }: CartOwner): 'gone' | 'short' | undefined {
  const found = productOf(line);
  const most = state.stock.maxQtyOf(found);
  if (found.discontinued || !most) return 'gone';
  return line.qty > most ? 'short' : undefined;
}

/** Free goods cost nothing one at a time. */
export const isFreeSample = ({ qty }: CartLine, { freeSample }: Product) => freeSample && qty === 1;

/** What the lines named, or all lines, come to. Those that can't be ordered are left out. */
export function billOf(owner: CartOwner, ids?: number[] | null): Bill {
  const chosen = owner.state
    .cart(owner.owner)
    .filter((line) => (ids?.includes(line.id) ?? true) && !unavailableReason(line, owner));
  const packages = chosen.reduce((sum, { qty }) => sum + qty, 0);
  const discount = orderDiscount(packages);
  const lines = chosen.map((line) => billLine(line, discount, owner));
  const goods = sumOf(lines.map(({ sum }) => sum));
  const packing = sumOf(chosen.map(packingFee));
  const gift = earnedGift(owner, goods);
  const weight = lines.reduce((sum, { line, product: { weight } }) => sum + line.qty * weight, 0);
  return {
    lines,
    gift,
    packages,
    goods,
    packing,
    total: sumOf([goods, packing]),
    weight: weight + (gift ? productById(gift.productId)!.weight : 0),
    discount,
  };
}

function billLine(line: CartLine, discount: number, owner: CartOwner): BilledLine {
  const found = productOf(line);
  const percent = Math.min(percentFor(found, owner), 100 - discount);
  const price = isFreeSample(line, found) ? 0 : percentOf(fullPrice(found, line.qty), percent);
  return { line, product: found, packagePrice: price, sum: sumOf([price * line.qty]) };
}

/** In whole cents, where nothing gets lost. */
const sumOf = (amounts: number[]) => amounts.reduce((sum, usd) => sum + Math.round(usd * 100), 0) / 100;
