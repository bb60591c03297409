import { ResponseState } from '../../src/app/core/response-state';
import { type Call, FIRST_VISITOR_ID } from '../call';
import { minQtyOf, percentFor, type Product, productById } from '../catalogue';
import type { Account, CartLine, ShopState } from '../state';

type Customer = Pick<Call, 'state' | 'customer'>;

/** What became of a customer's wish to have something in the cart. */
export interface AddToCartOutcome {
  state: ResponseState;
  /** The line that the product has now. */
  line?: CartLine;
  /** The most that the cart can have of it. */
  maxQty?: number;
  /** What the cart had of it before. */
  qtyBefore?: number;
}

/** Whole packages, however the app wrote the number. */
export const wholeQty = (qty: string | number | undefined) => Math.max(0, Math.floor(Number(qty))) || 0;

/** The one way into a cart for new goods. What can't be had in full is refused, and the cart stays as it was. */
export function tryAddToCart(call: Customer, owner: number, productId: number | string, qty: number): AddToCartOutcome {
  const { state } = call;
  const found = productById(productId);
  if (!found || found.discontinued) return { state: ResponseState.ProductOffShelf };
  if (found.onlyForYou && owner >= FIRST_VISITOR_ID) return { state: ResponseState.NeedLogin };
  const maxQty = state.stock.maxQtyOf(found);
  const qtyBefore = state.cart(owner).find((line) => line.productId === found.id)?.qty ?? 0;
  const wanted = Math.max(qtyBefore + qty, minQtyOf(found));
  if (wanted > maxQty) return { state: ResponseState.StockNotEnough, maxQty, qtyBefore };
  const line = state.addToCart(owner, found.id, wanted - qtyBefore);
  line.percentWhenAdded ??= percentFor(found, call);
  return { state: ResponseState.Success, line, maxQty, qtyBefore };
}

/** Gives a line another quantity, or the nearest that can be had. */
export function changeQty(state: ShopState, line: CartLine, qty: number): ResponseState {
  line.qty = clampQty(productById(line.productId)!, qty, state);
  return line.qty < qty ? ResponseState.StockNotEnough : ResponseState.Success;
}

/** Moves the visitor's lines and gift into the customer's cart, and answers what became of the ticked lines. */
export function mergeVisitorCart(
  state: ShopState,
  visitor: number,
  { id: owner }: Account,
  ticked: number[],
): number[] {
  const lines = state.cart(visitor);
  const moved = [...lines].reverse().map(({ id, productId, qty, ...more }) => {
    const line = Object.assign(state.addToCart(owner, productId, qty), more);
    changeQty(state, line, line.qty);
    return { id: line.id, ticked: ticked.includes(id) };
  });
  lines.length = 0;
  const gift = state.gifts.get(visitor);
  if (gift) state.gifts.set(owner, gift);
  state.gifts.delete(visitor);
  return moved.filter((line) => line.ticked).map(({ id }) => id);
}

/** A line of goods that have sold out keeps its quantity: it can't be ordered anyway. */
function clampQty(found: Product, qty: number, state: ShopState): number {
  const most = state.stock.maxQtyOf(found);
  return Math.min(Math.max(qty, minQtyOf(found)), most || Infinity);
}
