import type { AddToCartResult } from '../../src/app/core/records/cart';
import type { ProductQty } from '../../src/app/core/records/requests';
import { ResponseState } from '../../src/app/core/response-state';
import type { Call, Routes } from '../call';
import { card, displayAmount, leastOf, onTop, priceFor, product, type Product, without } from '../catalogue';
import { visitorOf } from '../sign-in';
import type { CartLine } from '../state';

const MOST = 9999;
const PAGE_SIZE = 20;

/** Stock that can't be ordered anew: more than there is can't be sold. Everything else becomes a pre-order. */
function isShort(wanted: number, found: Product, call: Call): boolean {
  const { isBindStock, isClearanceInventory } = card(found, call);
  return !!(isBindStock || isClearanceInventory) && wanted > found.stock;
}

/** US dollars for one package: the better of the price for everybody and the batch discount on the full price. */
function unitPrice(found: Product, call: Call, qty: number): number {
  if (found.free && qty === 1) return 0;
  const { batchDiscount = 0 } = call.customer ?? {};
  const usual = priceFor(found, call, qty);
  if (batchDiscount === 0 || batchDiscount === 100) return usual;
  const full = priceFor({ ...found, deal: undefined }, {}, qty);
  return Math.min(usual, full * (1 - batchDiscount / 100));
}

const productOf = ({ productId }: CartLine) => product(productId)!;

function add(call: Call): AddToCartResult {
  const { state, customer, query } = call;
  const found = product(query['productId']);
  if (!found || found.gone) return { res: { state: ResponseState.ProductOffShelf } };
  if (found.onlyForYou && !customer) return { res: { state: ResponseState.NeedLogin } };

  const owner = call.owner ?? visitorOf(call);
  const qty = wholeQty(query['qty']) || leastOf(found);
  const held = state.cart(owner).find(({ productId }) => productId === found.id)?.qty ?? 0;
  if (isShort(held + qty, found, call)) {
    return { res: { state: ResponseState.StockNotEnough }, stock: found.stock, reCartProductQty: held };
  }
  const { id } = state.addToCart(owner, found.id, qty);
  const lines = state.cart(owner);
  return {
    res: { state: ResponseState.Success },
    id,
    cartCustomerId: call.owner ? undefined : owner,
    cartCount: lines.length,
    productItems: units(lines),
    shoppingCartTotalAmount: value(lines, call),
    batchDiscount: customer?.batchDiscount ?? 0,
  };
}

function addMany(call: Call) {
  const { state, body } = call;
  const owner = call.owner ?? visitorOf(call);
  const added = (body.ipProducts as ProductQty[])
    .filter(({ productId }) => product(productId)?.gone === false)
    .map(({ productId, qty }) => ({ id: 0, productId, qty: wholeQty(qty) || 1 }));
  for (const { productId, qty } of added) state.addToCart(owner, productId, qty);
  return { total: value(added, call), cartCount: state.cart(owner).length };
}

/** What leaves the cart can be found again in its recycle bin. */
function remove({ state, owner }: Call, ids: number[]): CartLine[] {
  const lines = state.cart(owner);
  const removed = lines.filter(({ id }) => ids.includes(id));
  if (!removed.length) return [];
  state.carts.set(
    owner!,
    lines.filter((line) => !removed.includes(line)),
  );
  const shelf = state.shelves.of(owner);
  shelf.cartBin = onTop(
    removed.map(({ productId }) => productId),
    shelf.cartBin,
  );
  return removed;
}

function recover({ state, owner, body }: Call) {
  const shelf = state.shelves.of(owner);
  const ids = shelf.cartBin.filter((id) => body.includes(id));
  shelf.cartBin = without(ids, shelf.cartBin);
  for (const id of ids) state.addToCart(owner!, id, leastOf(product(id)!));
  return { state: ResponseState.Success, data: state.cart(owner).length };
}

function updateQty(call: Call) {
  const { state, owner, body } = call;
  const line = state.cart(owner).find(({ id }) => id === body.cartId);
  if (!line) return { status: ResponseState.ProductOffShelf };
  const found = productOf(line);
  const wanted = wholeQty(body.qty) || line.qty;
  const short = isShort(wanted, found, call);
  line.qty = short ? found.stock : wanted;
  return { status: short ? ResponseState.StockNotEnough : ResponseState.Success, item: lineRecord(line, call) };
}

const wholeQty = (qty: string | number) => Math.min(MOST, Math.max(0, Math.floor(Number(qty)))) || 0;

const units = (lines: CartLine[]) => lines.reduce((sum, { qty }) => sum + qty, 0);

/** In US dollars. */
function value(lines: CartLine[], call: Call): number {
  const sum = lines.reduce((total, line) => total + line.qty * unitPrice(productOf(line), call, line.qty), 0);
  return Math.round(sum * 100) / 100;
}

/** The product with what the cart adds to it. */
function lineRecord(line: CartLine, call: Call) {
  const found = productOf(line);
  return {
    ...card(found, call),
    id: line.id,
    qty: line.qty,
    stock: found.stock,
    fee: 0,
    hasFee: false,
    cartDisabled: found.gone,
    hasSimilarProduct: found.gone,
    shortageInStock: isShort(line.qty, found, call),
    promotionCountDown: found.deal?.seconds,
    // the quantity may be edited
    sample: 2,
  };
}

const linesOf = ({ state, owner }: Call) => state.cart(owner);

function ticked(call: Call): CartLine[] {
  const ids: number[] | null | undefined = call.body.checkedCartIds;
  return linesOf(call).filter(({ id }) => ids?.includes(id) ?? true);
}

function statistic(call: Call) {
  const lines = ticked(call);
  const goods = value(lines, call);
  const promoted = linesOf(call).filter((line) => productOf(line).deal).length;
  return {
    totalWeight: lines.reduce((sum, line) => sum + line.qty * productOf(line).weight, 0),
    needPayPrice: displayAmount(goods, call.currency),
    productTotalAmount: goods,
    zvProductTotalAmount: goods,
    noVolumeProductAmount: goods,
    selectedProductTotalAmount: 0,
    checkedProductQtyMap: {
      All: linesOf(call).length,
      Normal: linesOf(call).length - promoted,
      Promotion: promoted,
    },
  };
}

function info(call: Call) {
  const lines = linesOf(call);
  return {
    showState: lines.length > 0,
    allZvCartIds: lines.map(({ id }) => id),
    totalQty: lines.length,
    productQty: lines.length,
    totalItems: units(lines),
    balance: call.customer?.credit ?? 0,
    batchDiscount: call.customer?.batchDiscount ?? 0,
    catFilters: [],
    statistic: statistic(call),
  };
}

function products(call: Call) {
  const lines = linesOf(call);
  const page = call.body.page ?? 1;
  const shown = lines.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE);
  const goods = value(ticked(call), call);
  return {
    zvPageData: {
      datas: shown.map((line) => lineRecord(line, call)),
      page,
      size: PAGE_SIZE,
      total: lines.length,
    },
    allZvCartIds: lines.map(({ id }) => id),
    unAvailableCartId: lines.filter((line) => productOf(line).gone).map(({ id }) => id),
    totalQty: lines.length,
    productTotalAmount: goods,
    needPayPrice: displayAmount(goods, call.currency),
  };
}

/** What the cart's goods are worth in US dollars. */
export const cartValue = (call: Call) => value(linesOf(call), call);

export const cartRoutes: Routes = {
  'GET cart/cookieCustomerId': (call) => ({ message: String(visitorOf(call)) }),
  'GET cart/addToCart': add,
  'POST cart/batchAddToCart': addMany,
  'POST cart/remove/:owner': (call) => void remove(call, call.body),
  'GET cart/removeSingle/:owner': (call) => {
    const [line] = remove(call, [Number(call.query['itemId'])]);
    return line && lineRecord(line, call);
  },
  'POST cart/recoverProductInRecycleBin': recover,
  'POST cart/updateQty': updateQty,
  'POST cart/getCartStatistic': statistic,
  'POST cart/getCartInfo': info,
  'POST cart/getCartProduct': products,
  'POST cart/getFbData/:owner': (call) => ({ total: cartValue(call) }),
  'GET cart/getSensitiveProductIds': () => [],
};
