import { ResponseState } from '../../src/app/core/response-state';
import { type Call, FIRST_VISITOR } from '../call';
import { leastOf, percentFor, type Product, product } from '../catalogue';
import type { Account, CartLine, ShopState } from '../state';

type Asking = Pick<Call, 'state' | 'customer'>;

/** What became of a customer's wish to have something in the cart. */
export interface Verdict {
  state: ResponseState;
  /** The line that the product has now. */
  line?: CartLine;
  /** The most that the cart can have of it. */
  most?: number;
  /** What the cart had of it before. */
  held?: number;
}

/** Whole packages, however the app wrote the number. */
export const wholeQty = (qty: string | number | undefined) => Math.max(0, Math.floor(Number(qty))) || 0;

/** The one way into a cart for new goods. What can't be had in full is refused, and the cart stays as it was. */
export function putIn(call: Asking, owner: number, productId: number | string, qty: number): Verdict {
  const { state } = call;
  const found = product(productId);
  if (!found || found.gone) return { state: ResponseState.ProductOffShelf };
  if (found.onlyForYou && owner >= FIRST_VISITOR) return { state: ResponseState.NeedLogin };
  const most = state.stock.mostOf(found);
  const held = state.cart(owner).find((line) => line.productId === found.id)?.qty ?? 0;
  const wanted = Math.max(held + qty, leastOf(found));
  if (wanted > most) return { state: ResponseState.StockNotEnough, most, held };
  const line = state.addToCart(owner, found.id, wanted - held);
  line.joinedAt ??= percentFor(found, call);
  return { state: ResponseState.Success, line, most, held };
}

/** Gives a line another quantity, or the nearest that can be had. */
export function change(state: ShopState, line: CartLine, qty: number): ResponseState {
  line.qty = within(product(line.productId)!, qty, state);
  return line.qty < qty ? ResponseState.StockNotEnough : ResponseState.Success;
}

/** Moves the visitor's lines and gift into the customer's cart, and answers what became of the ticked lines. */
export function takeOver(state: ShopState, visitor: number, { id: owner }: Account, ticked: number[]): number[] {
  const lines = state.cart(visitor);
  const moved = [...lines].reverse().map(({ id, productId, qty, ...more }) => {
    const line = Object.assign(state.addToCart(owner, productId, qty), more);
    change(state, line, line.qty);
    return { id: line.id, ticked: ticked.includes(id) };
  });
  lines.length = 0;
  const gift = state.gifts.get(visitor);
  if (gift) state.gifts.set(owner, gift);
  state.gifts.delete(visitor);
  return moved.filter((line) => line.ticked).map(({ id }) => id);
}

/** A line of goods that have sold out keeps its quantity: it can't be ordered anyway. */
function within(found: Product, qty: number, state: ShopState): number {
  const most = state.stock.mostOf(found);
  return Math.min(Math.max(qty, leastOf(found)), most || Infinity);
}
