import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { of, throwError } from 'rxjs';
import { PaymentType } from '../../core/records/payment';
import { ToastHelper } from '../../core/toast-helper';
import { PaymentDesk } from './payment-desk.service';
import { PaymentRun, Word, wordOf } from './payment-run.service';

const show = vi.fn();
const navigateForward = vi.fn();
const orderAmount = {};
const look = vi.fn();
const desk = {
  orderId: '7',
  center: { value: {} },
  isReady: true,
  info: { needToPayAmount: 50, orderAmount },
  extras: {},
  look,
  take: vi.fn(),
  load: vi.fn(),
};
const due = (needToPayAmount: number) => of({ needToPayAmount, orderAmount });

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  desk.extras = {};
  look.mockImplementation(() => due(50));
  const indicator = { present: async () => undefined, dismiss: async () => true };
  TestBed.configureTestingModule({
    providers: [
      PaymentRun,
      { provide: PaymentDesk, useValue: desk },
      { provide: LoadingController, useValue: { create: async () => indicator } },
      { provide: NavController, useValue: { navigateForward } },
      { provide: ToastHelper, useValue: { show } },
    ],
  });
});

const lost = (status: string) => throwError(() => ({ outcome: 'unclear', status }));

async function pay(word: Parameters<PaymentRun['hear']>[0]) {
  const run = TestBed.inject(PaymentRun);
  run.begin({ method: PaymentType.PAYPAL, isWhole: true });
  run.hear(word);
  await vi.advanceTimersByTimeAsync(5000);
  return run;
}

it.each([
  ['a lost answer', lost('0'), true, false],
  ['a word that says nothing', of<Word>('unknown'), true, false],
  ['a window closed by hand', of<Word>('closed'), false, true],
  ['an answer that makes no sense', lost('500'), false, false],
])('after %s nobody denies a payment that may still arrive', async (_, word, isUnclear, isFollowed) => {
  const run = await pay(word);
  expect([run.isPaying, run.isUnclear, run.isFollowed]).toEqual([false, isUnclear, isFollowed]);
  expect(run.begin({ method: PaymentType.PAYPAL, isWhole: true })).toBe(!isUnclear);
  run.cancel();
  // nor does it help to leave the page and come back
  const again = TestBed.runInInjectionContext(() => new PaymentRun());
  again.enter();
  expect(again.isUnclear).toBe(isUnclear);
  if (!isUnclear) return;
  expect(show).not.toHaveBeenCalled();
  // the shop can no longer be at it
  await vi.advanceTimersByTimeAsync(100_000);
  expect([run.isUnclear, again.isUnclear, show.mock.calls.length]).toEqual([false, false, 2]);
});

it('takes a payment when it arrives, however late', async () => {
  const run = await pay(lost('0'));
  look.mockImplementation(() => due(0));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(run.isUnclear).toBe(false);
  expect(navigateForward).toHaveBeenCalledWith('payment/payment-complete', expect.anything());
});

it('thanks for the whole only when the coupon has paid its part', async () => {
  desk.extras = { coupon: {} };
  look.mockImplementation(() => due(5));
  await pay(of('paid'));
  expect(navigateForward).not.toHaveBeenCalled();
  expect(show.mock.calls).toEqual([['Thank you, this part has been paid. Please pay the rest as well.']]);
});

it('takes nothing for paid or refused but what the shop says', () => {
  const answers = [{ state: 0 }, { state: 5 }, {}, null, ''];
  expect(answers.map((answer) => wordOf(answer, 0))).toEqual(['paid', 'refused', 'unknown', 'unknown', 'unknown']);
});
