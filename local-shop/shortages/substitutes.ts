import type { Call } from '../call';
import type { CartLine } from '../cart/lines';
import { minQtyOf, percentOf, priceFor, type Product, productById } from '../catalogue';
import type { Order, OrderLine, ShortageChoices } from '../orders';
import { packingFee } from '../packing';
import type { ShopState } from '../state';

/** Discount on products that replace missing goods. */
export const SUBSTITUTE_DISCOUNT_PERCENT = 20;

/** Returns the customer's choices for the order. Creates an empty record if there are none. */
export const shortageChoicesOf = (order: Order): ShortageChoices => (order.shortageChoices ??= { substitutes: [] });

/** Returns the substitutes as order lines, at current prices. */
export const substitutesOf = (order: Order, call: Call): OrderLine[] =>
  shortageChoicesOf(order).substitutes.map((line) => {
    const { id, productId, qty, packing } = line;
    const full = priceFor(productById(productId)!, call, qty);
    const price = percentOf(full, 100 - SUBSTITUTE_DISCOUNT_PERCENT);
    return { id, productId, qty, price, fullPrice: full, packingFee: packingFee(line), packing, ready: qty };
  });

/** Sets the quantity of a product that replaces missing goods. */
export function setSubstitute(order: Order, { id: productId }: Product, qty: number, state: ShopState): void {
  const { substitutes } = shortageChoicesOf(order);
  const known = substitutes.find((line) => line.productId === productId);
  if (known) known.qty = qty;
  else substitutes.push({ id: state.newId(), productId, qty });
}

export function removeSubstitute(order: Order, productId: number): void {
  const choices = shortageChoicesOf(order);
  choices.substitutes = choices.substitutes.filter((line) => line.productId !== productId);
}

/** Whether the full quantity is in stock. Substitutes are sent at once, so nothing is reordered for them. */
export function isSubstituteAvailable(
  { productId, qty }: Pick<CartLine, 'productId' | 'qty'>,
  state: ShopState,
): boolean {
  const found = productById(productId)!;
  return !found.discontinued && qty <= state.stock.of(found) && qty >= minQtyOf(found);
}
