import { expect, test } from '@playwright/test';
import type { Call } from '../local-shop/call';
import { billOf, mergeVisitorCart, tryAddToCart, unavailableReason } from '../local-shop/cart';
import { DealKind, percentFor, type Product, productById, productCard, products } from '../local-shop/catalogue';
import { cartRoutes } from '../local-shop/routes/cart';
import { ShopState } from '../local-shop/state';
import type { UpdateQtyResult } from '../src/app/core/records/cart';
import { ResponseState } from '../src/app/core/response-state';

const TOM = 1002;
const [GLASS, MALACHITE, PEARLS, SOLD_OUT] = [10010, 13050, 28900, 10201];

/** Creates the state of a local shop. Returns it with helpers that send requests and read quantities for the customer Tom. */
function createShop() {
  const state = new ShopState();
  const customer = state.accounts.find(({ id }) => id === TOM)!;
  const call = (body: unknown, query: Record<string, string> = {}) =>
    ({ state, customer, owner: TOM, currency: state.currencies[0], body, query, params: {} }) as unknown as Call;
  const qtyOf = (id: number) => state.cart(TOM).find(({ productId }) => productId === id)?.qty ?? 0;
  return { state, customer, call, qtyOf };
}

test('applies stock, maximum and minimum quantities in the local shop, however a product gets into the cart', () => {
  const methods: Record<string, (shop: ReturnType<typeof createShop>, id: number, qty: number) => unknown> = {
    'single product': ({ call }, productId, qty) =>
      cartRoutes['GET cart/addToCart'](call(undefined, { productId: String(productId), qty: String(qty) })),
    'several products': ({ call }, productId, qty) =>
      cartRoutes['POST cart/batchAddToCart'](call({ ipProducts: [{ productId, qty }] })),
    'changed quantity': ({ state, call }, productId, qty) => {
      const { id } = state.cart(TOM).find((line) => line.productId === productId) ?? state.addToCart(TOM, productId, 1);
      return cartRoutes['POST cart/updateQty'](call({ cartId: id, qty }));
    },
    'cart of a visitor': ({ state, customer }, productId, qty) => {
      const visitor = state.newVisitor();
      state.addToCart(visitor, productId, qty);
      return mergeVisitorCart(state, visitor, customer, []);
    },
  };
  for (const [method, addProduct] of Object.entries(methods)) {
    const shop = createShop();
    addProduct(shop, GLASS, 9999);
    addProduct(shop, GLASS, 9999);
    expect(shop.qtyOf(GLASS), `${method}: maximum quantity`).toBe(9999);
    addProduct(shop, MALACHITE, 7);
    expect(shop.qtyOf(MALACHITE), `${method}: stock`).toBeLessThanOrEqual(6);
    addProduct(shop, PEARLS, 1);
    expect(shop.qtyOf(PEARLS), `${method}: minimum quantity`).toBe(3);
  }
});

test('excludes sold out cart lines from the order and the total in the local shop', () => {
  const { state, customer, call } = createShop();
  const owner = { state, customer, owner: TOM };
  const { line } = tryAddToCart(owner, TOM, MALACHITE, 5);
  state.addToCart(TOM, SOLD_OUT, 1);
  tryAddToCart(owner, TOM, GLASS, 10);
  expect(billOf(owner)).toMatchObject({ packages: 15, goods: 154.7, total: 154.7 });

  state.stock.set(productById(MALACHITE) as Product, 2);
  expect(state.cart(TOM).map((each) => unavailableReason(each, owner))).toEqual([undefined, 'gone', 'short']);
  expect(billOf(owner).goods).toBe(22.6);
  const response = cartRoutes['POST cart/updateQty'](call({ cartId: line!.id, qty: 4 })) as UpdateQtyResult;
  expect(response).toMatchObject({ status: ResponseState.StockNotEnough, item: { qty: 2, shortageInStock: false } });
  state.stock.set(productById(MALACHITE) as Product, 0);
  expect(unavailableReason(line!, owner)).toBe('gone');
});

test('gives no customer discount on personal offers, and offers no sold out clearance products in the local shop', () => {
  const { state, customer, call } = createShop();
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
