import { DestroyRef, inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { catchError, map, Observable, of } from 'rxjs';
import { HandOver } from '../../core/hand-over';
import { filled, HttpError } from '../../core/http/http-error';
import { HttpService } from '../../core/http/http-service';
import { Usd } from '../../core/money/units';
import { OrderStatus } from '../../core/records/order-status';
import { PaymentCenterInfo, PaymentType } from '../../core/records/payment';
import { ApiResult } from '../../core/response-state';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { PurchaseEventSender } from '../../core/tracking/purchase-event-sender';
import { openPage } from '../../core/util/open-page';
import { Inquiry, mayStillTake } from '../../shared/inquiry';
import { Why } from '../../shared/standing';
import { whileLoading } from '../../shared/while-loading';
import { PaymentDesk } from './payment-desk.service';

/**
 * What is known of a payment: "refused" by the shop; "unpaid" by the card's company; "failed", of which the customer has
 * heard already; "closed" by the customer, probably before paying; "unknown" as long as nobody can tell.
 */
export type Word = 'paid' | 'refused' | 'unpaid' | 'failed' | 'closed' | 'unknown';

/** Only a state is the shop's word. Whatever else answers, what is still due tells how the payment ended. */
export function wordOf(answer: unknown, success: number): Word {
  const state = (answer as ApiResult | null)?.state;
  if (state === undefined) return 'unknown';
  return state === success ? 'paid' : 'refused';
}

export interface Payment {
  method: PaymentType;
  /** By this name analytics know the method; without one it reports no purchase. */
  source?: string;
  /** Nothing is left to pay afterwards. */
  isWhole: boolean;
}

/** A payment that has begun. */
interface Attempt extends Payment {
  dueBefore: Usd;
  /** Moment until which the shop may still be taking the money. */
  mayTakeUntil: number;
}

/** The last one of each order whose end nobody knew. Whoever comes back to the order must not pay anew. */
const inDoubt = new Map<string, Attempt>();

/** Milliseconds for which the customer waits after closing a window: most had not paid there. */
const AFTER_CLOSING = 1500;

const NOT_PAID = 'Your payment has not gone through. Please try again or choose another way to pay.';
const NOTHING_YET = 'No payment has arrived so far. If you have paid, please wait a little before you pay again.';
const PART_PAID = 'Thank you, this part has been paid. Please pay the rest as well.';

interface End {
  word: Word;
  /** Milliseconds for which the shop may still be taking the money. */
  patience: number;
}

/** A lost answer is no word: the customer hears how it really ended. */
const ended = (word: Observable<Word>): Observable<End> =>
  word.pipe(
    map((said) => ({ word: said, patience: HttpService.TIMEOUT_SECONDS })),
    catchError((failure: HttpError) => {
      const isUnclear = failure.outcome === 'unclear';
      failure.shown = isUnclear;
      return of<End>({ word: isUnclear ? 'unknown' : 'failed', patience: mayStillTake(failure) });
    }),
  );

/**
 * One payment at a time, from the tap to the shop's word. Nothing else is sent and nothing reloads the page meanwhile. After
 * anything unclear the shop is asked what there is still to pay; the payment itself is never sent again.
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
  private readonly inquiry = new Inquiry(
    () => this.look(),
    (info) => this.answered(info),
  );
  /** The money may have gone. Else the customer probably has not paid, and may do so while the shop is asked. */
  private isInDoubt = false;

  private readonly desk = inject(PaymentDesk);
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

  /** Nobody knows what became of the last payment: first of all the shop must say so. */
  get isUnclear(): boolean {
    return this.inquiry.isOpen && this.isInDoubt;
  }

  /** The customer has left the payment, and might have paid all the same. */
  get isFollowed(): boolean {
    return this.inquiry.isOpen && !this.isInDoubt && !this.isPaying;
  }

  /** The page is in sight, also when the customer comes back to it. */
  enter(): void {
    this.isAway = false;
    if (this.isPaid) return this.complete();
    this.load('in sight');
    const left = inDoubt.get(this.desk.orderId);
    if (this.attempt || !left || Date.now() >= left.mayTakeUntil) return;
    this.attempt = left;
    this.isInDoubt = true;
    this.ask();
  }

  leave(): void {
    this.isAway = true;
  }

  /** The page may load what the shop says of the order. */
  load(why: Why): void {
    if (this.isUnclear) this.ask();
    else if (!this.isPaying) this.desk.load(why);
  }

  /** Whether a payment may begin. */
  begin(payment: Payment): boolean {
    if (this.isPaying || this.isUnclear || !this.desk.isReady) return false;
    this.inquiry.close();
    this.isUnderWay = true;
    this.attempt = { ...payment, dueBefore: this.desk.info.needToPayAmount, mayTakeUntil: 0 };
    return true;
  }

  /** The customer thought better of it before any money went. */
  cancel(): void {
    this.isUnderWay = false;
  }

  /** Waits for the shop's word on the payment that has begun. */
  hear(word: Observable<Word>): void {
    ended(word).subscribe((end) => this.end(end));
  }

  /** As `hear`, under a cover over the whole screen. */
  await(word: Observable<Word>): void {
    whileLoading(this.loadingCtrl, ended(word)).subscribe((end) => this.end(end));
  }

  /** Asks the shop at once how things stand. */
  ask(): void {
    this.inquiry.ask();
  }

  private end({ word, patience }: End): void {
    const attempt = this.attempt!;
    attempt.mayTakeUntil = Date.now() + patience;
    this.isUnderWay = false;
    this.isInDoubt = word !== 'closed';
    // a coupon that was over by then has left a part to pay: of an order with one the shop is asked
    if (word === 'paid' && attempt.isWhole && !this.desk.extras.coupon) return this.complete();
    if (word === 'paid' || word === 'unknown') {
      inDoubt.set(this.desk.orderId, attempt);
      return this.inquiry.ask();
    }
    if (word === 'closed') return this.inquiry.ask(AFTER_CLOSING);
    if (word !== 'failed') void this.toasts.show(NOT_PAID);
    if (word === 'unpaid' && !this.isAway)
      openPage(this.navCtrl, 'order-list', { orderStatus: OrderStatus.Pending }, { replaceUrl: true });
    else this.desk.load('changed');
  }

  /** Less to pay is a certain answer. That nothing has changed is one when no payment can be on its way any more. */
  private look(): Observable<PaymentCenterInfo | undefined> {
    const { mayTakeUntil, dueBefore } = this.attempt!;
    const isOver = Date.now() >= mayTakeUntil;
    return this.desk.look().pipe(
      filled(),
      map((info) => (isOver || info.needToPayAmount < dueBefore ? info : undefined)),
    );
  }

  private answered(info: PaymentCenterInfo): void {
    inDoubt.delete(this.desk.orderId);
    if (!this.desk.center.value) this.desk.take(info);
    if (!info.needToPayAmount) return this.complete();
    const isPart = info.needToPayAmount < this.attempt!.dueBefore;
    // who closed the window has been told, and may be typing by now
    if (!isPart && !this.isInDoubt) return;
    void this.toasts.show(isPart ? PART_PAID : NOTHING_YET);
    this.desk.take(info);
  }

  /** The order is paid, and nobody comes back to this page. */
  private complete(): void {
    this.isPaid = true;
    if (this.isAway) return;
    const { orderId, pageForm, info, due, extras } = this.desk;
    const { method: payMethod, source } = this.attempt!;
    const { customerId, appVersion } = this.session;
    if (source) {
      PurchaseEventSender.sendAnalyticsPurchase(orderId, customerId, appVersion, source, new AnalyticsAdapter());
    }
    const amounts = {
      couponCode: extras.coupon?.couponCode,
      amountUSD: info.orderAmount.orderTotalAmount,
      taxUSD: due?.taxUsd,
      feeTotalUSD: info.orderAmount.freightAmount,
    };
    const query = { orderId, pageForm, payMethod, ...amounts, known: this.handOver.give(true) };
    openPage(this.navCtrl, 'payment/payment-complete', query, { replaceUrl: true });
  }
}
