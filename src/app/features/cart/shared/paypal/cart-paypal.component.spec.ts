import { TestBed } from '@angular/core/testing';
import { Observable, of, throwError } from 'rxjs';
import { AppConfig } from '../../../../core/app-config';
import { ApiResult } from '../../../../core/response-state';
import { PaymentRest } from '../../../../core/rest/payment-rest';
import { ClientInfo } from '../../../../core/session/client-info';
import { ToastHelper } from '../../../../core/toast-helper';
import { CartPaypalComponent } from './cart-paypal.component';
import type { PaypalOptions, PaypalSdk } from './paypal-sdk';
import { PaypalSdkLoader } from './paypal-sdk-loader';

const yen = { id: 9, code: 'JPY', name: 'Yen', rate: 150, sign: '¥', scale: 0 };

beforeEach(() => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(136);
});
afterEach(() => vi.unstubAllGlobals());

async function open(inputs: Partial<CartPaypalComponent>) {
  /** Options of all buttons that were created, with the currency of their script. */
  const createdButtons: (PaypalOptions & { currency: string })[] = [];
  const scripts = new Map<string, Promise<PaypalSdk>>();
  vi.spyOn(PaypalSdkLoader, 'loadPaypalSDK').mockImplementation((url) => {
    const currency = /currency=(\w+)/.exec(url)![1];
    const Buttons = (options: PaypalOptions) => {
      createdButtons.push({ ...options, currency });
      return { isEligible: () => true, render: async () => undefined, close: () => undefined };
    };
    const sdk = scripts.get(url) ?? Promise.resolve({ FUNDING: { PAYPAL: 'paypal', CARD: 'card' }, Buttons });
    scripts.set(url, sdk);
    return sdk;
  });
  const rest = { setExpressCheckout: vi.fn((): Observable<ApiResult<string>> => of({ state: 0, data: 'EC-1' })) };
  TestBed.configureTestingModule({ providers: [{ provide: PaymentRest, useValue: rest }] });
  const toast = vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  const fixture = TestBed.createComponent(CartPaypalComponent);
  const approved = vi.fn();
  fixture.componentInstance.approved.subscribe(approved);
  const set = async (changes: Partial<CartPaypalComponent>) => {
    for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
    await new Promise((resolve) => setTimeout(resolve));
  };
  await set({ clientId: 'shop', amountToApprove: async () => fixture.componentInstance.amount, ...inputs });
  return { createdButtons, rest, toast, approved, set };
}

it('creates an order for the current amount, in whole yen, and emits its approval', async () => {
  ClientInfo.instance.currency = yen;
  const { createdButtons, rest, approved, set } = await open({ amount: 999.4 });
  await set({ amount: 1234.5 });
  expect(createdButtons).toHaveLength(1);
  await expect(createdButtons[0].createOrder()).resolves.toBe('EC-1');
  expect(rest.setExpressCheckout).toHaveBeenCalledExactlyOnceWith(undefined, 9, 1235, AppConfig.serverUrl);
  createdButtons[0].onApprove({ orderID: 'EC-1', payerID: 'P7' });
  expect(approved).toHaveBeenCalledExactlyOnceWith({ nonce: 'EC-1', payerID: 'P7' });
});

it.each<[string, Observable<ApiResult<string>>, string[]]>([
  [
    'the amount is too high',
    of({ state: 1, message: 'AmountOverRange' }),
    ['Sorry! The order due exceeds the maximum of Paypal.'],
  ],
  ['the order is refused', of({ state: 1 }), ['System error!']],
  ['the response is lost', throwError(() => ({ outcome: 'unknown' })), ['PayPal did not open. Please try again.']],
  // the request has already shown the error
  ['the request is forbidden', throwError(() => ({ outcome: 'refused' })), []],
])('returns no order, and shows one error at most, when %s', async (_, response, messages) => {
  const { createdButtons, rest, toast } = await open({ amount: 10 });
  const [{ createOrder, onError }] = createdButtons;
  await createOrder();
  rest.setExpressCheckout.mockReturnValue(response);
  await createOrder().then(() => expect.unreachable(), onError);
  expect(toast.mock.calls.flat()).toEqual(messages);
});

it('loads the script for the currency, and none if PayPal does not support it or nothing is left to pay', async () => {
  const info = ClientInfo.instance;
  info.payPalNoSupportCurr = ['RUB'];
  const { createdButtons, set } = await open({ amount: 0 });
  info.currency = { ...yen, code: 'RUB' };
  await set({ amount: 5 });
  expect(createdButtons).toEqual([]);
  info.currency = yen;
  await set({ amount: 6 });
  info.currency = info.defaultCurrency;
  await set({ amount: 7 });
  expect(createdButtons.map(({ currency }) => currency)).toEqual(['JPY', 'USD']);
});
