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
import { HttpError, orDefault, rejectEmpty } from '../../core/http/http-error';
import { REQUEST_TIMEOUT_MS } from '../../core/http/http-service';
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
import { maxServerTimeMs, OutcomePoller } from '../../shared/outcome-poller';
import { AMOUNT_CHANGED } from '../../shared/price/amount-changed';
import { LoadReason } from '../../shared/stale-data-policy';
import { withLoadingIndicator } from '../../shared/with-loading-indicator';
import { amountDue } from './amounts/amount-due';
import { PART_PAID } from './payment-complete/completion-texts';
import { PaymentDetails } from './payment-details.service';
import { NOT_PAID } from './shared/not-paid';
import {
  isOfCurrentCustomer,
  isOutcomeUnknown,
  Payment,
  PaymentAttempt,
  PaymentOutcome,
  PendingPayments,
} from './shared/pending-payments.service';

/** Milliseconds for which the screen is covered when probably no news will come: most who close a window have not paid. */
const SHORT_COVER_MS = 1500;
/** Milliseconds for which the screen is covered after some words. After "unsaid" only the amount due tells the outcome. */
const COVER_MS: Partial<Record<PaymentOutcome, number>> = { closed: SHORT_COVER_MS, unsaid: 8000 };
/** Milliseconds in which the shop may name what is left of an order that is called paid. */
const AMOUNT_DUE_TIMEOUT_MS = 3000;
/** Milliseconds for which a window of a card company may stay open. */
const PAYMENT_WINDOW_MS = 30 * 60_000;
/** Milliseconds in which the shop counts the money, if other than the longest time for a response. */
const MAX_ARRIVAL_MS: Partial<Record<PaymentOutcome, number>> = {
  paid: 24 * 60 * 60_000,
  late: 10 * 60_000,
  unsaid: 3000,
};

const NOTHING_YET = 'No payment has arrived so far. If you have paid, please wait a little before you pay again.';

/** After these no money arrives any more. */
const NOT_TAKEN: PaymentOutcome[] = ['refused', 'unpaid', 'failed'];

/** How a payment ended, and for how many milliseconds its money may still arrive, if other than usual after such a word. */
type End = [word: PaymentOutcome, patience?: number];

/** A lost answer is no word: the customer hears how it really ended. */
const ended = (word: Observable<PaymentOutcome>): Observable<End> =>
  word.pipe(
    map((said): End => [said]),
    catchError((failure: HttpError) => {
      const isUnclear = failure.outcome === 'unknown';
      failure.isHandled = isUnclear;
      return of<End>([isUnclear ? 'unknown' : 'failed', maxServerTimeMs(failure)]);
    }),
  );

/**
 * One payment at a time, from the tap to the shop's word. Nothing else is sent and nothing reloads the page meanwhile. After
 * anything unclear the shop is asked what there is still to pay; the payment itself is never sent again. The phone keeps a
 * note of it, so that nobody pays twice who leaves the page, or whose app was ended behind the window of a card company.
 */
@Injectable()
export class PaymentFlow {
  readonly notArrivedText = NOTHING_YET;

  /** From the tap to the word. */
  private isUnderWay = false;
  /** Another page lies over this one, so nothing may lead away from it. */
  private isAway = false;
  /** The way to pay in which PayPal asks for a card. */
  private formOf?: PaymentType;
  /** The payments whose money may still arrive, the newest last. */
  private attempts: PaymentAttempt[] = [];
  private readonly inquiry = new OutcomePoller(
    () => this.look(),
    (info) => this.answered(info),
  );

  private readonly desk = inject(PaymentDetails);
  private readonly notes = inject(PendingPayments);
  private readonly handOver = inject(PageArguments);
  private readonly navCtrl = inject(NavController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  constructor() {
    const pressed = inject(Platform).backButton.subscribeWithPriority(3, (goOn) => {
      // what is approved in a window above this page could no longer be taken
      if (this.isUnderWay && !this.isAway) void this.toasts.show('Please finish your payment first.');
      else goOn();
    });
    inject(DestroyRef).onDestroy(() => pressed.unsubscribe());
  }

  /** The customer is thanked, or will be as soon as this page is in sight. */
  private get isPaid(): boolean {
    return this.attempt?.word === 'paid' && !this.inquiry.isPolling;
  }

  get isPaying(): boolean {
    return this.isUnderWay || this.isPaid || this.inquiry.isBlocking;
  }

  /**
   * PayPal asks for a card within the page, and says nothing of one that it declines. The amount stands meanwhile. Whoever
   * chooses another way to pay, or leaves, ends the attempt.
   */
  get isCardFormOpen(): boolean {
    return this.formOf !== undefined && this.formOf === this.desk.payType;
  }

  /** Nobody knows what became of the last payment: first of all the shop must say so. */
  get isOutcomeUnknown(): boolean {
    const { attempt, inquiry } = this;
    // after an answer the shop is about to say what is due, mostly nothing: nobody hears of a doubt before
    const isQuiet = inquiry.isBlocking && attempt?.word === 'unsaid';
    return inquiry.isPolling && !!attempt && isOutcomeUnknown(attempt) && !isQuiet;
  }

  /** The customer may pay anew, and the last payment might arrive all the same. */
  get isLastPaymentPending(): boolean {
    return this.inquiry.isPolling && !this.isOutcomeUnknown && !this.isPaying;
  }

  /** An earlier part was paid and thanked for, and the shop does not count it yet. */
  get isPartPaymentPending(): boolean {
    return this.attempts.some(({ word }) => word === 'paid');
  }

  /** The page is in sight, also when the customer comes back to it. */
  onPageEnter(): void {
    this.isAway = false;
    this.load('refresh');
  }

  onPageLeave(): void {
    this.isAway = true;
  }

  /** The page may load what the shop says of the order. */
  load(why: LoadReason): void {
    // what one customer has paid is no business of the next one, and she finds it when she comes back
    if (!this.isUnderWay && !this.attempts.every(isOfCurrentCustomer)) {
      this.inquiry.stop();
      this.attempts = [];
    }
    if (this.isPaid) return this.complete();
    if (this.isOutcomeUnknown) return this.checkNow();
    if (this.isPaying) return;
    this.desk.load(why);
    if (this.attempts.length) return;
    this.attempts = this.notes.forOrder(this.desk.orderId);
    if (this.attempt) this.inquiry.poll(this.attempt.word === 'paid' ? SHORT_COVER_MS : undefined);
  }

  /** Whether a payment may begin. */
  async tryStart(payment: Payment): Promise<boolean> {
    if (this.isPaying || this.isOutcomeUnknown || !this.desk.isReady) return false;
    if (this.desk.isStale && !(await this.isDue())) return false;
    this.startAttempt(payment);
    return true;
  }

  /** Whether the amount on the screen is still to be paid. */
  private async isDue(): Promise<boolean> {
    const isHere = createSamePageCheck();
    const { due } = this.desk;
    this.isUnderWay = true;
    const now = withLoadingIndicator(this.loadingCtrl, this.desk.fetchInfo().pipe(this.toasts.rejectEmptyWithToast()));
    // who gets no answer hears of the bad line
    const info = await firstValueFrom(now).catch(() => undefined);
    this.isUnderWay = false;
    // an earlier payment may have arrived meanwhile: then the customer has been told, and this response may be older
    if (!info || !isHere() || this.isPaid || this.desk.due !== due) return false;
    const isAsSeen = this.desk.confirmAmount(info);
    if (!isAsSeen) void this.toasts.show(AMOUNT_CHANGED);
    return isAsSeen;
  }

  /** A payment begins, or the customer has approved what began a while ago. */
  startAttempt(payment: Payment): void {
    // only what is asked for may still arrive
    if (!this.inquiry.isPolling) this.attempts.pop();
    this.inquiry.stop();
    this.isUnderWay = true;
    this.formOf = undefined;
    const dueBefore = this.desk.info.needToPayAmount;
    const { usd = dueBefore } = payment;
    this.attempts.push({
      ...payment,
      orderId: this.desk.orderId,
      usd,
      customerId: this.session.customerId,
      dueBefore,
      beside: dueBefore - Math.max(usd, this.desk.due!.usd),
      word: 'unknown',
      mayTakeUntil: 0,
    });
  }

  /** PayPal shows its form. */
  onCardFormShown(): void {
    this.isUnderWay = false;
    this.formOf = this.desk.payType;
  }

  /** The customer thought better of it before any money went. */
  cancel(): void {
    if (!this.isUnderWay && this.formOf === undefined) return;
    this.isUnderWay = false;
    this.formOf = undefined;
    this.followEarlier();
  }

  /** Waits for the word on a payment that the customer makes in a window. */
  followWindow(word: Observable<PaymentOutcome>): Subscription {
    this.note('late', PAYMENT_WINDOW_MS);
    return ended(word).subscribe((end) => this.end(end));
  }

  /**
   * Lets the shop take what the customer has approved in a window, then does what `await` does. That window may have been open
   * for a while: if the amount has been paid meanwhile, perhaps by an earlier attempt, it is not taken again.
   */
  capture(word: Observable<PaymentOutcome>): void {
    const { usd, dueBefore } = this.attempt!;
    const isPaid = this.desk.fetchInfo().pipe(
      map((info) => !!info && info.needToPayAmount < Math.min(usd, dueBefore)),
      // on a bad line the payment doesn't wait for it
      timeout(AMOUNT_DUE_TIMEOUT_MS),
      orDefault(false),
    );
    const taken = isPaid.pipe(switchMap((isPaid) => (isPaid ? of<PaymentOutcome>('unsaid') : word)));
    this.awaitOutcome(this.attempts.length > 1 || this.desk.isStale ? taken : word);
  }

  /** Waits for the shop's word on a payment that it makes, under a cover over the whole screen. */
  awaitOutcome(word: Observable<PaymentOutcome>): void {
    this.note('unknown');
    withLoadingIndicator(this.loadingCtrl, ended(word)).subscribe((end) => this.end(end));
  }

  /** The shop has refused the payment before any money could go. */
  onRefused(): void {
    this.end(['refused']);
  }

  /** Asks the shop at once how things stand. */
  checkNow(): void {
    this.inquiry.poll();
  }

  private get attempt(): PaymentAttempt | undefined {
    return this.attempts.at(-1);
  }

  /** Nothing more is to be heard of the last payment. Those before it may still be on their way. */
  private followEarlier(earlier = this.attempts.slice(0, -1)): void {
    this.attempts = earlier;
    this.notes.save(this.desk.orderId, earlier);
    if (this.attempt) this.inquiry.poll(0);
  }

  /** From now on the money may go, and for so many milliseconds it may arrive. */
  private note(word: PaymentOutcome, patience = MAX_ARRIVAL_MS[word] ?? REQUEST_TIMEOUT_MS): void {
    Object.assign(this.attempt!, { word, mayTakeUntil: Date.now() + patience });
    this.notes.save(this.desk.orderId, this.attempts);
  }

  private end([word, patience]: End): void {
    const isSameCustomer = isOfCurrentCustomer(this.attempt!);
    if (isSameCustomer && word === 'paid') return this.calledPaid();
    this.isUnderWay = false;
    const mayArrive = !NOT_TAKEN.includes(word);
    // also if the sign-in has expired meanwhile: there is nothing to wait for when the customer is back
    if (!mayArrive) this.followEarlier();
    if (!isSameCustomer) return this.load('session-changed');
    if (mayArrive) {
      this.note(word, patience);
      return this.inquiry.poll(this.isAway ? 0 : COVER_MS[word]);
    }
    if (word !== 'failed') void this.toasts.show(NOT_PAID);
    if (word === 'unpaid' && !this.isAway)
      openPage(this.navCtrl, 'order-list', { orderStatus: OrderStatus.Pending }, { replaceUrl: true });
    else this.desk.load('invalidated');
  }

  /** Coupon and cash may have been over by then, and have left a part to pay. */
  private calledPaid(): void {
    const attempt = this.attempt!;
    const { couponCode, cash } = this.desk.creditsIn(this.desk.currency);
    if (attempt.isWhole && !couponCode && !cash) return this.complete();
    const counted = defer(() => this.desk.fetchInfo()).pipe(
      repeat({ delay: 1000 }),
      first((info) => !!info && this.hasCounted(info)),
      timeout({ first: AMOUNT_DUE_TIMEOUT_MS }),
      // whoever has paid is thanked, also when the shop doesn't say whether a part is left
      orDefault(undefined),
    );
    withLoadingIndicator(this.loadingCtrl, counted).subscribe((info) => {
      this.isUnderWay = false;
      if (!isOfCurrentCustomer(attempt)) this.load('session-changed');
      else if (info) this.answered(info);
      else this.complete();
    });
  }

  /** The money of the last payment is there. Coupon and cash beside it may be so sooner, later, or not at all. */
  private hasCounted(info: PaymentCenterInfo): boolean {
    const { usd, beside, dueBefore, mayTakeUntil } = this.attempt!;
    if (!info.needToPayAmount) return true;
    // coupon and cash are about to pay the rest
    if (beside > 0 && !amountDue(info, this.desk.credits).usd) return false;
    // what has come may be from those before, as long as this one may still be on its way; in a closed window few had paid
    const earlier = this.attempts.slice(0, -1).filter(({ word }) => word !== 'closed' && Date.now() < mayTakeUntil);
    const come = earlier.reduce((sum, { usd }) => sum - usd, dueBefore - info.needToPayAmount);
    // which of both it is, the amount says, though it may have changed a little
    const distance = (money: UsdAmount) => Math.min(Math.abs(come - money), Math.abs(come - money - beside));
    return distance(usd) < distance(0);
  }

  /** Money that is there is a certain answer. That nothing has changed is one when none can be on its way any more. */
  private look(): Observable<PaymentCenterInfo | undefined> {
    const isOver = Date.now() >= this.attempt!.mayTakeUntil;
    return this.desk.fetchInfo().pipe(
      rejectEmpty(),
      // if all is paid, the customer is led away from the page
      tap((info) => (this.desk.center.value && !info.needToPayAmount) || this.show(info)),
      map((info) => (isOver || this.hasCounted(info) ? info : undefined)),
    );
  }

  /** Leaves the page as it is unless the amount has changed: the customer may be typing there. */
  private show(info: PaymentCenterInfo): void {
    const { center, info: shown } = this.desk;
    if (!center.value || info.needToPayAmount !== shown.needToPayAmount) this.desk.setInfo(info);
  }

  private answered(info: PaymentCenterInfo): void {
    const attempt = this.attempt!;
    const { word } = attempt;
    if (!this.hasCounted(info)) {
      if (!isOutcomeUnknown(attempt)) return this.followEarlier();
      if (word === 'unknown') void this.toasts.show(NOTHING_YET);
      // the customer may pay anew, and the shop might count it later all the same
      this.note('late', REQUEST_TIMEOUT_MS);
      this.inquiry.poll(0);
      this.desk.setInfo(info);
    } else if (info.needToPayAmount || word === 'paid') {
      // with it the money of those before has come
      this.followEarlier([]);
      if (word !== 'paid') void this.toasts.show(PART_PAID);
      this.show(info);
    } else {
      attempt.isWhole = true;
      this.complete();
      this.notes.save(this.desk.orderId, []);
    }
  }

  /** The order is paid, and nobody comes back to this page. */
  private complete(): void {
    this.isUnderWay = false;
    this.attempt!.word = 'paid';
    if (this.isAway) return;
    // the shop may count the money later, and call the order unpaid until then
    this.note('paid');
    const { orderId, pageForm, info, due, credits: extras } = this.desk;
    const { method: payMethod, source, isWhole, dueBefore: value } = this.attempt!;
    const { customerId, appVersion } = this.session;
    const analytics = new AnalyticsAdapter();
    if (source) PurchaseEventSender.sendAnalyticsPurchase(orderId, customerId, appVersion, source, analytics);
    if (payMethod === PaymentType.CASHCOUPON) {
      analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Cash', value });
    }
    const amounts = {
      couponCode: extras.coupon?.couponCode,
      amountUSD: info.orderAmount.orderTotalAmount,
      taxUSD: due?.taxUsd,
      feeTotalUSD: info.orderAmount.freightAmount,
    };
    const isPart = isWhole ? undefined : 1;
    const query = { orderId, pageForm, payMethod, isPart, ...amounts, known: this.handOver.store(true) };
    openPage(this.navCtrl, 'payment/payment-complete', query, { replaceUrl: true });
  }
}
