import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, concatMap, finalize, forkJoin, map, Observable, of, throwError } from 'rxjs';
import { HandOver } from '../../../core/hand-over';
import { HttpError } from '../../../core/http/http-error';
import { Overlays } from '../../../core/overlays';
import { CreateOrderRequest, CreateOrderResult } from '../../../core/records/checkout';
import { CHECKOUT, PaymentType } from '../../../core/records/payment';
import { ResponseState } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { AppEvent } from '../../../core/session/event-bus';
import { ToastHelper } from '../../../core/toast-helper';
import { AnalyticsAdapter } from '../../../core/tracking/analytics-adapter';
import { PageType } from '../../../core/tracking/codes';
import { PurchaseEventSender } from '../../../core/tracking/purchase-event-sender';
import { reportLoad } from '../../../core/tracking/report-load';
import { openPage } from '../../../core/util/open-page';
import { isNative } from '../../../platform/device';
import { Change } from '../../../shared/change';
import { Inquiry, mayStillTake } from '../../../shared/inquiry';
import { CheckoutContent } from '../checkout-content.service';
import { Parcel } from '../customs/parcel';
import { owesUsDuty, usDutyEstimate } from '../customs/us-duty';
import { withCodes } from '../customs/codes';
import { LostOrder } from './lost-order.service';
import { agreesToDuty, wantsItTwice } from './order-dialogs';
import { CheckoutEntry, Draft, orderRequest } from './order-request';

export const CART_CHANGED = 'Something in your cart has changed. Please look at it once more.';

/** The thousands of the number may be parted. */
const orderIdOf = (message = '') => message.replaceAll(',', '');

/** An order goes out also when this fails. */
const inSilence = <T>(request: Observable<T>) =>
  request.pipe(
    catchError((failure: HttpError) => {
      failure.shown = true;
      return of(undefined);
    }),
  );

/** From the tap on "Place Order" to the payment: one order, whatever the line does. */
@Injectable()
export class OrderPlacement {
  private readonly ordering = new Change();
  private readonly inquiry = new Inquiry(
    () => this.look(),
    (found) => void this.found(found),
  );
  /** The newest orders before this one went out; unknown when the shop didn't say. */
  private before?: string[];
  /** Moment until which the shop may still be making the order whose answer was lost. */
  private mayTakeUntil = 0;
  /** A question to the customer is open. */
  private isAsking = false;
  private hasAgreedToDuty = false;
  /** Whether an order like an earlier one is meant. */
  private hasAnswered = false;
  /** Of the checkout. */
  private address = '';
  private entry: CheckoutEntry = {};

  private readonly content = inject(CheckoutContent);
  private readonly rest = inject(CheckOutRest);
  private readonly lost = inject(LostOrder);
  private readonly modalCtrl = inject(ModalController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly handOver = inject(HandOver);
  private readonly navCtrl = inject(NavController);
  private readonly router = inject(Router);
  private readonly overlays = inject(Overlays);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  get isBusy(): boolean {
    return this.isAsking || this.ordering.busy || this.inquiry.isBusy;
  }

  /** The order went out, and nobody knows whether it arrived. */
  get isUnclear(): boolean {
    return this.inquiry.isOpen;
  }

  /** A second tap finds it busy. */
  place(draft: Draft): void {
    if (this.isBusy) return;
    this.address = this.router.url;
    this.entry = draft.entry;
    this.order(orderRequest(draft), this.saveCodes(draft));
  }

  private async during<T>(question: Promise<T>): Promise<T> {
    this.isAsking = true;
    return question.finally(() => (this.isAsking = false));
  }

  /** Asked until the customer has agreed once. */
  async acceptsDuty(parcel: Parcel): Promise<boolean> {
    if (this.hasAgreedToDuty || !owesUsDuty(parcel)) return true;
    this.hasAgreedToDuty = !!(await this.during(agreesToDuty(this.modalCtrl, usDutyEstimate(parcel))));
    return this.hasAgreedToDuty;
  }

  /** The address keeps its numbers for the next order. This one has them, whether that succeeds or not. */
  private saveCodes({ need: { address }, shipment }: Draft): Observable<unknown> {
    const isShared = address.id === this.content.billAddress?.id;
    return this.rest.saveAddress(withCodes(address, shipment.codes), isShared, true).pipe(inSilence);
  }

  private order(request: CreateOrderRequest, saving: Observable<unknown>): void {
    const isDuplicate = this.hasAnswered
      ? of(false)
      : this.rest.duplicateOrder(request).pipe(
          this.toasts.unlessEmpty(),
          map(({ state }) => state === 0),
        );
    const attempt = forkJoin([isDuplicate, this.lost.numbers().pipe(inSilence), saving]).pipe(
      map(([isOne, before]) => {
        this.before = before;
        return isOne ? 'duplicate' : 'new';
      }),
      catchError(() => of('unknown' as const)),
      concatMap((kind) => (kind === 'new' ? this.create(request) : of(kind))),
    );
    this.ordering.run(attempt, {
      cover: this.loadingCtrl,
      isDone: (answer) => !!answer && typeof answer === 'object',
      done: (answer) => this.answered(answer as CreateOrderResult),
      refused: (answer) => {
        if (answer === 'duplicate') void this.orderTwice(request);
        // the customer has heard of the bad line, and nothing was ordered
        else if (answer !== 'unknown') this.search();
      },
      unclear: () => of(() => this.search()),
    });
  }

  private create(request: CreateOrderRequest): Observable<CreateOrderResult> {
    const began = Date.now();
    this.mayTakeUntil = 0;
    return this.rest.createOrder(request).pipe(
      finalize(() => isNative() && reportLoad(PageType.PlaceOrderPage, Date.now() - began)),
      catchError((failure: HttpError) => {
        // the customer hears what became of the order, once that is known
        failure.shown = failure.outcome === 'unclear';
        this.mayTakeUntil = Date.now() + mayStillTake(failure);
        return throwError(() => failure);
      }),
    );
  }

  /** Whoever has ordered the same before is asked once. */
  private async orderTwice(request: CreateOrderRequest): Promise<void> {
    const isWanted = await this.during(wantsItTwice(this.modalCtrl));
    if (isWanted === undefined) return;
    this.hasAnswered = true;
    const report = this.rest.saveDulicateOrderBtn(this.session.customerId, isWanted ? 1 : 2);
    report.subscribe({ error: () => undefined });
    if (isWanted) this.order(request, of(undefined));
  }

  /** Asks the shop whether the order exists, before the customer can do anything else. */
  search(): void {
    // it may be a second one by now
    this.hasAnswered = false;
    this.inquiry.ask();
  }

  /** The new order, or null once there surely is none. */
  private look(): Observable<CreateOrderResult | null | undefined> {
    const { before, mayTakeUntil, address } = this;
    // another page lies over this one, and an order leads away from what is in sight
    if (!before || this.router.url !== address) return of(undefined);
    const isOver = Date.now() >= mayTakeUntil;
    return this.lost.find(before).pipe(map((found) => found ?? (isOver ? null : undefined)));
  }

  private async found(answer: CreateOrderResult | null): Promise<void> {
    if (!answer) return this.toasts.show('No order has arrived so far. You can place it again.');
    await this.overlays.close();
    this.answered(answer);
  }

  private answered(answer: CreateOrderResult): void {
    const { state } = answer;
    switch (state) {
      case ResponseState.OrderPaid:
        this.ordered(answer);
        return this.toComplete(orderIdOf(answer.message));
      case ResponseState.Success:
      case ResponseState.OrderToPay:
      case ResponseState.PayPalExpressError:
        this.ordered(answer);
        return this.toPayment(orderIdOf(answer.message), state === ResponseState.PayPalExpressError);
      case ResponseState.NameTooLong:
      case ResponseState.ReloadCheckout:
        void this.toasts.show('Something in your order has changed. Please look at it once more.');
        return this.content.loadCheckCart();
      case ResponseState.BackToCart:
      case ResponseState.OrderBackToCart:
        return this.toCart(CART_CHANGED);
      case ResponseState.SystemError:
        return this.toCart('System error!');
      default:
        void this.toasts.show('System error!');
    }
  }

  /** What was chosen for this order is not meant for the next one. */
  private ordered({ cartNum, batchDiscount }: CreateOrderResult): void {
    Object.assign(this.session, {
      checkedItemIds: [],
      ckCouponCode: undefined,
      isUseCash: undefined,
      giftChoice: undefined,
      cartNum: cartNum ?? this.session.cartNum,
      batchDiscount: batchDiscount ?? this.session.batchDiscount,
    });
    this.session.zvEvent.call(AppEvent.Cart_Reload);
  }

  private toComplete(orderId: string): void {
    const { customerId, appVersion } = this.session;
    PurchaseEventSender.sendAnalyticsPurchase(orderId, customerId, appVersion, 'paypalFast', new AnalyticsAdapter());
    const payMethod = this.entry.nonce ? PaymentType.PAYPALSHORT : PaymentType.CASHCOUPON;
    const known = this.handOver.give(true);
    this.leaveFor('payment/payment-complete', { orderId, pageForm: CHECKOUT, payMethod, known });
  }

  private toPayment(orderId: string, hasPaypalFailed: boolean): void {
    const paypalExpressError = hasPaypalFailed ? '1' : '0';
    this.leaveFor('/payment', { orderId, payType: 0, pageForm: CHECKOUT, paypalExpressError });
  }

  private toCart(why: string): void {
    void this.toasts.show(why);
    this.leaveFor('/cart', { isSelected: this.entry.isSelectedCart });
    this.session.zvEvent.call(AppEvent.Cart_Reload);
  }

  /** The checkout is over: nobody comes back to it. */
  private leaveFor(path: string, params: Record<string, string | number | undefined>): void {
    openPage(this.navCtrl, path, params, { replaceUrl: true });
  }
}
