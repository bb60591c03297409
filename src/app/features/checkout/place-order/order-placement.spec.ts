import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { of, Subject, throwError } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { CreateOrderResult } from '../../../core/records/checkout';
import { ResponseState } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { OrderRest } from '../../../core/rest/order-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { ToastHelper } from '../../../core/toast-helper';
import { PendingPayments } from '../../payment/shared/pending-payments.service';
import { CheckoutContent } from '../checkout-content.service';
import { defaultDeclaration } from '../customs/declaration';
import { sampleMethod, sampleOrderData, sampleParcel } from '../need-info.fixture';
import { ShippingChoice } from '../shipping-choice.service';
import { summaryOf } from '../summary/order-summary';
import { ORDER_CHANGED, OrderPlacement } from './order-placement.service';
import { OrderDraft, toOrderRequest } from './order-request';

const navigateForward = vi.fn();
const show = vi.fn();
const load = vi.fn();
const haveLeftCart = vi.fn(() => of<boolean | undefined>(undefined));
const orderData = sampleOrderData(24, { shippingMethodList: [sampleMethod(6)] });
const fetchCosts = vi.fn(() => of(orderData));
const areAddressesUnchanged = vi.fn(() => of(true));
const rest = {
  address: () => of({ id: 7, street1: 'New Street 1' }),
  saveAddress: vi.fn(() => of({})),
  selectAddress: vi.fn(() => of(null)),
  duplicateOrder: vi.fn(() => of<{ state?: number } | null>({ state: 1 })),
  createOrder: vi.fn(),
};
const getAllOrder = vi.fn(() => of({ orderBeanList: [] as object[] }));

beforeEach(() => {
  vi.clearAllMocks();
  const indicator = { present: async () => undefined, dismiss: async () => true };
  TestBed.configureTestingModule({
    providers: [
      OrderPlacement,
      { provide: CheckOutRest, useValue: rest },
      { provide: OrderRest, useValue: { getAllOrder } },
      {
        provide: CheckoutContent,
        useValue: {
          fetchCosts,
          areAddressesUnchanged,
          haveLeftCart,
          load,
          resetRebate: vi.fn(),
          billAddress: { id: 7 },
        },
      },
      { provide: LoadingController, useValue: { create: async () => indicator } },
      { provide: ModalController, useValue: {} },
      { provide: NavController, useValue: { navigateForward } },
      { provide: ToastHelper, useValue: Object.assign(Object.create(ToastHelper.prototype), { show }) },
    ],
  });
  ClientInfo.instance.checkedItemIds = [4, 5];
});

function draft(query: OrderDraft['query'] = {}): OrderDraft {
  const [method] = orderData.shippingMethodList;
  const taxCodes = { mainTaxCode: '', anotherTaxCode: '' };
  const shipment = { parcel: sampleParcel(24, method), declaration: defaultDeclaration(orderData, method), taxCodes };
  const credits = { giftCards: [], isUseCash: true };
  const { invoiceInfo } = new ShippingChoice();
  return {
    query,
    lineIds: [4, 5],
    orderData,
    shipment,
    invoiceInfo,
    credits,
    summary: summaryOf(orderData, shipment, credits),
  };
}

const untilIdle = (placement: OrderPlacement) => vi.waitFor(() => expect(placement.isBusy).toBe(false));

const { OrderPaid, Success, OrderToPay, PayPalExpressError, OrderBackToCart, ReloadCheckout, SystemError } =
  ResponseState;
const message = '1,234,567';
const pageForm = 'checkout';

it.each<[string, CreateOrderResult, OrderDraft['query'], string | undefined, object, number, boolean]>([
  [
    'paid',
    { state: OrderPaid, message },
    {},
    'payment/payment-complete',
    { orderId: '1234567', payMethod: 6 },
    0,
    true,
  ],
  [
    'paid with PayPal',
    { state: OrderPaid, message },
    { nonce: 'EC-1' },
    'payment/payment-complete',
    { payMethod: 3 },
    0,
    true,
  ],
  [
    'created but unpaid',
    { state: OrderToPay, message },
    {},
    '/payment',
    { orderId: '1234567', payType: 0, pageForm },
    0,
    true,
  ],
  ['created', { state: Success, message }, {}, '/payment', { paypalExpressError: '0' }, 0, true],
  [
    'created but refused by PayPal',
    { state: PayPalExpressError, message },
    {},
    '/payment',
    { paypalExpressError: '1' },
    1,
    true,
  ],
  [
    'refused because of the cart',
    { state: OrderBackToCart },
    { isSelectedCart: 'true' },
    '/cart',
    { isSelected: 'true' },
    1,
    false,
  ],
  ['refused with a system error', { state: SystemError }, {}, '/cart', {}, 1, false],
  ['answered with an unexpected state', { state: ResponseState.NameExists }, {}, undefined, {}, 1, false],
  ['outdated', { state: ReloadCheckout }, {}, undefined, {}, 1, false],
])(
  'opens the page that follows an order that is %s, if any',
  async (_, response, query, path, queryParams, toasts, isOrdered) => {
    rest.createOrder.mockReturnValue(of(response));
    const placement = TestBed.inject(OrderPlacement);
    placement.place(draft(query));
    await untilIdle(placement);
    const options = { replaceUrl: true, queryParams: expect.objectContaining(queryParams) };
    expect(navigateForward.mock.calls).toEqual(path ? [[path, options]] : []);
    expect(load).toHaveBeenCalledTimes(response.state === ReloadCheckout ? 1 : 0);
    expect(show).toHaveBeenCalledTimes(toasts);
    expect(ClientInfo.instance.checkedItemIds).toEqual(isOrdered ? [] : [4, 5]);
  },
);

it('saves new tax numbers in the current address on the server, also for billing if both addresses are the same', async () => {
  rest.createOrder.mockReturnValue(of({ state: OrderToPay, message }));
  const placement = TestBed.inject(OrderPlacement);
  const placed = draft();
  placement.place(placed);
  await untilIdle(placement);
  expect(rest.saveAddress).not.toHaveBeenCalled();

  placed.shipment.taxCodes.mainTaxCode = '123';
  placement.place(placed);
  await untilIdle(placement);
  const savedAddress = { id: 7, street1: 'New Street 1', cPFCode: '123' };
  expect(rest.saveAddress.mock.calls).toEqual([[expect.objectContaining(savedAddress), true, true]]);
});

it('makes the server use the shown address before it sends the order, which contains none', async () => {
  rest.createOrder.mockReturnValue(of({ state: OrderToPay, message }));
  const placement = TestBed.inject(OrderPlacement);
  placement.place(draft());
  await untilIdle(placement);
  expect(rest.selectAddress.mock.calls).toEqual([[7, true, true]]);
  const [[selectedAt], [orderedAt]] = [rest.selectAddress, rest.createOrder].map(
    ({ mock }) => mock.invocationCallOrder,
  );
  expect(selectedAt).toBeLessThan(orderedAt);
});

it('sends the order once when "Place Order" is tapped several times', async () => {
  const response = new Subject<CreateOrderResult>();
  rest.createOrder.mockReturnValue(response);
  const placement = TestBed.inject(OrderPlacement);
  for (let tap = 0; tap < 3; tap++) placement.place(draft());
  await vi.waitFor(() => expect(rest.createOrder).toHaveBeenCalled());
  placement.place(draft());
  response.next({ state: OrderToPay, message });
  response.complete();
  await untilIdle(placement);
  expect(rest.createOrder).toHaveBeenCalledTimes(1);
});

it('sends the order if the response about duplicates is empty', async () => {
  rest.duplicateOrder.mockReturnValueOnce(of(null));
  rest.createOrder.mockReturnValue(of({ state: OrderToPay, message }));
  const placement = TestBed.inject(OrderPlacement);
  placement.place(draft());
  await untilIdle(placement);
  expect(rest.createOrder).toHaveBeenCalledTimes(1);
});

it.each<[string, () => unknown, string[], number]>([
  ['for duplicate orders', () => rest.duplicateOrder.mockReturnValueOnce(throwError(() => ({}))), [], 0],
  ['of the costs', () => fetchCosts.mockReturnValueOnce(throwError(() => ({}))), [], 0],
  ['of the addresses', () => areAddressesUnchanged.mockReturnValueOnce(throwError(() => ({}))), [], 0],
  [
    'of the addresses, which have changed',
    () => areAddressesUnchanged.mockReturnValueOnce(of(false)),
    [ORDER_CHANGED],
    1,
  ],
])('does not send the order after a failed check %s', async (_, mockFailure, messages, loads) => {
  mockFailure();
  const placement = TestBed.inject(OrderPlacement);
  placement.place(draft());
  await untilIdle(placement);
  expect(rest.createOrder).not.toHaveBeenCalled();
  expect(show.mock.calls.flat()).toEqual(messages);
  expect(load).toHaveBeenCalledTimes(loads);
});

it.each([
  ['the screen showed none', 0, 0, 1],
  ['the balance is unchanged', 30, 30, 1],
  ['the balance has changed', 30, 60, 0],
])('only uses the cash balance that the screen has shown: %s', async (_, shown, current, orders) => {
  rest.createOrder.mockReturnValue(of({ state: OrderToPay, message }));
  const withCash = (balance: number) => ({ ...orderData, totalPrice: { ...orderData.totalPrice, balance } });
  const placed = { ...draft(), orderData: withCash(shown) };
  placed.summary = summaryOf(placed.orderData, placed.shipment, placed.credits);
  fetchCosts.mockReturnValueOnce(of(withCash(current)));
  const placement = TestBed.inject(OrderPlacement);
  placement.place(placed);
  await untilIdle(placement);
  expect(rest.createOrder.mock.calls.map(([{ useCash }]) => useCash)).toEqual(orders ? [shown > 0] : []);
  expect(load).toHaveBeenCalledTimes(1 - orders);
});

it('sends the order only after the earlier orders have loaded, so that the new one can be recognized', async () => {
  const earlierOrders = new Subject<{ orderBeanList: object[] }>();
  getAllOrder.mockReturnValueOnce(earlierOrders);
  rest.createOrder.mockReturnValue(of({ state: OrderToPay, message }));
  const placement = TestBed.inject(OrderPlacement);
  placement.place(draft());
  await vi.waitFor(() => expect(earlierOrders.observed).toBe(true));
  expect(rest.createOrder).not.toHaveBeenCalled();
  earlierOrders.next({ orderBeanList: [] });
  earlierOrders.complete();
  await untilIdle(placement);
  expect(rest.createOrder).toHaveBeenCalledTimes(1);
});

it('searches for the order when the response has no state', async () => {
  rest.createOrder.mockReturnValue(of({}));
  getAllOrder
    .mockReturnValueOnce(of({ orderBeanList: [] }))
    .mockReturnValueOnce(of({ orderBeanList: [{ orderId: 42, orderStatus: 'Pending' }] }));
  const placement = TestBed.inject(OrderPlacement);
  placement.place(draft());
  await vi.waitFor(() => expect(navigateForward).toHaveBeenCalledWith('/payment', expect.anything()));
  expect(show).not.toHaveBeenCalled();
});

describe('after a lost response', () => {
  const ordersResponse = (...numbers: number[]) =>
    of({ orderBeanList: numbers.map((orderId) => ({ orderId, orderStatus: 'Pending' })) });

  beforeEach(() => void vi.useFakeTimers());

  async function loseResponse(status: string) {
    getAllOrder.mockReturnValue(ordersResponse(41, 40));
    rest.createOrder.mockReturnValue(throwError(() => ({ outcome: 'unknown', status })));
    const placement = TestBed.inject(OrderPlacement);
    placement.place(draft());
    await vi.advanceTimersByTimeAsync(5000);
    return placement;
  }

  it('searches until the new order appears, and ignores older ones', async () => {
    const placement = await loseResponse('0');
    expect([placement.isOutcomeUnknown, placement.isBusy, show.mock.calls, navigateForward.mock.calls]).toEqual([
      true,
      false,
      [],
      [],
    ]);
    getAllOrder.mockReturnValueOnce(throwError(() => ({}))).mockReturnValue(ordersResponse(42, 41));
    await vi.advanceTimersByTimeAsync(20_000);
    expect(placement.isOutcomeUnknown).toBe(false);
    const queryParams = expect.objectContaining({ orderId: '42' });
    expect(navigateForward).toHaveBeenCalledWith('/payment', expect.objectContaining({ queryParams }));
    expect(rest.createOrder).toHaveBeenCalledTimes(1);
  });

  it.each([
    ['have left the cart', true, 1, 0],
    ['are still in the cart', false, 0, 1],
  ])('if the earlier orders are unknown, decides by whether the goods %s', async (_, haveLeft, navigations, toasts) => {
    getAllOrder.mockReturnValueOnce(throwError(() => ({})));
    haveLeftCart.mockReturnValueOnce(of(undefined)).mockReturnValue(of(haveLeft));
    const placement = await loseResponse('500');
    const outcome = [placement.isOutcomeUnknown, navigateForward.mock.calls.length, show.mock.calls.length];
    expect(outcome).toEqual([false, navigations, toasts]);
  });

  it('does not say that a PayPal payment has failed whose money may still arrive', async () => {
    getAllOrder.mockReturnValueOnce(ordersResponse(41)).mockReturnValue(ordersResponse(42, 41));
    rest.createOrder.mockReturnValue(throwError(() => ({ outcome: 'unknown', status: '500' })));
    TestBed.inject(OrderPlacement).place(draft({ nonce: 'EC-1' }));
    await vi.advanceTimersByTimeAsync(1000);
    // the customer may leave the checkout now, and open the payment of the order
    expect(navigateForward).not.toHaveBeenCalled();
    expect(TestBed.inject(PendingPayments).interruptedOrderId).toBe('42');
    await vi.advanceTimersByTimeAsync(9000);
    expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/payment', expect.anything());
    expect(show).not.toHaveBeenCalled();
    expect(TestBed.inject(PendingPayments).forOrder('42')).toHaveLength(1);
  });

  it('lets the payment page look for the PayPal payment also if the phone was laid aside meanwhile', async () => {
    getAllOrder.mockReturnValueOnce(ordersResponse(41)).mockReturnValue(ordersResponse(42, 41));
    rest.createOrder.mockReturnValue(throwError(() => ({ outcome: 'unknown', status: '0' })));
    TestBed.inject(OrderPlacement).place(draft({ nonce: 'EC-1' }));
    await vi.advanceTimersByTimeAsync(5000);
    vi.setSystemTime(Date.now() + 300_000);
    await vi.advanceTimersByTimeAsync(5000);
    expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/payment', expect.anything());
    expect(TestBed.inject(PendingPayments).forOrder('42')).toHaveLength(1);
  });

  it.each([
    ['500', 0],
    ['504', 100_000],
    ['0', 100_000],
  ])(
    'stops searching when the server can no longer be working on the order after status %s',
    async (status, milliseconds) => {
      const placement = await loseResponse(status);
      expect(placement.isOutcomeUnknown).toBe(milliseconds > 0);
      await vi.advanceTimersByTimeAsync(milliseconds);
      expect([placement.isOutcomeUnknown, show.mock.calls]).toEqual([
        false,
        [['No order has arrived so far. You can place it again.']],
      ]);
    },
  );
});

it.each([
  ['true', 'true'],
  // the cart was opened by its button in the header, or by its tab
  ['false', undefined],
  [undefined, undefined],
])('names the second storefront only in its own orders: %s', (isSelectedCart, selectedCart) =>
  expect(toOrderRequest(draft({ isSelectedCart })).selectedCart).toBe(selectedCart),
);
