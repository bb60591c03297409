import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of, throwError } from 'rxjs';
import { ClientInfo } from '../../../../core/session/client-info';
import { ToastHelper } from '../../../../core/toast-helper';
import { ProductCard } from '../../../../core/records/product-card';
import { SmallDetailResult } from '../../../../core/records/product-detail';
import { ResponseState } from '../../../../core/response-state';
import { ProductRest } from '../../../../core/rest/product-rest';
import { ReplacementRest } from '../../../../core/rest/replacement-rest';
import { AddToCartService } from '../../../../shared/cart/add-to-cart.service';
import { ProductInfoModal, QuickViewProps } from './product-info.modal';
import { replacementQty } from './replacement-qty';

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

const indicator = { present: async () => true, dismiss: async () => true };
const loading = { provide: LoadingController, useValue: { create: async () => indicator } };
/** Until the loading indicator has come and gone. */
const settled = () => new Promise((resolve) => setTimeout(resolve));

function open(props: Partial<QuickViewProps> = {}) {
  const products = { smallDetail: vi.fn(() => of<SmallDetailResult | null>(detail(1))) };
  const replacements = { selectReplacement: vi.fn() };
  const cart = { addWithBubble: vi.fn(), addWithToast: vi.fn(), isAdding: () => false };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideIonicAngular(),
      loading,
      { provide: ProductRest, useValue: products },
      { provide: ReplacementRest, useValue: replacements },
      { provide: AddToCartService, useValue: cart },
    ],
  });
  const told = vi.spyOn(ToastHelper.prototype, 'showBottom').mockResolvedValue();
  const fixture = TestBed.createComponent(ProductInfoModal);
  const dismiss = vi.fn();
  const show = () => {
    Object.assign(fixture.componentInstance, { productId: 1, qty: 4, ...props, modal: { dismiss } });
    fixture.detectChanges();
    return fixture.componentInstance;
  };
  return { show, products, replacements, cart, told, dismiss };
}

it('adds what it shows, also after a variant that could not be loaded', async () => {
  const changeProduct = vi.fn();
  const { show, products, cart, dismiss } = open({ changeProduct });
  const view = show();
  products.smallDetail.mockReturnValueOnce(throwError(() => new Error('offline')));
  view.choose('collectives', 2);
  await settled();
  products.smallDetail.mockReturnValueOnce(of(null));
  view.choose('collectives', 2);
  await settled();
  view.add();
  expect(changeProduct).not.toHaveBeenCalled();

  products.smallDetail.mockReturnValueOnce(of(detail(3)));
  view.choose('collectives', 3);
  await settled();
  view.add();
  expect(changeProduct.mock.calls).toEqual([[3]]);
  const orders = cart.addWithBubble.mock.calls.map(([order]) => order);
  expect(orders.map(({ productId, qty }) => [productId, qty])).toEqual([
    [1, 4],
    [3, 3],
  ]);

  orders[1].callback({ res: { state: ResponseState.StockNotEnough }, stock: 2 });
  expect([view.qty, dismiss.mock.calls.length]).toEqual([2, 0]);
  orders[1].callback({ res: { state: ResponseState.Success } });
  expect(dismiss).toHaveBeenCalledOnce();
});

it('keeps the row in which the customer chose, but for colours by name', async () => {
  const { show, products } = open();
  const view = show();
  const choose = async (row: 'collectives' | 'pwSpecs', showColor: boolean) => {
    products.smallDetail.mockReturnValueOnce(of(detail(2, { showColor, collectives: colours(2, 1) })));
    view.choose(row, 2);
    await settled();
    return view.productDetail!.collectives.length;
  };
  expect(await choose('collectives', false)).toBe(3);
  expect(await choose('collectives', true)).toBe(2);
  expect(await choose('pwSpecs', false)).toBe(2);
});

it('can be loaded again when the first load failed', () => {
  const { show, products } = open();
  products.smallDetail.mockReturnValueOnce(throwError(() => new Error('offline')));
  const view = show();
  expect(view.failed).toBe(true);
  view.load();
  expect([view.failed, view.productDetail?.product.base.id]).toEqual([false, 1]);
});

it.each([
  ['taken', { batchDiscount: 8 }, 'Add to cart successfully', 4, true],
  [
    'short',
    { message: 'ERROR_PRODUCT_QTY_NOT_ENOUGH', currentStock: 2 },
    'Sorry, product only have 2 units in stock.',
    2,
    false,
  ],
  ['refused', { message: 'ERROR_OTHER' }, undefined, 4, false],
])('a replacement for an order, %s', (_, answer, message, qty, closes) => {
  const { show, replacements, told, dismiss } = open({ isReplaceProduct: 1, replaceOrderId: 55 });
  replacements.selectReplacement.mockReturnValue(of(answer));
  const view = show();
  view.add();
  expect(replacements.selectReplacement).toHaveBeenCalledWith(55, 1, 4, true);
  expect([told.mock.calls[0]?.[0], view.qty, dismiss.mock.calls.length > 0]).toEqual([message, qty, closes]);
  expect(ClientInfo.instance.batchDiscount).toBe(closes ? 8 : 0);
});

it.each([
  ['plain', {}, 2, 2],
  ['premium, raised to its least', { isPremium: true }, 2, 5],
  ['premium, within its stock', { isPremium: true }, 7, 7],
  ['premium, lowered to its stock', { isPremium: true }, 10, 8],
])('quantity of a replacement: %s', (_, base, qty, expected) => {
  const product = { base: { finalMinOrderQty: 5, ...base }, p3StockQty: 8 } as ProductCard;
  expect(replacementQty(product, qty)).toBe(expected);
});
