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

const show = vi.fn();
const navigateForward = vi.fn();
const appCurrency = { rate: 1, scale: 2 };
const orderAmount = { orderTotalAmount: 50 };
const fetchInfo = vi.fn<() => Observable<unknown>>();
const credits = { couponCode: '', cash: 0 };
const desk = {
  orderId: '7',
  center: { value: {} } as { value?: object },
  isReady: true,
  isStale: false,
  confirmAmount: () => true,
  info: { needToPayAmount: 50, orderAmount },
  due: { usd: 50 },
  credits: { isUseCash: true },
  creditsIn: () => credits,
  fetchInfo,
  setInfo: vi.fn<(info: { needToPayAmount: number }) => void>(() => void (desk.due = { ...desk.due })),
  load: vi.fn(),
};
const due = (needToPayAmount: number, balance = 0) =>
  of({ needToPayAmount, orderAmount, appCurrency, cashAccount: { balance } });

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  credits.couponCode = '';
  desk.due.usd = 50;
  localStorage.clear();
  ClientInfo.instance.customer = undefined;
  fetchInfo.mockImplementation(() => due(50));
  const indicator = { present: async () => undefined, dismiss: async () => true };
  TestBed.configureTestingModule({
    providers: [
      PaymentFlow,
      { provide: PaymentDetails, useValue: desk },
      { provide: LoadingController, useValue: { create: async () => indicator } },
      { provide: NavController, useValue: { navigateForward } },
      { provide: ToastHelper, useValue: { show, rejectEmptyWithToast: () => identity } },
    ],
  });
});

const lost = (status: string) => throwError(() => ({ outcome: 'unknown', status }));

async function pay(word: Parameters<PaymentFlow['followWindow']>[0]) {
  const run = TestBed.inject(PaymentFlow);
  await run.tryStart({ method: PaymentType.PAYPAL, usd: desk.due.usd, isWhole: true });
  run.followWindow(word);
  await vi.advanceTimersByTimeAsync(5000);
  return run;
}

it.each([
  ['a lost answer', lost('0'), true, false],
  ['a word that says nothing', of<PaymentOutcome>('unknown'), true, false],
  ['a window closed by hand', of<PaymentOutcome>('closed'), false, true],
  ['an answer that makes no sense', lost('500'), false, true],
  ['an answer without a word', of<PaymentOutcome>('unsaid'), false, true],
])('after %s nobody denies a payment that may still arrive', async (_, word, isUnclear, isFollowed) => {
  const run = await pay(word);
  expect([run.isPaying, run.isOutcomeUnknown, run.isLastPaymentPending]).toEqual([false, isUnclear, isFollowed]);
  expect(await run.tryStart({ method: PaymentType.PAYPAL, isWhole: true })).toBe(!isUnclear);
  run.cancel();
  // nor does it help to leave the page and come back
  const again = TestBed.runInInjectionContext(() => new PaymentFlow());
  again.onPageEnter();
  expect(again.isOutcomeUnknown).toBe(isUnclear);
  if (!isUnclear) return;
  expect(show).not.toHaveBeenCalled();
  // the shop can no longer be at it
  await vi.advanceTimersByTimeAsync(100_000);
  expect([run.isOutcomeUnknown, again.isOutcomeUnknown, show.mock.calls.length]).toEqual([false, false, 2]);
});

it('after an answer without a word nobody hears of a doubt before the shop has had time to say what is due', async () => {
  const run = TestBed.inject(PaymentFlow);
  await run.tryStart({ method: PaymentType.CASHCOUPON, isWhole: true });
  fetchInfo.mockImplementation(() => lost('500'));
  run.followWindow(of('unsaid'));
  await vi.advanceTimersByTimeAsync(7000);
  expect(run.isOutcomeUnknown).toBe(false);
  await vi.advanceTimersByTimeAsync(2000);
  expect(run.isOutcomeUnknown).toBe(true);
});

it('a page that could not load has something to show before the end of the last payment is known', async () => {
  desk.center = {};
  const run = await pay(lost('0'));
  expect([run.isOutcomeUnknown, desk.setInfo.mock.calls.length > 0]).toEqual([true, true]);
  desk.center = { value: {} };
});

it('takes a payment when it arrives, however late', async () => {
  const run = await pay(lost('0'));
  fetchInfo.mockImplementation(() => due(0));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(run.isOutcomeUnknown).toBe(false);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it('cash that the shop counts first is not taken for the payment beside it', async () => {
  desk.due.usd = 30;
  fetchInfo.mockImplementation(() => due(30));
  const run = await pay(of('late'));
  expect([run.isLastPaymentPending, show.mock.calls, navigateForward.mock.calls]).toEqual([true, [], []]);
  fetchInfo.mockImplementation(() => due(0));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it.each([
  ['was spent elsewhere', () => due(30), false],
  ['is counted later', () => due(30, 30), true],
])('whoever has paid her part beside cash hears of a rest when the cash %s', async (_, answer, isThanked) => {
  desk.due.usd = 20;
  credits.couponCode = 'BEADS5';
  fetchInfo.mockImplementation(answer);
  await pay(of('paid'));
  expect([show.mock.calls.length, navigateForward.mock.calls.length]).toEqual(isThanked ? [0, 1] : [1, 0]);
});

it.each([
  ['each answer takes long', () => due(0).pipe(delay(19_000))],
  ['the first question hangs', () => (fetchInfo.mock.calls.length === 1 ? NEVER : due(0))],
])('whoever asks again hears of her payment, also when %s', async (_, answer) => {
  fetchInfo.mockImplementation(answer);
  const run = await pay(lost('0'));
  for (let taps = 0; taps < 7; taps++) {
    run.checkNow();
    await vi.advanceTimersByTimeAsync(2000);
  }
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it('an answer that comes late does not undo what a later one has said', async () => {
  fetchInfo.mockImplementation(() => (fetchInfo.mock.calls.length === 1 ? due(40).pipe(delay(12_000)) : due(35)));
  await pay(of('late'));
  await vi.advanceTimersByTimeAsync(20_000);
  const shown = desk.setInfo.mock.calls.map(([{ needToPayAmount }]) => needToPayAmount);
  expect(new Set(shown)).toEqual(new Set([35]));
});

it('thanks for a part at once if the window of an earlier payment was closed', async () => {
  const run = await pay(of('closed'));
  fetchInfo.mockImplementation(() => due(30));
  await run.tryStart({ method: PaymentType.PCart, usd: 20, isWhole: false });
  run.followWindow(of('late'));
  await vi.advanceTimersByTimeAsync(1000);
  expect(show.mock.calls).toEqual([['Thank you, this part has been paid. Please pay the rest as well.']]);
});

it('does not thank for an order that was cancelled minutes after a lost payment', async () => {
  await pay(lost('0'));
  vi.setSystemTime(Date.now() + 200_000);
  fetchInfo.mockImplementation(() => due(0));
  TestBed.runInInjectionContext(() => new PaymentFlow()).onPageEnter();
  await vi.advanceTimersByTimeAsync(500);
  expect(navigateForward).not.toHaveBeenCalled();
});

it.each([
  ['the whole order', 0],
  ['a part', 20],
])('does not begin a payment if an earlier one pays %s while the amount is checked', async (_, rest) => {
  const run = await pay(of('late'));
  desk.isStale = true;
  // the check was answered before the money came
  fetchInfo.mockImplementationOnce(() => due(50).pipe(delay(15_000))).mockImplementation(() => due(rest));
  const begun = run.tryStart({ method: PaymentType.PCart, isWhole: true });
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await begun).toBe(false);
  desk.isStale = false;
});

it.each([
  ['names no rest, since it counts the money later', () => due(50), true],
  ['does not say whether there is one', () => lost('500'), true],
  ['names the rest, since the coupon was over', () => due(5), false],
])('what is called paid is thanked for, unless the shop names a rest: it %s', async (_, answer, isThanked) => {
  const run = TestBed.inject(PaymentFlow);
  credits.couponCode = 'BEADS5';
  fetchInfo.mockImplementation(answer);
  await pay(of('paid'));
  expect(navigateForward).toHaveBeenCalledTimes(isThanked ? 1 : 0);
  expect(show.mock.calls).toEqual(
    isThanked ? [] : [['Thank you, this part has been paid. Please pay the rest as well.']],
  );
  // who comes back to pay hears that the shop does not have it yet
  const again = TestBed.runInInjectionContext(() => new PaymentFlow());
  again.onPageEnter();
  await vi.advanceTimersByTimeAsync(5000);
  expect([again.isLastPaymentPending, run.isLastPaymentPending]).toEqual([isThanked, false]);
});

it('a payment that failed does not hide one before it that may still arrive', async () => {
  const run = await pay(of('late'));
  expect(run.isLastPaymentPending).toBe(true);
  await pay(of('refused'));
  expect(run.isLastPaymentPending).toBe(true);
  await pay(of('closed'));
  await vi.advanceTimersByTimeAsync(100_000);
  expect(run.isLastPaymentPending).toBe(true);
  fetchInfo.mockImplementation(() => due(0));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it.each([
  ['what an earlier try has paid meanwhile is not taken once more', () => due(0), 0],
  ['what is still due is taken', () => due(50), 1],
  ['what the shop says nothing of is taken', () => lost('500'), 1],
])('of what was approved at PayPal: %s', async (_, answer, times) => {
  const run = await pay(of('late'));
  await run.tryStart({ method: PaymentType.PAYPAL, isWhole: true });
  fetchInfo.mockImplementation(answer);
  const taking = vi.fn(() => of<PaymentOutcome>('paid'));
  run.capture(defer(taking));
  await vi.advanceTimersByTimeAsync(5000);
  expect(taking).toHaveBeenCalledTimes(times);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it('what was paid on another page of the same order is not paid here again', async () => {
  const run = await pay(of('closed'));
  await vi.advanceTimersByTimeAsync(100_000);
  const other = TestBed.runInInjectionContext(() => new PaymentFlow());
  await other.tryStart({ method: PaymentType.PAYPAL, isWhole: true });
  other.followWindow(lost('0'));
  await vi.advanceTimersByTimeAsync(5000);
  run.onPageEnter();
  expect(run.isOutcomeUnknown).toBe(true);
});

it('what one customer has paid, the next one never hears', async () => {
  const session = ClientInfo.instance;
  session.customer = { id: 7 } as Customer;
  const word = new Subject<PaymentOutcome>();
  const run = await pay(word);
  session.customer = { id: 8 } as Customer;
  word.next('refused');
  expect([show.mock.calls, run.isPaying, desk.load.mock.calls.length]).toEqual([[], false, 1]);
  // nor does she wait for what was refused, when she is back
  session.customer = { id: 7 } as Customer;
  expect(TestBed.inject(PendingPayments).forOrder('7')).toEqual([]);
});

it('nobody is thanked for the payment of the customer before', async () => {
  const session = ClientInfo.instance;
  session.customer = { id: 7 } as Customer;
  credits.couponCode = 'BEADS5';
  const run = TestBed.inject(PaymentFlow);
  await run.tryStart({ method: PaymentType.PAYPAL, isWhole: true });
  run.followWindow(of('paid'));
  session.customer = { id: 8 } as Customer;
  run.load('session-changed');
  await pay(lost('0'));
  await vi.advanceTimersByTimeAsync(100_000);
  expect([run.isOutcomeUnknown, navigateForward.mock.calls]).toEqual([false, []]);
});

it('an app that ended behind the window of a card company finds its payment, for the customer who made it', async () => {
  const session = ClientInfo.instance;
  const notes = TestBed.inject(PendingPayments);
  session.customer = { id: 7 } as Customer;
  await pay(NEVER);
  expect(notes.interruptedOrderId).toBe('7');
  session.customer = { id: 8 } as Customer;
  expect(notes.interruptedOrderId).toBeUndefined();
  session.customer = { id: 7 } as Customer;
  fetchInfo.mockImplementation(() => due(0));
  const next = TestBed.runInInjectionContext(() => new PaymentFlow());
  next.onPageEnter();
  await vi.advanceTimersByTimeAsync(100);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
  expect(notes.interruptedOrderId).toBeUndefined();
});
