import type { Call } from '../call';
import { leastOf, partOf, priceFor, type Product, product } from '../catalogue';
import type { Order, OrderLine, Settling } from '../orders';
import { packingFee } from '../packing';
import type { CartLine, ShopState } from '../state';

/** Percent off the goods that stand in for what an order lacks. */
export const OFF = 20;

export const settlingOf = (order: Order): Settling => (order.settling ??= { substitutes: [] });

/** The substitutes as lines of the order, at today's prices. */
export const substitutesOf = (order: Order, call: Call): OrderLine[] =>
  settlingOf(order).substitutes.map((line) => {
    const { id, productId, qty, packing } = line;
    const full = priceFor(product(productId)!, call, qty);
    const price = partOf(full, 100 - OFF);
    return { id, productId, qty, price, fullPrice: full, packingFee: packingFee(line), packing, ready: qty };
  });

/** Sets how many of a product are to stand in for something. */
export function choose(order: Order, { id: productId }: Product, qty: number, state: ShopState): void {
  const { substitutes } = settlingOf(order);
  const known = substitutes.find((line) => line.productId === productId);
  if (known) known.qty = qty;
  else substitutes.push({ id: state.newId(), productId, qty });
}

export function drop(order: Order, productId: number): void {
  const settling = settlingOf(order);
  settling.substitutes = settling.substitutes.filter((line) => line.productId !== productId);
}

/** They travel at once, so there is only what is on hand. */
export function isEnough({ productId, qty }: Pick<CartLine, 'productId' | 'qty'>, state: ShopState): boolean {
  const found = product(productId)!;
  return !found.gone && qty <= state.stock.of(found) && qty >= leastOf(found);
}
