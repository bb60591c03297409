import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of, throwError } from 'rxjs';
import { SmallDetailResult } from '../../../../core/records/product-detail';
import { ResponseState } from '../../../../core/response-state';
import { ProductRest } from '../../../../core/rest/product-rest';
import { ToastHelper } from '../../../../core/toast-helper';
import { AddToCartService } from '../../../../shared/cart/add-to-cart.service';
import { ProductInfoModal, QuickViewProps } from './product-info.modal';

const colours = (...ids: number[]) =>
  ids.map((productId) => ({ productId, showColor: `${productId}`, imageUrl: 'a.webp' }));

const detail = (id: number, change: object = {}) =>
  ({
    product: { base: { id, display: true, unitQty: 1, unit: 'pcs' }, price: { now: 2 }, minOrder: id },
    images: [],
    originalImges: [],
    collectives: colours(1, 2, 3),
    pwSpecs: [],
    packingWay: [],
    ...change,
  }) as unknown as SmallDetailResult;

function open(props: Partial<QuickViewProps> = {}) {
  const products = { smallDetail: vi.fn(() => of<SmallDetailResult | null>(detail(1))) };
  const cart = { addWithBubble: vi.fn(), addWithToast: vi.fn(), isAdding: () => false };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideIonicAngular(),
      { provide: ProductRest, useValue: products },
      { provide: AddToCartService, useValue: cart },
    ],
  });
  vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  const fixture = TestBed.createComponent(ProductInfoModal);
  const dismiss = vi.fn();
  const show = () => {
    Object.assign(fixture.componentInstance, { productId: 1, qty: 4, ...props, modal: { dismiss } });
    fixture.detectChanges();
    return fixture.componentInstance;
  };
  return { show, products, cart, dismiss };
}

it('adds the shown product, also after another variant has failed to load', () => {
  const { show, products, cart, dismiss } = open();
  const modal = show();
  for (const response of [throwError(() => new Error('offline')), of(null)]) {
    products.smallDetail.mockReturnValueOnce(response);
    modal.purchase.chooseVariant('collectives', 2);
  }
  modal.add();
  products.smallDetail.mockReturnValueOnce(of(detail(3)));
  modal.purchase.chooseVariant('collectives', 3);
  modal.add();

  const orders = cart.addWithBubble.mock.calls.map(([order]) => order);
  expect(orders.map(({ productId, qty }) => [productId, qty])).toEqual([
    [1, 4],
    [3, 3],
  ]);
  orders[1].callback({ res: { state: ResponseState.StockNotEnough }, stock: 2 });
  expect(dismiss).not.toHaveBeenCalled();
  orders[1].callback({ res: { state: ResponseState.Success } });
  expect(dismiss).toHaveBeenCalledOnce();
});

it('keeps the choices of the tapped row, except for colours shown by name', () => {
  const { show, products } = open();
  const { purchase } = show();
  const choose = (row: 'collectives' | 'pwSpecs', id: number, showColor: boolean) => {
    products.smallDetail.mockReturnValueOnce(of(detail(id, { showColor, collectives: colours(2, 1) })));
    purchase.chooseVariant(row, id);
    return purchase.offer!.collectives!.length;
  };
  expect([choose('collectives', 2, false), choose('collectives', 3, true), choose('pwSpecs', 2, false)]).toEqual([
    3, 2, 2,
  ]);
});

it('reloads after the first load has failed', () => {
  const { show, products } = open();
  products.smallDetail.mockReturnValueOnce(throwError(() => new Error('offline')));
  const { state } = show();
  expect(state.hasFailed).toBe(true);
  state.reload();
  expect([state.hasFailed, state.offer?.product.base.id]).toEqual([false, 1]);
});
