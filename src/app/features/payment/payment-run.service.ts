import { DestroyRef, inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import {
  catchError,
  delay,
  firstValueFrom,
  map,
  Observable,
  of,
  race,
  Subscription,
  switchMap,
  tap,
  timeout,
} from 'rxjs';
import { HandOver } from '../../core/hand-over';
import { filled, HttpError, orElse } from '../../core/http/http-error';
import { HttpService } from '../../core/http/http-service';
import { Usd } from '../../core/money/units';
import { OrderStatus } from '../../core/records/order-status';
import { PaymentCenterInfo, PaymentType } from '../../core/records/payment';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { PurchaseEventSender } from '../../core/tracking/purchase-event-sender';
import { fromHere } from '../../core/util/from-here';
import { openPage } from '../../core/util/open-page';
import { Inquiry, mayStillTake } from '../../shared/inquiry';
import { AMOUNT_CHANGED } from '../../shared/price/amount-changed';
import { Why } from '../../shared/standing';
import { whileLoading } from '../../shared/while-loading';
import { PART_PAID } from './payment-complete/completion-texts';
import { PaymentDesk } from './payment-desk.service';
import { NOT_PAID } from './pieces/not-paid';
import { Attempt, isOwn, Payment, PaymentNotes } from './pieces/payment-notes.service';

/**
 * What is known of a payment: "paid", by the word of the shop or of the card's company; "refused" by the shop; "unpaid" by
 * the card's company; "failed", of which the customer has heard already; "late" when the shop does not have the money yet;
 * "closed" by the customer, probably before paying; "unsaid" by the shop, which is done with it: what is due by now says it;
 * "unknown" as long as nobody can tell.
 */
export type Word = 'paid' | 'refused' | 'unpaid' | 'failed' | 'late' | 'closed' | 'unsaid' | 'unknown';

/** Milliseconds for which the customer waits after closing a window: most had not paid there. */
const AFTER_CLOSING = 1500;
/** Milliseconds for which she waits when the shop has yet to say what is due: over a slow line that takes its time. */
const FOR_THE_AMOUNT = 8000;
/** For other words as long as for any inquiry. */
const TO_WAIT: Partial<Record<Word, number>> = { closed: AFTER_CLOSING, unsaid: FOR_THE_AMOUNT };
/** Milliseconds in which the shop may name what is left of an order that is called paid. */
const FOR_THE_REST = 3000;
/** Milliseconds for which a window of a card company may stay open. */
const IN_WINDOW = 30 * 60_000;
/** Milliseconds for which the page goes on looking for money that the shop does not have yet. */
const LATE = 10 * 60_000;
/** Milliseconds in which the shop counts what a card company has called paid. */
const DAY = 24 * 60 * 60_000;
/** Milliseconds in which the shop counts the money after a word. */
const TO_COUNT: Partial<Record<Word, number>> = { late: LATE, unsaid: 3000 };

const NOTHING_YET = 'No payment has arrived so far. If you have paid, please wait a little before you pay again.';

/** After these no money arrives any more. */
const NOT_TAKEN: Word[] = ['refused', 'unpaid', 'failed'];

interface End {
  word: Word;
  /** Milliseconds for which the shop may still be taking the money. */
  patience: number;
}

/** A lost answer is no word: the customer hears how it really ended. */
const ended = (word: Observable<Word>): Observable<End> =>
  word.pipe(
    map((said) => ({ word: said, patience: TO_COUNT[said] ?? HttpService.TIMEOUT_SECONDS })),
    catchError((failure: HttpError) => {
      const isUnclear = failure.outcome === 'unclear';
      failure.shown = isUnclear;
      return of<End>({ word: isUnclear ? 'unknown' : 'failed', patience: mayStillTake(failure) });
    }),
  );

/**
 * One payment at a time, from the tap to the shop's word. Nothing else is sent and nothing reloads the page meanwhile. After
 * anything unclear the shop is asked what there is still to pay; the payment itself is never sent again. The phone keeps a
 * note of it, so that nobody pays twice who leaves the page, or whose app was ended behind the window of a card company.
 */
@Injectable()
export class PaymentRun {
  readonly nothingYet = NOTHING_YET;

  /** From the tap to the word. */
  private isUnderWay = false;
  /** Another page lies over this one, so nothing may lead away from it. */
  private isAway = false;
  private isPaid = false;
  private attempt?: Attempt;
  /** One before it, whose money may still arrive. */
  private earlier?: Attempt;
  /** The way to pay in which PayPal asks for a card. */
  private formOf?: PaymentType;
  /** "Paid" was the word, and perhaps a part is left. */
  private isCalledPaid = false;
  /** The shop is about to say what is due, mostly nothing: nobody hears of a doubt before. */
  private isUnsaid = false;
  private readonly inquiry = new Inquiry(
    () => this.look(),
    (info) => this.answered(info),
  );

  private readonly desk = inject(PaymentDesk);
  private readonly notes = inject(PaymentNotes);
  private readonly handOver = inject(HandOver);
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

  get isPaying(): boolean {
    return this.isUnderWay || this.isPaid || this.inquiry.isBusy;
  }

  /**
   * PayPal asks for a card within the page, and says nothing of one that it declines. The amount stands meanwhile. Whoever
   * chooses another way to pay, or leaves, ends the attempt.
   */
  get isFormOpen(): boolean {
    return this.formOf !== undefined && this.formOf === this.desk.payType;
  }

  /** Nobody knows what became of the last payment: first of all the shop must say so. */
  get isUnclear(): boolean {
    const isQuiet = this.isUnsaid && this.inquiry.isBusy;
    return this.inquiry.isOpen && !!this.attempt?.isInDoubt && !isQuiet;
  }

  /** The customer may pay anew, and the last payment might arrive all the same. */
  get isFollowed(): boolean {
    return this.inquiry.isOpen && !this.isUnclear && !this.isPaying;
  }

  /** An earlier part was paid and thanked for, and the shop does not count it yet. */
  get isPartOnItsWay(): boolean {
    return !!this.earlier?.isThanked;
  }

  /** The page is in sight, also when the customer comes back to it. */
  enter(): void {
    this.isAway = false;
    this.load('in sight');
  }

  leave(): void {
    this.isAway = true;
  }

  /** The page may load what the shop says of the order. */
  load(why: Why): void {
    // what one customer has paid is no business of the next one, and she finds it when she comes back
    if (!this.isUnderWay && this.attempt && !isOwn(this.attempt)) {
      this.inquiry.close();
      this.attempt = this.earlier = undefined;
      this.isPaid = false;
    }
    if (this.isPaid) return this.complete();
    if (this.isUnclear) return this.ask();
    if (this.isPaying) return;
    this.desk.load(why);
    const left = this.notes.of(this.desk.orderId);
    if (this.attempt || !left) return;
    this.attempt = left;
    this.isUnsaid = false;
    this.inquiry.ask(left.isThanked ? AFTER_CLOSING : undefined);
  }

  /** Whether a payment may begin. */
  async begin(payment: Payment): Promise<boolean> {
    if (this.isPaying || this.isUnclear || !this.desk.isReady) return false;
    if (this.desk.isOld && !(await this.isDue())) return false;
    this.earlier = this.inquiry.isOpen ? this.attempt : undefined;
    this.inquiry.close();
    this.takeUp(payment);
    return true;
  }

  /** Whether the amount on the screen is still to be paid. */
  private async isDue(): Promise<boolean> {
    const isHere = fromHere();
    this.isUnderWay = true;
    const now = whileLoading(this.loadingCtrl, this.desk.look().pipe(this.toasts.unlessEmpty()));
    // who gets no answer hears of the bad line
    const info = await firstValueFrom(now).catch(() => undefined);
    this.isUnderWay = false;
    if (!info || !isHere()) return false;
    const isAsSeen = this.desk.confirm(info);
    if (!isAsSeen) void this.toasts.show(AMOUNT_CHANGED);
    return isAsSeen;
  }

  /** The customer has approved what began a while ago. */
  takeUp(payment: Payment): void {
    this.isUnderWay = true;
    this.isCalledPaid = false;
    this.formOf = undefined;
    const { customerId } = this.session;
    const dueBefore = this.desk.info.needToPayAmount;
    this.attempt = { ...payment, customerId, dueBefore, mayTakeUntil: 0, isInDoubt: false };
  }

  /** PayPal shows its form. */
  standBy(): void {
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
  hear(word: Observable<Word>): Subscription {
    this.note(IN_WINDOW);
    return ended(word).subscribe((end) => this.end(end));
  }

  /**
   * Lets the shop take what the customer has approved in a window, as `await` does. She may have been there for a while: what
   * has been paid meanwhile, perhaps by an earlier try, is not taken once more.
   */
  take(usd: Usd, word: Observable<Word>): void {
    const { dueBefore } = this.attempt!;
    const isPaid = this.desk.look().pipe(
      map((info) => !!info && info.needToPayAmount < Math.min(usd, dueBefore)),
      // on a bad line the payment doesn't wait for it
      timeout(FOR_THE_REST),
      orElse(false),
    );
    const taken = isPaid.pipe(switchMap((isPaid) => (isPaid ? of<Word>('unknown') : word)));
    this.await(this.earlier || this.desk.isOld ? taken : word);
  }

  /** Waits for the shop's word on a payment that it makes, under a cover over the whole screen. */
  await(word: Observable<Word>): void {
    this.note(HttpService.TIMEOUT_SECONDS, true);
    whileLoading(this.loadingCtrl, ended(word)).subscribe((end) => this.end(end));
  }

  /** The shop has refused the payment before any money could go. */
  refused(): void {
    this.end({ word: 'refused', patience: 0 });
  }

  /** Asks the shop at once how things stand. */
  ask(): void {
    this.isUnsaid = false;
    this.inquiry.ask();
  }

  /** Nothing more is to be heard of the last payment. One before it may still be on its way. */
  private followEarlier(): void {
    this.attempt = this.earlier;
    this.earlier = undefined;
    this.notes.write(this.desk.orderId, this.attempt);
    if (this.attempt) this.inquiry.ask(0);
  }

  /** From now on the money may go, and for so many milliseconds it may arrive. */
  private note(patience: number, isInDoubt = false): void {
    Object.assign(this.attempt!, { mayTakeUntil: Date.now() + patience, isInDoubt });
    this.notes.write(this.desk.orderId, this.attempt);
  }

  private end({ word, patience }: End): void {
    if (!isOwn(this.attempt!)) {
      this.isUnderWay = false;
      // her sign-in may have expired: when she is back, there is nothing to wait for
      if (NOT_TAKEN.includes(word)) this.followEarlier();
      return this.load('somebody else');
    }
    if (word === 'paid') return this.calledPaid();
    if (word === 'unknown' || word === 'unsaid' || word === 'late' || word === 'closed') {
      this.isUnderWay = false;
      this.isUnsaid = word === 'unsaid';
      this.note(patience, word === 'unknown' || this.isUnsaid);
      return this.inquiry.ask(this.isAway ? 0 : TO_WAIT[word]);
    }
    this.cancel();
    if (word !== 'failed') void this.toasts.show(NOT_PAID);
    if (word === 'unpaid' && !this.isAway)
      openPage(this.navCtrl, 'order-list', { orderStatus: OrderStatus.Pending }, { replaceUrl: true });
    else this.desk.load('changed');
  }

  /** Coupon and cash may have been over by then, and have left a part to pay. */
  private calledPaid(): void {
    this.isUnderWay = false;
    const { couponCode, cash } = this.desk.extrasIn(this.desk.currency);
    if (this.attempt!.isWhole && !couponCode && !cash) return this.complete();
    this.isCalledPaid = true;
    this.note(FOR_THE_REST);
    this.inquiry.ask();
  }

  /** Less to pay is a certain answer. That nothing has changed is one when no payment can be on its way any more. */
  private look(): Observable<PaymentCenterInfo | undefined> {
    const { mayTakeUntil, dueBefore } = this.attempt!;
    const left = mayTakeUntil - Date.now();
    const answer = this.desk.look().pipe(
      filled(),
      // a page that could not load so far
      tap((info) => this.desk.center.value || this.desk.take(info)),
      map((info) => (left <= 0 || info.needToPayAmount < dueBefore ? info : undefined)),
    );
    if (!this.isCalledPaid) return answer;
    // whoever has paid is thanked, also when the shop doesn't say whether a part is left
    const asBefore = of(this.desk.info);
    return left > 0 ? race(asBefore.pipe(delay(left)), answer) : asBefore;
  }

  private answered(info: PaymentCenterInfo): void {
    const { dueBefore, isInDoubt, isThanked } = this.attempt!;
    const isLess = info.needToPayAmount < dueBefore;
    if (this.isCalledPaid && !isLess) return this.complete();
    this.isCalledPaid = false;
    if (isThanked) this.desk.take(info);
    if (!isThanked && !info.needToPayAmount) {
      this.attempt!.isWhole = true;
      this.complete();
      return this.notes.write(this.desk.orderId, undefined);
    }
    if (this.isUnsaid && !isLess) {
      // she may pay anew, and the shop might count it later all the same
      this.isUnsaid = false;
      this.note(HttpService.TIMEOUT_SECONDS);
      this.inquiry.ask(0);
      return this.desk.take(info);
    }
    // the money may be that of the one before
    if (isLess) this.earlier = undefined;
    this.followEarlier();
    // who may pay anew has been told, and may be typing by now
    if (isThanked || (!isLess && !isInDoubt)) return;
    void this.toasts.show(isLess ? PART_PAID : NOTHING_YET);
    this.desk.take(info);
  }

  /** The order is paid, and nobody comes back to this page. */
  private complete(): void {
    this.isPaid = true;
    if (this.isAway) return;
    // the shop may count the money later, and call the order unpaid until then
    this.attempt!.isThanked = true;
    this.note(DAY);
    const { orderId, pageForm, info, due, extras } = this.desk;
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
    const query = { orderId, pageForm, payMethod, isPart, ...amounts, known: this.handOver.give(true) };
    openPage(this.navCtrl, 'payment/payment-complete', query, { replaceUrl: true });
  }
}
