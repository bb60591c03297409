import { TestBed } from '@angular/core/testing';
import { ToastHelper } from '../../../../core/toast-helper';
import { PaypalButtonsComponent } from './paypal-buttons.component';
import type { PaypalOptions, PaypalSdk } from './paypal-sdk';
import { PaypalSdkLoader } from './paypal-sdk-loader';

const FUNDING = { PAYPAL: 'paypal', CARD: 'card' };
const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(300);
});
afterEach(() => vi.unstubAllGlobals());

async function open({ isEligible = true, render = async () => undefined as void, scriptMs = 0 }) {
  let options!: PaypalOptions;
  const Buttons = (given: PaypalOptions) => {
    options = given;
    return { isEligible: () => isEligible, render, close: () => undefined };
  };
  const load = () => new Promise<PaypalSdk>((resolve) => setTimeout(() => resolve({ FUNDING, Buttons }), scriptMs));
  let sdk = load();
  vi.spyOn(PaypalSdkLoader, 'loadPaypalSDK').mockImplementation(() => sdk);
  vi.spyOn(PaypalSdkLoader, 'reset').mockImplementation(() => void (sdk = load()));
  const toast = vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  const fixture = TestBed.createComponent(PaypalButtonsComponent);
  const emitted: string[] = [];
  fixture.componentInstance.approve.subscribe(({ nonce }) => emitted.push(nonce));
  fixture.componentInstance.cancelled.subscribe(() => emitted.push('cancelled'));
  const createOrder = vi.fn(async () => 'EC-1');
  fixture.componentRef.setInput('scriptUrl', 'script');
  fixture.componentRef.setInput('createOrder', createOrder);
  const text = async () => {
    await wait();
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).textContent!.trim();
  };
  await text();
  return { fixture, toast, emitted, createOrder, text, options: () => options };
}

it('offers to reload buttons that do not appear, and shows them if they appear late', async () => {
  const finishRendering: (() => void)[] = [];
  const { fixture, text } = await open({ render: () => new Promise((resolve) => finishRendering.push(resolve)) });
  const reload = () => (fixture.nativeElement as HTMLElement).querySelector('button')!;
  expect(await text()).toBe('Loading PayPal...');
  await wait(20_000);
  expect(await text()).toBe('Reload');
  reload().click();
  expect([await text(), finishRendering.length]).toEqual(['Loading PayPal...', 2]);
  await wait(20_000);
  finishRendering[0]();
  expect(await text()).toBe('Reload');
  finishRendering[1]();
  expect(await text()).toBe('');
});

it('renders buttons again that were hidden while loading', async () => {
  const render = vi
    .fn()
    .mockReturnValueOnce(new Promise(() => undefined))
    .mockResolvedValue(undefined);
  const { fixture, text } = await open({ render });
  const width = vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get');
  for (const shownWidth of [0, 300, 0, 300]) {
    width.mockReturnValue(shownWidth);
    await fixture.componentInstance.renderIfNeeded();
  }
  expect([await text(), render.mock.calls.length]).toEqual(['', 2]);
});

it('renders buttons once that were hidden while the script was loading', async () => {
  const render = vi.fn(async () => undefined);
  const { fixture, text } = await open({ render, scriptMs: 100 });
  const width = vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get');
  for (const shownWidth of [0, 300]) {
    width.mockReturnValue(shownWidth);
    void fixture.componentInstance.renderIfNeeded();
  }
  await wait(100);
  expect([await text(), render.mock.calls.length]).toEqual(['', 1]);
});

it('shows a message if PayPal does not offer the payment method', async () => {
  const { text } = await open({ isEligible: false });
  expect(await text()).toContain('PayPal does not offer this way to pay here.');
});

it('emits each end of a payment once, although PayPal may report it twice', async () => {
  const { options, createOrder, emitted, toast } = await open({});
  const { onClick, onApprove, onCancel, onError, createOrder: create } = options();
  const tap = async () => {
    onClick();
    await create().catch(() => undefined);
  };
  await tap();
  onCancel();
  onError('closed');
  await tap();
  onError('broken');
  onError('broken');
  createOrder.mockRejectedValueOnce('refused');
  await tap();
  onError('refused');
  onError('refused');
  await tap();
  onApprove({ orderID: 'EC-1', payerID: 'P7' });
  onError('closed');
  expect(emitted).toEqual(['cancelled', 'cancelled', 'EC-1']);
  expect(toast).toHaveBeenCalledExactlyOnceWith('System error!');
});

it.each([
  ['EC-1', 'EC-1'],
  ['1', 'EC-1'],
  [undefined, 'EC-2'],
])('reports an approved order by the token of the server, also if PayPal calls it %s', async (orderID, token) => {
  const { options, createOrder, emitted } = await open({});
  await options().createOrder();
  createOrder.mockResolvedValueOnce('EC-2');
  await options().createOrder();
  options().onApprove({ orderID: orderID!, payerID: 'P7' });
  expect(emitted).toEqual([token]);
});

it('cancels the started payment when the component is destroyed', async () => {
  const { options, fixture, emitted } = await open({});
  await options().createOrder();
  fixture.destroy();
  expect(emitted).toEqual(['cancelled']);
});
