import { ResponseState } from '../../src/app/core/response-state';
import { type Account, FIRST_VISITOR_ID } from '../accounts';
import type { Call } from '../call';
import { minQtyOf, percentFor, type Product, productById } from '../catalogue';
import type { ShopState } from '../state';
import type { CartLine } from './lines';

type Buyer = Pick<Call, 'state' | 'customer'>;

export interface AddToCartOutcome {
  state: ResponseState;
  line?: CartLine;
  /** What can still be added. */
  stock?: number;
  qtyBefore?: number;
}

/** Converts a quantity from a request to a whole number, 0 if it isn't one. */
export const wholeQty = (qty: string | number | undefined) => Math.max(0, Math.floor(Number(qty))) || 0;

/** Adds a product to a cart. Refuses if the full quantity isn't available. */
export function tryAddToCart(call: Buyer, owner: number, productId: number | string, qty: number): AddToCartOutcome {
  const { state } = call;
  const found = productById(productId);
  if (!found || found.discontinued) return { state: ResponseState.ProductOffShelf };
  if (found.onlyForYou && owner >= FIRST_VISITOR_ID) return { state: ResponseState.NeedLogin };
  const maxQty = state.stock.maxQtyOf(found);
  const qtyBefore = state.cart(owner).find((line) => line.productId === found.id)?.qty ?? 0;
  const wanted = Math.max(qtyBefore + qty, minQtyOf(found));
  if (wanted > maxQty)
    return { state: ResponseState.StockNotEnough, stock: Math.max(0, maxQty - qtyBefore), qtyBefore };
  const line = state.addToCart(owner, found.id, wanted - qtyBefore);
  line.percentWhenAdded ??= percentFor(found, call);
  return { state: ResponseState.Success, line, qtyBefore };
}

/** Sets the quantity of a line, or the nearest possible one. */
export function changeQty(state: ShopState, line: CartLine, qty: number): ResponseState {
  line.qty = clampQty(productById(line.productId)!, qty, state);
  return line.qty < qty ? ResponseState.StockNotEnough : ResponseState.Success;
}

/** Moves the visitor's lines and gift into the customer's cart. Returns the new ids of the selected lines. */
export function mergeVisitorCart(
  state: ShopState,
  visitor: number,
  { id: owner }: Account,
  selectedIds: number[],
): number[] {
  const lines = state.cart(visitor);
  const moved = [...lines].reverse().map(({ id, productId, qty, ...more }) => {
    const line = Object.assign(state.addToCart(owner, productId, qty), more);
    changeQty(state, line, line.qty);
    return { id: line.id, isSelected: selectedIds.includes(id) };
  });
  lines.length = 0;
  const gift = state.gifts.get(visitor);
  if (gift) state.gifts.set(owner, gift);
  state.gifts.delete(visitor);
  return moved.filter((line) => line.isSelected).map(({ id }) => id);
}

/** Limits a quantity to the allowed range. Sold-out products keep any quantity, since they can't be ordered. */
function clampQty(found: Product, qty: number, state: ShopState): number {
  const most = state.stock.maxQtyOf(found);
  return Math.min(Math.max(qty, minQtyOf(found)), most || Infinity);
}
