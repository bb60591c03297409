import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { NEVER, Subject } from 'rxjs';
import { AddToCartResult } from '../../core/records/cart';
import { ProductCard } from '../../core/records/product-card';
import { ResponseState } from '../../core/response-state';
import { IndexRest } from '../../core/rest/index-rest';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ToastHelper } from '../../core/toast-helper';
import { AddToCartService } from './add-to-cart.service';

const product = { base: { id: 7, code: 'A7', name: 'Agate' }, price: { now: 2 } } as ProductCard;

it('ignores taps for a product until its response has arrived and the time of a double tap is over', async () => {
  vi.useFakeTimers();
  let response = new Subject<AddToCartResult>();
  const addToCart = vi.fn(() => (response = new Subject()));
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      { provide: ShoppingCartRest, useValue: { addToCart } },
      { provide: IndexRest, useValue: { increasedPointTask: () => NEVER } },
      { provide: ToastHelper, useValue: { show: vi.fn(), showBottom: vi.fn() } },
    ],
  });
  const cart = TestBed.inject(AddToCartService);
  const tapAfter = async (wait: number, productId = 7) => {
    await vi.advanceTimersByTimeAsync(wait);
    cart.addWithToast({ productId, product, qty: 1 });
    return addToCart.mock.calls.length;
  };
  const succeed = () => {
    response.next({ res: { state: ResponseState.Success } } as AddToCartResult);
    response.complete();
  };

  expect(await tapAfter(0)).toBe(1);
  expect(await tapAfter(3000)).toBe(1);
  succeed();
  expect(await tapAfter(10)).toBe(2);
  succeed();
  expect(await tapAfter(900)).toBe(2);
  expect(await tapAfter(0, 8)).toBe(3);
  expect(await tapAfter(200)).toBe(4);
});
