import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, delay, identity, NEVER, Observable, of, Subject, throwError } from 'rxjs';
import { PaymentType } from '../../core/records/payment';
import { Customer } from '../../core/records/session';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { PaymentDetails } from './payment-details.service';
import { PaymentFlow } from './payment-flow.service';
import { PaymentOutcome, PendingPayments } from './shared/pending-payments.service';

const showToast = vi.fn();
const navigateForward = vi.fn();
const appCurrency = { rate: 1, scale: 2 };
const orderAmount = { orderTotalAmount: 50 };
const fetchInfo = vi.fn<() => Observable<unknown>>();
const credits = { couponCode: '', cash: 0 };
const details = {
  orderId: '7',
  order: { value: {} } as { value?: object },
  isReady: true,
  isStale: false,
  confirmAmount: () => true,
  info: { needToPayAmount: 50, orderAmount },
  due: { usd: 50 },
  // the customer has switched the cash balance off since the payment
  credits: { isUseCash: false },
  creditsIn: () => credits,
  fetchInfo,
  setInfo: vi.fn<(info: { needToPayAmount: number }) => void>(() => void (details.due = { ...details.due })),
  load: vi.fn(),
};
const due = (needToPayAmount: number, balance = 0) =>
  of({ needToPayAmount, orderAmount, appCurrency, cashAccount: { balance } });

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  credits.couponCode = '';
  details.due.usd = 50;
  localStorage.clear();
  ClientInfo.instance.customer = undefined;
  fetchInfo.mockImplementation(() => due(50));
  const indicator = { present: async () => undefined, dismiss: async () => true };
  TestBed.configureTestingModule({
    providers: [
      PaymentFlow,
      { provide: PaymentDetails, useValue: details },
      { provide: LoadingController, useValue: { create: async () => indicator } },
      { provide: NavController, useValue: { navigateForward } },
      { provide: ToastHelper, useValue: { show: showToast, rejectEmptyWithToast: () => identity } },
    ],
  });
});

const failWith = (status: string) => throwError(() => ({ outcome: 'unknown', status }));

/** Pays the whole amount in a payment window, and waits until its outcome was processed. */
async function pay(outcome: Parameters<PaymentFlow['followWindow']>[0]) {
  const flow = TestBed.inject(PaymentFlow);
  await flow.tryStart({ method: PaymentType.PAYPAL, usd: details.due.usd, isWhole: true });
  flow.followWindow(outcome);
  await vi.advanceTimersByTimeAsync(5000);
  return flow;
}

it.each([
  ['a lost response', failWith('0'), true, false],
  ['an unknown outcome', of<PaymentOutcome>('unknown'), true, false],
  ['the customer has closed the window', of<PaymentOutcome>('closed'), false, true],
  ['a server error', failWith('500'), false, true],
  ['a response without a clear result', of<PaymentOutcome>('unsaid'), false, true],
])('keeps a payment pending that may still arrive after %s', async (_, outcome, isUnknown, isPending) => {
  const flow = await pay(outcome);
  expect([flow.isPaying, flow.isOutcomeUnknown, flow.isLastPaymentPending]).toEqual([false, isUnknown, isPending]);
  expect(await flow.tryStart({ method: PaymentType.PAYPAL, isWhole: true })).toBe(!isUnknown);
  flow.cancel();
  // the state survives leaving the page and coming back
  const reopened = TestBed.runInInjectionContext(() => new PaymentFlow());
  reopened.onPageEnter();
  expect(reopened.isOutcomeUnknown).toBe(isUnknown);
  if (!isUnknown) return;
  expect(showToast).not.toHaveBeenCalled();
  // by now the server can't be processing the payment any more
  await vi.advanceTimersByTimeAsync(100_000);
  expect([flow.isOutcomeUnknown, reopened.isOutcomeUnknown, showToast.mock.calls.length]).toEqual([false, false, 2]);
});

it('reports an exception during a payment, and does not forget the payment', async () => {
  await expect(pay(throwError(() => new TypeError()))).rejects.toThrow(TypeError);
  expect(TestBed.inject(PaymentFlow).isOutcomeUnknown).toBe(true);
});

it('does not show the outcome as unknown while the amount due is first loaded after a response without a clear result', async () => {
  const flow = TestBed.inject(PaymentFlow);
  await flow.tryStart({ method: PaymentType.CASHCOUPON, isWhole: true });
  fetchInfo.mockImplementation(() => failWith('500'));
  flow.followWindow(of('unsaid'));
  await vi.advanceTimersByTimeAsync(2000);
  expect(flow.isOutcomeUnknown).toBe(false);
  await vi.advanceTimersByTimeAsync(2000);
  expect(flow.isOutcomeUnknown).toBe(true);
});

it('shows the order once it is loaded, even while the outcome of the last payment is unknown', async () => {
  details.order = {};
  const flow = await pay(failWith('0'));
  expect([flow.isOutcomeUnknown, details.setInfo.mock.calls.length > 0]).toEqual([true, true]);
  details.order = { value: {} };
});

it('opens the completion page when a payment with unknown outcome arrives later', async () => {
  const flow = await pay(failWith('0'));
  fetchInfo.mockImplementation(() => due(0));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(flow.isOutcomeUnknown).toBe(false);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it('does not mistake cash balance that the server books first for the payment', async () => {
  details.due.usd = 30;
  fetchInfo.mockImplementation(() => due(30));
  const flow = await pay(of('late'));
  expect([flow.isLastPaymentPending, showToast.mock.calls, navigateForward.mock.calls]).toEqual([true, [], []]);
  fetchInfo.mockImplementation(() => due(0));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it.each([
  ['was spent elsewhere', () => due(30), false],
  ['is booked later', () => due(30, 30), true],
])('asks for the rest only if it will not be covered: the cash balance %s', async (_, response, isConfirmed) => {
  details.due.usd = 20;
  credits.couponCode = 'BEADS5';
  fetchInfo.mockImplementation(response);
  await pay(of('paid'));
  expect([showToast.mock.calls.length, navigateForward.mock.calls.length]).toEqual(isConfirmed ? [0, 1] : [1, 0]);
});

it.each([
  ['each response takes long', () => due(0).pipe(delay(19_000))],
  ['the first request hangs', () => (fetchInfo.mock.calls.length === 1 ? NEVER : due(0))],
])('finds the payment if the customer keeps tapping the button and %s', async (_, response) => {
  fetchInfo.mockImplementation(response);
  const flow = await pay(failWith('0'));
  for (let seconds = 0; seconds < 30; seconds += 2) {
    if (!flow.isPaying) flow.checkNow();
    await vi.advanceTimersByTimeAsync(2000);
  }
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it('ignores a response that arrives after the response to a later request', async () => {
  fetchInfo.mockImplementation(() => (fetchInfo.mock.calls.length === 1 ? due(40).pipe(delay(12_000)) : due(35)));
  await pay(of('late'));
  await vi.advanceTimersByTimeAsync(20_000);
  const shown = details.setInfo.mock.calls.map(([{ needToPayAmount }]) => needToPayAmount);
  expect(new Set(shown)).toEqual(new Set([35]));
});

it('confirms a part payment at once if the window of an earlier payment was closed', async () => {
  const flow = await pay(of('closed'));
  fetchInfo.mockImplementation(() => due(30));
  await flow.tryStart({ method: PaymentType.PCart, usd: 20, isWhole: false });
  flow.followWindow(of('late'));
  await vi.advanceTimersByTimeAsync(1000);
  expect(showToast.mock.calls).toEqual([['Thank you, this part has been paid. Please pay the rest as well.']]);
});

it('does not open the completion page for an order that was cancelled minutes after a payment without response', async () => {
  await pay(failWith('0'));
  vi.setSystemTime(Date.now() + 200_000);
  fetchInfo.mockImplementation(() => due(0));
  TestBed.runInInjectionContext(() => new PaymentFlow()).onPageEnter();
  await vi.advanceTimersByTimeAsync(500);
  expect(navigateForward).not.toHaveBeenCalled();
});

it.each([
  ['the whole order', 0],
  ['a part', 20],
])('does not start a payment if an earlier one pays %s while the amount is checked', async (_, remaining) => {
  const flow = await pay(of('late'));
  // the response to the check was made before the money arrived
  fetchInfo.mockImplementationOnce(() => due(50).pipe(delay(15_000))).mockImplementation(() => due(remaining));
  const isStarted = flow.tryStart({ method: PaymentType.PCart, isWhole: true });
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await isStarted).toBe(false);
});

it('does not start a payment that is cancelled while its amount is checked, and keeps an earlier one pending', async () => {
  const flow = await pay(of('closed'));
  fetchInfo.mockImplementation(() => due(50).pipe(delay(1000)));
  const isStarted = flow.tryStart({ method: PaymentType.PAYPAL, isWhole: true });
  flow.cancel();
  await vi.advanceTimersByTimeAsync(2000);
  expect([await isStarted, flow.isPaying, flow.isLastPaymentPending]).toEqual([false, false, true]);
  expect(TestBed.inject(PendingPayments).forOrder('7')).toHaveLength(1);
});

it.each([
  ['still contains the payment, because the server books it later', () => due(50), true],
  ['cannot be loaded', () => failWith('500'), true],
  ['contains a rest, because the coupon was used up', () => due(5), false],
])('confirms a reported payment unless a rest is left to pay: the amount due %s', async (_, response, isConfirmed) => {
  const flow = TestBed.inject(PaymentFlow);
  credits.couponCode = 'BEADS5';
  fetchInfo.mockImplementation(response);
  await pay(of('paid'));
  expect(navigateForward).toHaveBeenCalledTimes(isConfirmed ? 1 : 0);
  expect(showToast.mock.calls).toEqual(
    isConfirmed ? [] : [['Thank you, this part has been paid. Please pay the rest as well.']],
  );
  // when the customer comes back, the page shows that the payment has not arrived yet
  const reopened = TestBed.runInInjectionContext(() => new PaymentFlow());
  reopened.onPageEnter();
  await vi.advanceTimersByTimeAsync(5000);
  expect([reopened.isLastPaymentPending, flow.isLastPaymentPending]).toEqual([isConfirmed, false]);
});

it('keeps an earlier payment pending when a later one fails', async () => {
  const flow = await pay(of('late'));
  expect(flow.isLastPaymentPending).toBe(true);
  await pay(of('refused'));
  expect(flow.isLastPaymentPending).toBe(true);
  await pay(of('closed'));
  await vi.advanceTimersByTimeAsync(100_000);
  expect(flow.isLastPaymentPending).toBe(true);
  fetchInfo.mockImplementation(() => due(0));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it.each([
  ['not if an earlier attempt has paid it meanwhile', () => due(0), 0],
  ['if it is still due', () => due(50), 1],
  ['if the amount due cannot be loaded', () => failWith('500'), 1],
])('captures an approved PayPal payment: %s', async (_, response, times) => {
  const flow = await pay(of('late'));
  await flow.tryStart({ method: PaymentType.PAYPAL, isWhole: true });
  fetchInfo.mockImplementation(response);
  const capture = vi.fn(() => of<PaymentOutcome>('paid'));
  flow.capturePayment(defer(capture));
  await vi.advanceTimersByTimeAsync(5000);
  expect(capture).toHaveBeenCalledTimes(times);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it('finds a pending payment that was made on another page of the same order', async () => {
  const flow = await pay(of('closed'));
  await vi.advanceTimersByTimeAsync(100_000);
  const otherPage = TestBed.runInInjectionContext(() => new PaymentFlow());
  await otherPage.tryStart({ method: PaymentType.PAYPAL, isWhole: true });
  otherPage.followWindow(failWith('0'));
  await vi.advanceTimersByTimeAsync(5000);
  flow.onPageEnter();
  expect(flow.isOutcomeUnknown).toBe(true);
});

it('shows no result of a payment to the customer who has signed in meanwhile', async () => {
  const session = ClientInfo.instance;
  session.customer = { id: 7 } as Customer;
  const outcome = new Subject<PaymentOutcome>();
  const flow = await pay(outcome);
  session.customer = { id: 8 } as Customer;
  outcome.next('refused');
  expect([showToast.mock.calls, flow.isPaying, details.load.mock.calls.length]).toEqual([[], false, 1]);
  // a refused payment is not pending after the next sign-in either
  session.customer = { id: 7 } as Customer;
  expect(TestBed.inject(PendingPayments).forOrder('7')).toEqual([]);
});

it('does not confirm the payment of the previous customer', async () => {
  const session = ClientInfo.instance;
  session.customer = { id: 7 } as Customer;
  credits.couponCode = 'BEADS5';
  const flow = TestBed.inject(PaymentFlow);
  await flow.tryStart({ method: PaymentType.PAYPAL, isWhole: true });
  flow.followWindow(of('paid'));
  session.customer = { id: 8 } as Customer;
  flow.load('session-changed');
  await pay(failWith('0'));
  await vi.advanceTimersByTimeAsync(100_000);
  expect([flow.isOutcomeUnknown, navigateForward.mock.calls]).toEqual([false, []]);
});

it('remembers a payment for the customer whose sign-in has expired at its start', async () => {
  const session = ClientInfo.instance;
  session.expiredCustomerId = 7;
  await pay(of('late'));
  Object.assign(session, { customer: { id: 7 }, expiredCustomerId: undefined });
  expect(TestBed.inject(PendingPayments).interruptedOrderId).toBe('7');
});

it('finds the payment after the app was ended behind a payment window, only for the customer who made it', async () => {
  const session = ClientInfo.instance;
  const pendingPayments = TestBed.inject(PendingPayments);
  session.customer = { id: 7 } as Customer;
  await pay(NEVER);
  expect(pendingPayments.interruptedOrderId).toBe('7');
  session.customer = { id: 8 } as Customer;
  expect(pendingPayments.interruptedOrderId).toBeUndefined();
  session.customer = { id: 7 } as Customer;
  fetchInfo.mockImplementation(() => due(0));
  const restarted = TestBed.runInInjectionContext(() => new PaymentFlow());
  restarted.onPageEnter();
  await vi.advanceTimersByTimeAsync(100);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
  expect(pendingPayments.interruptedOrderId).toBeUndefined();
});
