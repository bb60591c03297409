import type {
  AddToCartResult,
  CartInfoResult,
  CartProductResult,
  UpdateQtyResult,
} from '../../src/app/core/records/cart';
import type { ProductQty } from '../../src/app/core/records/requests';
import { ResponseState } from '../../src/app/core/response-state';
import { type Call, type Routes, withState } from '../call';
import {
  billOf,
  cartStatistic,
  changeQty,
  chooseGift,
  filteredLineRecords,
  giftActivities,
  giftRecord,
  isRestricted,
  lineRecord,
  linesOf,
  productOf,
  tryAddToCart,
  unavailableReason,
  wholeQty,
} from '../cart';
import type { CartLine } from '../cart/lines';
import { categoryFilters, minQtyOf, moveToFront, productById, without } from '../catalogue';
import { PAYPAL_CLIENT } from '../paypal';
import { ensureVisitorId } from '../sign-in';
import { addToLists } from './wishlist';

const PAGE_SIZE = 20;

const success = withState('Success');

/** Returns the value of the goods in the cart, in US dollars. */
export const cartValue = (call: Call) => billOf(call).goods;

const packagesIn = (lines: CartLine[]) => lines.reduce((sum, { qty }) => sum + qty, 0);

function add(call: Call): AddToCartResult {
  const { state, customer, query } = call;
  const owner = call.owner ?? ensureVisitorId(call);
  const { line, stock, qtyBefore, ...res } = tryAddToCart(call, owner, query['productId'], wholeQty(query['qty']));
  if (!line) return { res, stock, reCartProductQty: qtyBefore };
  const lines = state.cart(owner);
  return {
    res,
    id: line.id,
    cartCustomerId: call.owner ? undefined : owner,
    cartCount: lines.length,
    productItems: packagesIn(lines),
    shoppingCartTotalAmount: cartValue({ ...call, owner }),
    batchDiscount: customer?.batchDiscount ?? 0,
  };
}

/** Adds several products. Skips those that can't be added. */
function addSeveral(call: Call) {
  const owner = call.owner ?? ensureVisitorId(call);
  const requested = call.body.ipProducts as ProductQty[];
  const added = requested.filter(({ productId, qty }) => tryAddToCart(call, owner, productId, wholeQty(qty)).line);
  const prices = new Map(
    billOf({ ...call, owner }).lines.map(({ line, packagePrice }) => [line.productId, packagePrice]),
  );
  const total = added.reduce((usd, { productId, qty }) => usd + (prices.get(productId) ?? 0) * wholeQty(qty), 0);
  return { total: Math.round(total * 100) / 100, cartCount: call.state.cart(owner).length };
}

/** Removes lines and adds their products to the cart's recycle bin. */
function remove({ state, owner }: Call, ids: number[]): CartLine[] {
  const lines = state.cart(owner);
  const removed = lines.filter(({ id }) => ids.includes(id));
  if (!removed.length) return [];
  state.carts.set(
    owner!,
    lines.filter((line) => !removed.includes(line)),
  );
  const savedItems = state.savedItems.of(owner);
  savedItems.cartBin = moveToFront(
    removed.map(({ productId }) => productId),
    savedItems.cartBin,
  );
  return removed;
}

/** Moves products from the recycle bin back to the cart. Unavailable ones stay in the bin. */
function recover(call: Call) {
  const { state, owner, body } = call;
  const savedItems = state.savedItems.of(owner);
  const recovered = savedItems.cartBin.filter(
    (id) => body.includes(id) && tryAddToCart(call, owner!, id, minQtyOf(productById(id)!)).line,
  );
  savedItems.cartBin = without(recovered, savedItems.cartBin);
  return { ...success, data: state.cart(owner).length };
}

function updateQty(call: Call): UpdateQtyResult {
  const { state, body } = call;
  const line = linesOf(call).find(({ id }) => id === body.cartId);
  if (!line) return { status: ResponseState.SystemError };
  const status = changeQty(state, line, wholeQty(body.qty) || 1);
  return { status, item: lineRecord(line, call) };
}

function cartInfo(call: Call): CartInfoResult {
  const lines = linesOf(call);
  const { batchDiscount = 0, credit = 0 } = call.customer ?? {};
  if (!lines.length) return { showState: false, batchDiscount };
  // fields that `cart/getCartProduct` also returns are left out
  return {
    showState: true,
    showPayPalExpress: true,
    paypalClientId: PAYPAL_CLIENT,
    productQty: filteredLineRecords({ ...call, body: { strProductType: call.body.strProductType } }).length,
    totalItems: packagesIn(lines),
    balance: credit,
    batchDiscount,
    catFilters: categoryFilters(lines.map(productOf), call.lang),
    shoppingCartOverStockBuyingTips: 'You want {0} and we have {1}. We get the rest ready in {2} days',
    overStockBuyingDaysOfInventory: 5,
    statistic: cartStatistic(call),
  };
}

/** Returns a page of cart lines, or all pages up to it when the customer returns to the cart. */
function cartProducts(call: Call): CartProductResult {
  const lines = linesOf(call);
  const { page = 1, goBackCart } = call.body;
  const filtered = filteredLineRecords(call);
  const { productTotalAmount, needPayPrice, giftProductId } = cartStatistic(call);
  return {
    zvPageData: {
      datas: filtered.slice(goBackCart ? 0 : (page - 1) * PAGE_SIZE, page * PAGE_SIZE),
      page,
      size: PAGE_SIZE,
      total: filtered.length,
    },
    allZvCartIds: lines.map(({ id }) => id),
    unAvailableCartId: lines.filter((line) => unavailableReason(line, call)).map(({ id }) => id),
    totalQty: lines.length,
    productTotalAmount,
    needPayPrice,
    giftActivity: giftActivities(call),
    giftProductId,
  };
}

const requestedGift = ({ query }: Call) => [Number(query['productId']), Number(query['giftActivityId'])] as const;

export const cartRoutes: Routes = {
  'GET cart/cookieCustomerId': (call) => ({ message: String(ensureVisitorId(call)) }),
  'GET cart/addToCart': add,
  'POST cart/batchAddToCart': addSeveral,
  'POST cart/remove/:owner': (call) => void remove(call, call.body),
  'POST cart/moveToWishListApp/:owner': (call) => {
    const { state, owner, body, query } = call;
    const response = addToLists(call, query['dirId']);
    if (response.state === ResponseState.Success)
      state.carts.set(
        owner!,
        state.cart(owner).filter(({ productId }) => !body.includes(productId)),
      );
    return response;
  },
  'GET cart/removeSingle/:owner': (call) => {
    const [line] = remove(call, [Number(call.query['itemId'])]);
    return line && lineRecord(line, call);
  },
  'POST cart/recoverProductInRecycleBin': recover,
  'POST cart/updateQty': updateQty,
  'POST cart/getCartStatistic': cartStatistic,
  'POST cart/getCartInfo': cartInfo,
  'POST cart/getCartProduct': cartProducts,
  'POST cart/getFbData/:owner': (call) => ({ total: cartValue(call) }),
  'GET cart/getSensitiveProductIds': (call) =>
    linesOf(call)
      .filter((line) => isRestricted(productOf(line)))
      .map(({ productId }) => productId),
  'POST cart/findProductIdListByCartId': (call) =>
    call.body.flatMap((id: number) => linesOf(call).find((line) => line.id === id)?.productId ?? []),
  'POST cart/addGiftToCart': (call) => {
    if (call.query['checkedGiftProduct'] === 'true')
      return { ...success, data: chooseGift(call, ...requestedGift(call))?.id };
    call.state.gifts.delete(call.owner ?? 0);
    return success;
  },
  // reserves the gift again, unless it is sold out
  'POST cart/checkGift': (call) => {
    const [productId, activityId] = requestedGift(call);
    const gift = call.state.stock.of(productById(productId)!) > 0 ? chooseGift(call, productId, activityId) : undefined;
    return gift
      ? { ...success, data: gift.id }
      : { state: ResponseState.SystemError, data: giftRecord(productId, activityId, call) };
  },
};
