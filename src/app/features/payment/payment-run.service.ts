import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, concatMap, Observable, of, Subscription, timer } from 'rxjs';
import { filled, HttpError } from '../../core/http/http-error';
import { Usd } from '../../core/money/units';
import { PaymentCenterInfo, PaymentType } from '../../core/records/payment';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { PurchaseEventSender } from '../../core/tracking/purchase-event-sender';
import { openPage } from '../../core/util/open-page';
import { whileLoading } from '../../shared/while-loading';
import { PaymentDesk } from './payment-desk.service';

/**
 * What is known of a payment: "refused" by the shop; "unpaid" by the card's company; "failed", of which the customer has
 * heard already; "closed" by the customer, probably before paying; "unknown" as long as nobody can tell.
 */
export type Word = 'paid' | 'refused' | 'unpaid' | 'failed' | 'closed' | 'unknown';

export interface Payment {
  method: PaymentType;
  /** By this name analytics know the method; without one it reports no purchase. */
  source?: string;
  /** Nothing is left to pay afterwards. */
  isWhole: boolean;
}

/** The shop may still be at it when the phone asks for the first time. */
const PATIENCE = [0, 1000, 2000];

/** Orders that wait for their payment. */
const PENDING = 1;

const NOT_PAID = 'Your payment has not gone through. Please try again or choose another way to pay.';
const PART_PAID = 'Thank you, this part has been paid. Please pay the rest as well.';

/**
 * One payment at a time, from the tap to the shop's word. Nothing else is sent and nothing reloads the page meanwhile. After
 * anything unclear the shop is asked what there is still to pay; the payment itself is never sent again.
 */
@Injectable()
export class PaymentRun {
  isPaying = false;
  /** Nobody knows what became of the last payment: first of all the shop must say so. */
  isUnclear = false;

  /** Another page lies over this one, so nothing may lead away from it. */
  private isAway = false;
  private isPaid = false;
  private payment?: Payment;
  private dueBefore: Usd = 0;
  private asking?: Subscription;

  private readonly desk = inject(PaymentDesk);
  private readonly navCtrl = inject(NavController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  /** The page is in sight, also when the customer comes back to it. */
  enter(): void {
    this.isAway = false;
    if (this.isPaid) this.complete();
    else this.load();
  }

  leave(): void {
    this.isAway = true;
  }

  /** The page may load what the shop says of the order. */
  load(): void {
    if (this.isUnclear) this.ask();
    else if (!this.isPaying) this.desk.load();
  }

  /** Whether a payment may begin. */
  begin(payment: Payment): boolean {
    if (this.isPaying || this.isUnclear || !this.desk.isReady) return false;
    this.isPaying = true;
    this.payment = payment;
    this.dueBefore = this.desk.info.needToPayAmount;
    return true;
  }

  /** The customer thought better of it before any money went. */
  cancel(): void {
    this.isPaying = false;
  }

  /** Waits for the shop's word on the payment that has begun. */
  hear(word: Observable<Word>): void {
    const heard = word.pipe(
      catchError((failure: HttpError) => {
        if (failure.outcome !== 'unclear') return of<Word>('failed');
        // the customer hears how it really ended
        failure.shown = true;
        return of<Word>('unknown');
      }),
    );
    heard.subscribe((said) => this.end(said));
  }

  /** As `hear`, under a cover over the whole screen. */
  await(word: Observable<Word>): void {
    this.hear(whileLoading(this.loadingCtrl, word));
  }

  /** Asks the shop how things stand. */
  ask(tries = PATIENCE.length): void {
    this.isPaying = true;
    this.isUnclear = true;
    this.asking?.unsubscribe();
    this.asking = whileLoading(this.loadingCtrl, this.look(tries)).subscribe({
      next: (info) => this.answered(info),
      error: (failure: HttpError) => {
        // the page says so, with a way to ask again
        failure.shown = true;
        this.isPaying = false;
      },
    });
  }

  private end(word: Word): void {
    if (word === 'paid' && this.payment!.isWhole) return this.complete();
    if (word === 'paid' || word === 'unknown') return this.ask();
    if (word === 'closed') return this.ask(2);
    this.isPaying = false;
    if (word !== 'failed') void this.toasts.show(NOT_PAID);
    if (word === 'unpaid') openPage(this.navCtrl, 'order-list', { orderStatus: PENDING }, { replaceUrl: true });
    else this.desk.load();
  }

  private look(tries: number, attempt = 0): Observable<PaymentCenterInfo> {
    return timer(PATIENCE[attempt]).pipe(
      concatMap(() => this.desk.look()),
      filled(),
      concatMap((info) => {
        const isSettled = info.needToPayAmount < this.dueBefore || attempt + 1 === tries;
        return isSettled ? of(info) : this.look(tries, attempt + 1);
      }),
    );
  }

  private answered(info: PaymentCenterInfo): void {
    this.isUnclear = false;
    if (!info.needToPayAmount) return this.complete();
    this.isPaying = false;
    void this.toasts.show(info.needToPayAmount < this.dueBefore ? PART_PAID : NOT_PAID);
    this.desk.take(info);
  }

  /** The order is paid, and nobody comes back to this page. */
  private complete(): void {
    this.isPaid = true;
    if (this.isAway) return;
    const { orderId, pageForm, info, due, extras } = this.desk;
    const { method: payMethod, source } = this.payment!;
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
    const query = { orderId, pageForm, payMethod, ...amounts };
    openPage(this.navCtrl, 'payment/payment-complete', query, { replaceUrl: true });
  }
}
