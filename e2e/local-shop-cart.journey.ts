import { expect, test } from '@playwright/test';
import type { Call } from '../local-shop/call';
import { billOf, mergeVisitorCart, tryAddToCart, unavailableReason } from '../local-shop/cart';
import { DealKind, percentFor, type Product, productById, productCard, products } from '../local-shop/catalogue';
import { cartRoutes } from '../local-shop/routes/cart';
import { ShopState } from '../local-shop/state';
import type { UpdateQtyResult } from '../src/app/core/records/cart';
import { ResponseState } from '../src/app/core/response-state';

const TOM = 1002;
const [GLASS, MALACHITE, PEARLS, GONE] = [10010, 13050, 28900, 10201];

/** A shop of its own, and ways in which its customer asks for a quantity of something. */
function open() {
  const state = new ShopState();
  const customer = state.accounts.find(({ id }) => id === TOM)!;
  const call = (body: unknown, query: Record<string, string> = {}) =>
    ({ state, customer, owner: TOM, currency: state.currencies[0], body, query, params: {} }) as unknown as Call;
  const qtyOf = (id: number) => state.cart(TOM).find(({ productId }) => productId === id)?.qty ?? 0;
  return { state, customer, call, qtyOf };
}

test('every way into a cart knows stock, limits and minimums', () => {
  const ways: Record<string, (shop: ReturnType<typeof open>, id: number, qty: number) => unknown> = {
    'one by one': ({ call }, productId, qty) =>
      cartRoutes['GET cart/addToCart'](call(undefined, { productId: String(productId), qty: String(qty) })),
    'several at once': ({ call }, productId, qty) =>
      cartRoutes['POST cart/batchAddToCart'](call({ ipProducts: [{ productId, qty }] })),
    'another quantity': ({ state, call }, productId, qty) => {
      const { id } = state.cart(TOM).find((line) => line.productId === productId) ?? state.addToCart(TOM, productId, 1);
      return cartRoutes['POST cart/updateQty'](call({ cartId: id, qty }));
    },
    'with a sign-in': ({ state, customer }, productId, qty) => {
      const visitor = state.newVisitor();
      state.addToCart(visitor, productId, qty);
      return mergeVisitorCart(state, visitor, customer, []);
    },
  };
  for (const [way, add] of Object.entries(ways)) {
    const shop = open();
    add(shop, GLASS, 9999);
    add(shop, GLASS, 9999);
    expect(shop.qtyOf(GLASS), `${way}: what a line takes`).toBe(9999);
    add(shop, MALACHITE, 7);
    expect(shop.qtyOf(MALACHITE), `${way}: the last of their kind`).toBeLessThanOrEqual(6);
    add(shop, PEARLS, 1);
    expect(shop.qtyOf(PEARLS), `${way}: the least quantity`).toBe(3);
  }
});

test('a line that others have bought up can not be ordered, and is not billed', () => {
  const { state, customer, call } = open();
  const owner = { state, customer, owner: TOM };
  const { line } = tryAddToCart(owner, TOM, MALACHITE, 5);
  state.addToCart(TOM, GONE, 1);
  tryAddToCart(owner, TOM, GLASS, 10);
  expect(billOf(owner)).toMatchObject({ packages: 15, goods: 154.7, total: 154.7 });

  state.stock.set(productById(MALACHITE) as Product, 2);
  expect(state.cart(TOM).map((each) => unavailableReason(each, owner))).toEqual([undefined, 'gone', 'short']);
  expect(billOf(owner).goods).toBe(22.6);
  const answer = cartRoutes['POST cart/updateQty'](call({ cartId: line!.id, qty: 4 })) as UpdateQtyResult;
  expect(answer).toMatchObject({ status: ResponseState.StockNotEnough, item: { qty: 2, shortageInStock: false } });
  state.stock.set(productById(MALACHITE) as Product, 0);
  expect(unavailableReason(line!, owner)).toBe('gone');
});

test('what the shop offers is what it sells: no batch discount on personal offers, no orders of limited goods', () => {
  const { state, customer, call } = open();
  customer.batchDiscount = 8;
  const personal = products.find(({ onlyForYou, deal }) => onlyForYou && !deal)!;
  expect([personal, productById(GLASS)!].map((each) => percentFor(each, { state, customer }))).toEqual([100, 92]);
  const clearance = products.find(
    ({ deal, discontinued, stock }) => deal?.kind === DealKind.Clearance && !discontinued && stock,
  )!;
  expect(productCard(clearance, call({})).base.display).toBe(true);
  state.stock.set(clearance, 0);
  expect(productCard(clearance, call({})).base.display).toBe(false);
});
