import type { CartOwner } from '../call';
import { fullPrice, percentFor, percentOf, type Product, productById } from '../catalogue';
import { packingFee } from '../packing';
import { orderDiscount } from './discounts';
import { earnedGift } from './gifts';
import type { CartLine, GiftLine } from './lines';

/** A cart line with its product and price, in US dollars. */
export interface BilledLine {
  line: CartLine;
  product: Product;
  /** Price of one package after the best discount. */
  packagePrice: number;
  /** Price of the whole line without repacking. */
  sum: number;
}

/** The goods that a cart's owner would order now, and their price. Amounts are in US dollars. */
export interface Bill {
  lines: BilledLine[];
  gift?: GiftLine;
  /** Number of packages. */
  packages: number;
  goods: number;
  /** Price of repacking. */
  packing: number;
  /** Price of goods and repacking, before coupons, cash and shipping. */
  total: number;
  /** Weight in grams. */
  weight: number;
  /** Quantity discount of the whole order, in percent. Lines with a better discount keep theirs. */
  discount: number;
}

export const productOf = ({ productId }: CartLine): Product => productById(productId)!;

/** Returns why a line can't be ordered: the product is unavailable ('gone'), or the stock is too small ('short'). */
export function unavailableReason(line: CartLine, { state }: CartOwner): 'gone' | 'short' | undefined {
  const found = productOf(line);
  const most = state.stock.maxQtyOf(found);
  if (found.discontinued || !most) return 'gone';
  return line.qty > most ? 'short' : undefined;
}

/** Whether the line costs nothing: a free sample is only free at quantity 1. */
export const isFreeSample = ({ qty }: CartLine, { freeSample }: Product) => freeSample && qty === 1;

/** Calculates the order for the lines with these ids, or for the whole cart. Leaves out lines that can't be ordered. */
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

/** Adds amounts in whole cents to avoid rounding errors. */
const sumOf = (amounts: number[]) => amounts.reduce((sum, usd) => sum + Math.round(usd * 100), 0) / 100;
