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
const taken = of({ total: 3, cartCount: 9 });
const lost = throwError(() => ({ outcome: 'unknown' }) as HttpError);
const wanted = [2, 1].map((qty, i) => ({
  product: { base: { id: i + 1, name: `Bead ${i + 1}` } } as ProductCard,
  qty,
}));

/** Quantities in the cart by product, before and after. */
type Cart = Record<number, number>;

it.each<[string, Observable<unknown>, Cart, Cart, string, number[]]>([
  ['all of it', taken, { 2: 4 }, { 1: 2, 2: 5 }, DONE, [10, 20]],
  ['one was there, and no more of it is', taken, { 2: 4 }, { 1: 2, 2: 4 }, `${FAILED}:\nBead 2`, [10]],
  ['less than was asked for', taken, {}, { 1: 1, 2: 1 }, `${FAILED}:\nBead 1`, [10, 20]],
  ['nothing', taken, { 1: 9 }, { 1: 9 }, FAILED, []],
  ['lost, and there', lost, {}, { 1: 2, 2: 1 }, DONE, [10, 20]],
  ['lost, and not there', lost, { 1: 9 }, { 1: 9 }, UNKNOWN_OUTCOME, []],
])(
  'the customer hears what the cart has taken, and orders that: %s',
  async (_what, response, before, after, told, ticked) => {
    vi.useFakeTimers();
    let cart = before;
    const getCartProduct = () => {
      const datas = Object.entries(cart).map(([id, qty]) => ({ id: Number(id) * 10, qty, base: { id: Number(id) } }));
      return of({ zvPageData: { datas, page: 1, size: 20, total: datas.length }, totalQty: datas.length });
    };
    const batchAddToCart = () => ((cart = after), response);
    const say = vi.fn();
    const tick = vi.fn();
    const indicator = { present: async () => undefined, dismiss: async () => true };
    TestBed.configureTestingModule({
      providers: [
        { provide: ShoppingCartRest, useValue: { batchAddToCart, getCartProduct } },
        { provide: ToastHelper, useValue: { show: say, showBottom: say } },
        { provide: AddToCartService, useValue: { handleAddedLines: tick } },
        { provide: LoadingController, useValue: { create: async () => indicator } },
      ],
    });
    TestBed.runInInjectionContext(() => new BatchAddToCart()).add(wanted);
    await vi.advanceTimersByTimeAsync(1500);
    expect([say.mock.calls, tick.mock.calls.flat()]).toEqual([[[told]], ticked]);
    expect(ClientInfo.instance.cartNum).toBe(Object.keys(after).length);
  },
);
