import { DestroyRef, inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import {
  catchError,
  defer,
  first,
  firstValueFrom,
  map,
  Observable,
  of,
  repeat,
  Subscription,
  switchMap,
  tap,
  timeout,
} from 'rxjs';
import { SLOW_REQUEST_TIMEOUT_MS } from '../../core/http/endpoint';
import { HttpError, orDefault, rejectEmpty, toHttpError } from '../../core/http/http-error';
import { UsdAmount } from '../../core/money/amount-types';
import { PageArguments } from '../../core/page-arguments';
import { OrderStatus } from '../../core/records/order-status';
import { PaymentCenterInfo, PaymentType } from '../../core/records/payment';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { PurchaseEventSender } from '../../core/tracking/purchase-event-sender';
import { openPage } from '../../core/util/open-page';
import { createSamePageCheck } from '../../core/util/same-page-check';
import { hasServerEnded, MAX_BOOKING_MS, OutcomePoller } from '../../shared/outcome-poller';
import { AMOUNT_CHANGED } from '../../shared/price/amount-changed';
import { LoadReason } from '../../shared/stale-data-policy';
import { withLoadingIndicator } from '../../shared/with-loading-indicator';
import { amountDue } from './amounts/amount-due';
import { PART_PAID } from './payment-complete/completion-texts';
import { PaymentDetails } from './payment-details.service';
import { NOT_PAID } from './shared/not-paid';
import {
  hasUnknownOutcome,
  isOfCurrentCustomer,
  Payment,
  PaymentAttempt,
  PaymentOutcome,
  PendingPayments,
} from './shared/pending-payments.service';

const AMOUNT_DUE_TIMEOUT_MS = 3000;
/** How long the server may take to include the money in the amount due. Default: `SLOW_REQUEST_TIMEOUT_MS`. */
const MAX_ARRIVAL_MS: Partial<Record<PaymentOutcome, number>> = {
  paid: 24 * 60 * 60_000,
  late: 30 * 60_000,
  unsaid: MAX_BOOKING_MS,
};

const NOT_ARRIVED_TEXT = 'No payment has arrived so far. If you have paid, please wait a little before you pay again.';

/** No money can arrive after these outcomes. */
const FINAL_FAILURES: PaymentOutcome[] = ['refused', 'unpaid', 'failed'];

/** Operator that turns the error of a payment into an outcome. */
const errorAsOutcome = catchError<PaymentOutcome, Observable<PaymentOutcome>>((caught: HttpError | Error) => {
  const error = toHttpError(caught);
  if (error.outcome !== 'unknown') return of('failed');
  // no error toast: the amount due will tell the outcome
  error.isHandled = true;
  return of(hasServerEnded(error) ? 'unsaid' : 'unknown');
});

/**
 * Runs the payments of one order, one at a time. A payment request is never repeated: after a lost response, the amount due
 * shows whether the money has arrived.
 */
@Injectable()
export class PaymentFlow {
  readonly notArrivedText = NOT_ARRIVED_TEXT;

  /** True from the tap on a payment button until the outcome is reported. */
  private isInProgress = false;
  /** True while another page covers the payment page. Then no page may be opened from here. */
  private isPageHidden = false;
  private cardFormMethod?: PaymentType;
  /** Attempts whose money may still arrive, the newest last. */
  private attempts: PaymentAttempt[] = [];
  private readonly poller = new OutcomePoller(
    () => this.checkAmountDue(),
    (info) => this.onCheckResult(info),
  );

  private readonly details = inject(PaymentDetails);
  private readonly pendingPayments = inject(PendingPayments);
  private readonly pageArguments = inject(PageArguments);
  private readonly navCtrl = inject(NavController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  constructor() {
    // a priority above all other handlers
    const backButton = inject(Platform).backButton.subscribeWithPriority(3, (goBack) => {
      // without this page, a payment approved in the window could not be captured
      if (this.isInProgress && !this.isPageHidden) void this.toasts.show('Please finish your payment first.');
      else goBack();
    });
    inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
  }

  /** Whether the last payment is confirmed, but the completion page is not open yet. */
  private get isLastPaymentConfirmed(): boolean {
    return this.lastAttempt?.word === 'paid' && !this.poller.isPolling;
  }

  /** Whether a payment is in progress, confirmed, or being looked for under a loading indicator. */
  get isPaying(): boolean {
    return this.isInProgress || this.isLastPaymentConfirmed || this.poller.isBlocking;
  }

  /** Whether PayPal's card form is open. It stays open after a declined card, which PayPal doesn't report. */
  get isCardFormOpen(): boolean {
    return this.cardFormMethod !== undefined && this.cardFormMethod === this.details.payType;
  }

  /** Whether the last payment must be looked for before the customer can pay again. */
  get isOutcomeUnknown(): boolean {
    const { lastAttempt: attempt, poller } = this;
    // after "unsaid", the amount due will probably show within seconds that all is paid
    const isWarningTooEarly = poller.isBlocking && attempt?.word === 'unsaid';
    return poller.isPolling && !!attempt && hasUnknownOutcome(attempt) && !isWarningTooEarly;
  }

  /** Whether the last payment might still arrive, but the customer may already pay again. */
  get isLastPaymentPending(): boolean {
    return this.poller.isPolling && !this.isOutcomeUnknown && !this.isPaying;
  }

  /** Whether an earlier payment, confirmed or of a part, is not included in the amount due yet. */
  get isPartPaymentPending(): boolean {
    return this.attempts.slice(0, -1).some(({ word: outcome, isWhole }) => outcome === 'paid' || !isWhole);
  }

  onPageEnter(): void {
    this.isPageHidden = false;
    this.load('refresh');
  }

  onPageLeave(): void {
    this.isPageHidden = true;
  }

  /**
   * Reloads the order, and looks for the money of interrupted payments. If the last payment is already confirmed, opens the
   * completion page instead. If its outcome is unknown, only checks that.
   */
  load(reason: LoadReason): void {
    // the attempts of another customer stay in the storage until they sign in again
    if (!this.isInProgress && !this.attempts.every(isOfCurrentCustomer)) {
      this.poller.stop();
      this.attempts = [];
    }
    if (this.isLastPaymentConfirmed) return this.openCompletionPage();
    if (this.isOutcomeUnknown) return this.checkNow();
    if (this.isPaying) return;
    this.details.load(reason);
    if (this.attempts.length) return;
    this.attempts = this.pendingPayments.forOrder(this.details.orderId);
    if (this.lastAttempt) this.poller.poll(this.lastAttempt.word !== 'paid');
  }

  /**
   * Returns whether the caller may send the payment now, and registers it if so. If the amount due is older than a
   * minute, or an earlier payment may have arrived since, reloads it first. If it has changed, shows that and returns false.
   */
  async tryStart(payment: Payment): Promise<boolean> {
    if (this.isPaying || this.isOutcomeUnknown || !this.details.isReady) return false;
    if ((this.details.isStale || this.poller.isPolling) && !(await this.recheckAmount())) return false;
    this.startAttempt(payment);
    return true;
  }

  /**
   * Loads the amount due, and returns whether the payment may continue. If not, shows the new amount and a toast, or the
   * error.
   */
  private async recheckAmount(): Promise<boolean> {
    const isSamePage = createSamePageCheck();
    const { due } = this.details;
    this.isInProgress = true;
    const request = withLoadingIndicator(
      this.loadingCtrl,
      this.details.fetchInfo().pipe(this.toasts.rejectEmptyWithToast()),
    );
    // the error was already shown
    const info = await firstValueFrom(request).catch(() => undefined);
    // PayPal may have cancelled the payment meanwhile
    const isCancelled = !this.isInProgress;
    this.isInProgress = false;
    // if an earlier payment has arrived meanwhile, the screen is up to date, and this response may be older
    if (!info || isCancelled || !isSamePage() || this.isLastPaymentConfirmed || this.details.due !== due) return false;
    const isUnchanged = this.details.confirmAmount(info);
    if (!isUnchanged) void this.toasts.show(AMOUNT_CHANGED);
    return isUnchanged;
  }

  /** Registers a payment that begins now, and pauses the polling for earlier payments. */
  startAttempt(payment: Payment): void {
    // without polling, the last attempt was not sent (PayPal before the approval), so replace it
    if (!this.poller.isPolling) this.attempts.pop();
    this.poller.stop();
    this.isInProgress = true;
    this.cardFormMethod = undefined;
    const dueBefore = this.details.info.needToPayAmount;
    const { usd = dueBefore } = payment;
    this.attempts.push({
      ...payment,
      orderId: this.details.orderId,
      usd,
      // also if the sign-in has just expired
      customerId: this.session.lastCustomerId,
      dueBefore,
      beside: dueBefore - Math.max(usd, this.details.due!.usd),
      word: 'unknown',
      mayTakeUntil: 0,
    });
  }

  /** Called when PayPal's card form is open. The payment is in progress only after the form was submitted. */
  onCardFormShown(): void {
    this.isInProgress = false;
    this.cardFormMethod = this.details.payType;
  }

  /**
   * Called when a payment has ended before any money was taken. Removes the attempt, and polls for earlier payments again.
   */
  cancel(): void {
    if (!this.isInProgress && this.cardFormMethod === undefined) return;
    this.isInProgress = false;
    this.cardFormMethod = undefined;
    // while polling, the amount is still being checked, and the last attempt is an earlier one
    if (!this.poller.isPolling) this.keepAttempts();
  }

  /**
   * Opens a payment window by subscribing to `outcome`, and shows the outcome when the window has closed. Stores the payment
   * first, in case the app ends meanwhile. Unsubscribe to ignore the outcome.
   */
  followWindow(outcome: Observable<PaymentOutcome>): Subscription {
    this.saveOutcome('late');
    return outcome.pipe(errorAsOutcome).subscribe((outcome) => this.onOutcome(outcome));
  }

  /**
   * Captures a payment that the customer has approved at PayPal, and shows the outcome. If the order may have been paid in
   * another way meanwhile, checks that first.
   */
  capturePayment(request: Observable<PaymentOutcome>): void {
    const { usd, dueBefore } = this.lastAttempt!;
    const isPaidMeanwhile = this.details.fetchInfo().pipe(
      map((info) => !!info && info.needToPayAmount < Math.min(usd, dueBefore)),
      // on a slow network, capture the payment without this check
      timeout(AMOUNT_DUE_TIMEOUT_MS),
      orDefault(false),
    );
    const requestUnlessPaid = isPaidMeanwhile.pipe(
      switchMap((isPaid) => (isPaid ? of<PaymentOutcome>('unsaid') : request)),
    );
    this.sendPayment(this.attempts.length > 1 || this.details.isStale ? requestUnlessPaid : request);
  }

  /** Sends a payment request under a loading indicator, and shows its outcome. */
  sendPayment(request: Observable<PaymentOutcome>): void {
    this.saveOutcome('unknown');
    withLoadingIndicator(this.loadingCtrl, request.pipe(errorAsOutcome)).subscribe((outcome) =>
      this.onOutcome(outcome),
    );
  }

  /** Shows that the payment has failed, and reloads the order. */
  onRefused(): void {
    this.onOutcome('refused');
  }

  /** Checks whether the last payment has arrived, until that is certain. */
  checkNow(): void {
    this.poller.poll();
  }

  private get lastAttempt(): PaymentAttempt | undefined {
    return this.attempts.at(-1);
  }

  /** Keeps and stores only these attempts, and polls for their money. Default: all but the last, whose outcome is final. */
  private keepAttempts(attempts = this.attempts.slice(0, -1)): void {
    this.attempts = attempts;
    this.pendingPayments.save(this.details.orderId, attempts);
    if (this.lastAttempt) this.poller.poll(/* isBlocking */ false);
  }

  /** Stores the outcome of the last attempt, and how long its money may still take to arrive. */
  private saveOutcome(outcome: PaymentOutcome): void {
    const maxArrivalMs = MAX_ARRIVAL_MS[outcome] ?? SLOW_REQUEST_TIMEOUT_MS;
    Object.assign(this.lastAttempt!, { word: outcome, mayTakeUntil: Date.now() + maxArrivalMs });
    this.pendingPayments.save(this.details.orderId, this.attempts);
  }

  /**
   * Called when a payment attempt has ended. If paid, opens the completion page or asks for the rest. If uncertain, polls for
   * the money. If not paid, makes sure that the customer knows it, and reloads the order or opens the list of orders. If
   * another customer is signed in now, only reloads.
   */
  private onOutcome(outcome: PaymentOutcome): void {
    const isSameCustomer = isOfCurrentCustomer(this.lastAttempt!);
    if (isSameCustomer && outcome === 'paid') return this.onReportedPaid();
    this.isInProgress = false;
    const mayArrive = !FINAL_FAILURES.includes(outcome);
    // also if the customer has changed, so that this attempt is not polled for after the next sign-in
    if (!mayArrive) this.keepAttempts();
    if (!isSameCustomer) return this.load('session-changed');
    if (mayArrive) {
      this.saveOutcome(outcome);
      return this.poller.poll(!this.isPageHidden && outcome !== 'closed');
    }
    // after "failed", the error was already shown
    if (outcome !== 'failed') void this.toasts.show(NOT_PAID);
    if (outcome === 'unpaid' && !this.isPageHidden)
      openPage(this.navCtrl, 'order-list', { orderStatus: OrderStatus.Pending }, { replaceUrl: true });
    else this.details.load('invalidated');
  }

  /**
   * Called when an attempt is reported as paid. Opens the completion page. After a part payment or with credits, first loads
   * the new amount due, and if something is left to pay, shows that instead.
   */
  private onReportedPaid(): void {
    const attempt = this.lastAttempt!;
    const { couponCode, cash } = this.details.creditsIn(this.details.currency);
    if (attempt.isWhole && !couponCode && !cash) return this.openCompletionPage();
    // the credits may have been used elsewhere, so the amount due must show whether all is paid
    const infoAfterPayment = defer(() => this.details.fetchInfo()).pipe(
      repeat({ delay: 1000 }),
      first((info) => !!info && this.hasLastPaymentArrived(info)),
      timeout({ first: AMOUNT_DUE_TIMEOUT_MS }),
      // without a response, the report of the payment is enough
      orDefault(undefined),
    );
    withLoadingIndicator(this.loadingCtrl, infoAfterPayment).subscribe((info) => {
      this.isInProgress = false;
      if (!isOfCurrentCustomer(attempt)) this.load('session-changed');
      else if (info) this.onCheckResult(info);
      else this.openCompletionPage();
    });
  }

  /**
   * Whether the money of the last payment has arrived: then the amount due in `info` is lower. The server may book coupon and
   * cash balance earlier, later or not at all.
   */
  private hasLastPaymentArrived(info: PaymentCenterInfo): boolean {
    const { usd, beside: creditsUsd, dueBefore, mayTakeUntil, isWhole } = this.lastAttempt!;
    if (!info.needToPayAmount) return true;
    // Coupon and cash balance cover the rest, so wait until they are booked, too. The customer may have switched the cash
    // balance off since the payment.
    if (isWhole && creditsUsd > 0 && !amountDue(info, { ...this.details.credits, isUseCash: true }).usd) return false;
    // While the last attempt may still arrive, earlier ones may have reduced the amount instead. Those with the outcome
    // "closed" are ignored: few customers who close the window have paid.
    const earlier = this.attempts
      .slice(0, -1)
      .filter(({ word: outcome }) => outcome !== 'closed' && Date.now() < mayTakeUntil);
    const received = earlier.reduce((sum, { usd }) => sum - usd, dueBefore - info.needToPayAmount);
    // the received amount may differ a little, so check whether it is closer to this payment than to nothing
    const differenceTo = (money: UsdAmount) =>
      Math.min(Math.abs(received - money), Math.abs(received - money - creditsUsd));
    return differenceTo(usd) < differenceTo(0);
  }

  /**
   * Loads the order for `poller`, and updates the amount on the screen. Emits the order if the last payment has arrived or
   * its time is over, otherwise undefined.
   */
  private checkAmountDue(): Observable<PaymentCenterInfo | undefined> {
    const isExpired = Date.now() >= this.lastAttempt!.mayTakeUntil;
    return this.details.fetchInfo().pipe(
      rejectEmpty(),
      // if everything is paid, the completion page opens instead
      tap((info) => (this.details.order.value && !info.needToPayAmount) || this.updateShownAmount(info)),
      map((info) => (isExpired || this.hasLastPaymentArrived(info) ? info : undefined)),
    );
  }

  /** Updates the page only if the amount has changed, since the customer may be typing. */
  private updateShownAmount(info: PaymentCenterInfo): void {
    const { order, info: shown } = this.details;
    if (!order.value || info.needToPayAmount !== shown.needToPayAmount) this.details.setInfo(info);
  }

  /**
   * Called when the last payment has arrived, or its time is over. Opens the completion page, or shows what is left to pay.
   * If a payment with unknown outcome is missing, tells the customer, and polls a little longer. Forgets other missing
   * payments.
   */
  private onCheckResult(info: PaymentCenterInfo): void {
    const attempt = this.lastAttempt!;
    const { word: outcome } = attempt;
    if (!this.hasLastPaymentArrived(info)) {
      if (!hasUnknownOutcome(attempt)) return this.keepAttempts();
      void this.toasts.show(NOT_ARRIVED_TEXT);
      // the customer may pay again, but the server might still book the payment
      this.saveOutcome('closed');
      this.poller.poll(/* isBlocking */ false);
      this.details.setInfo(info);
    } else if (info.needToPayAmount || outcome === 'paid') {
      // the earlier attempts count as arrived, too
      this.keepAttempts([]);
      if (outcome !== 'paid') void this.toasts.show(PART_PAID);
      this.updateShownAmount(info);
    } else {
      attempt.isWhole = true;
      this.openCompletionPage();
      this.pendingPayments.save(this.details.orderId, []);
    }
  }

  /**
   * Opens the completion page, and reports the payment for analytics. If another page of the app is open, does so when
   * the customer returns.
   */
  private openCompletionPage(): void {
    this.isInProgress = false;
    this.lastAttempt!.word = 'paid';
    if (this.isPageHidden) return;
    // stored, since the server may report the order as unpaid until it books the money
    this.saveOutcome('paid');
    const { orderId, pageForm, info, due, credits } = this.details;
    const { method: payMethod, source, isWhole, dueBefore: value } = this.lastAttempt!;
    const { customerId, appVersion } = this.session;
    const analytics = new AnalyticsAdapter();
    if (source) PurchaseEventSender.sendAnalyticsPurchase(orderId, customerId, appVersion, source, analytics);
    if (payMethod === PaymentType.CASHCOUPON) {
      analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Cash', value });
    }
    const amounts = {
      couponCode: credits.coupon?.couponCode,
      amountUSD: info.orderAmount.orderTotalAmount,
      taxUSD: due?.taxUsd,
      feeTotalUSD: info.orderAmount.freightAmount,
    };
    const isPart = isWhole ? undefined : 1;
    const query = { orderId, pageForm, payMethod, isPart, ...amounts, known: this.pageArguments.store(true) };
    openPage(this.navCtrl, 'payment/payment-complete', query, { replaceUrl: true });
  }
}
