import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { Observable, of, throwError } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { ProductCard } from '../../core/records/product-card';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { UNKNOWN_OUTCOME } from '../mutation';
import { AddToCartService } from './add-to-cart.service';
import { BatchAddToCart } from './batch-add-to-cart';

const FAILED = 'Failed to Add Product to Cart';
const DONE = 'Add to cart successfully';
const accepted = of({ total: 3, cartCount: 9 });
const lost = throwError(() => ({ outcome: 'unknown' }) as HttpError);
const wanted = [2, 1].map((qty, i) => ({
  product: { base: { id: i + 1, name: `Bead ${i + 1}` } } as ProductCard,
  qty,
}));

/** Quantities in the cart by product id. */
type Cart = Record<number, number>;

it.each<[string, Observable<unknown>, Cart, Cart, string, number[]]>([
  ['everything', accepted, { 2: 4 }, { 1: 2, 2: 5 }, DONE, [10, 20]],
  ['not a product that was in the cart before', accepted, { 2: 4 }, { 1: 2, 2: 4 }, `${FAILED}:\nBead 2`, [10]],
  ['less than requested', accepted, {}, { 1: 1, 2: 1 }, `${FAILED}:\nBead 1`, [10, 20]],
  ['nothing', of({ total: 0, cartCount: 1 }), { 1: 9 }, { 1: 9 }, FAILED, []],
  ['everything, but the cart is still listed as before', accepted, { 1: 9 }, { 1: 9 }, DONE, []],
  ['everything, with a lost response', lost, {}, { 1: 2, 2: 1 }, DONE, [10, 20]],
  ['nothing, with a lost response', lost, { 1: 9 }, { 1: 9 }, UNKNOWN_OUTCOME, []],
])(
  'shows which products were added, and selects their cart lines: %s',
  async (_what, response, before, after, message, selectedLines) => {
    vi.useFakeTimers();
    let cart = before;
    const getCartProduct = () => {
      const datas = Object.entries(cart).map(([id, qty]) => ({ id: Number(id) * 10, qty, base: { id: Number(id) } }));
      return of({ zvPageData: { datas, page: 1, size: 20, total: datas.length }, totalQty: datas.length });
    };
    const batchAddToCart = () => ((cart = after), response);
    const showToast = vi.fn();
    const handleAddedLines = vi.fn();
    const indicator = { present: async () => undefined, dismiss: async () => true };
    TestBed.configureTestingModule({
      providers: [
        { provide: ShoppingCartRest, useValue: { batchAddToCart, getCartProduct } },
        { provide: ToastHelper, useValue: { show: showToast, showBottom: showToast } },
        { provide: AddToCartService, useValue: { handleAddedLines } },
        { provide: LoadingController, useValue: { create: async () => indicator } },
      ],
    });
    TestBed.runInInjectionContext(() => new BatchAddToCart()).add(wanted);
    await vi.advanceTimersByTimeAsync(1500);
    expect([showToast.mock.calls, handleAddedLines.mock.calls.flat()]).toEqual([[[message]], selectedLines]);
    expect(ClientInfo.instance.cartNum).toBe(Object.keys(after).length);
  },
);
