import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, concatMap, finalize, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { orDefault, rejectEmpty } from '../../../core/http/http-error';
import { ModalController } from '../../../core/overlay-controllers';
import { PageArguments } from '../../../core/page-arguments';
import { CreateOrderRequest, CreateOrderResult } from '../../../core/records/checkout';
import { OrderSummary } from '../../../core/records/order';
import { CHECKOUT, PaymentType } from '../../../core/records/payment';
import { isRefusal, ResponseState } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { AppEvent } from '../../../core/session/event-bus';
import { ToastHelper } from '../../../core/toast-helper';
import { AnalyticsAdapter } from '../../../core/tracking/analytics-adapter';
import { PageType } from '../../../core/tracking/codes';
import { PurchaseEventSender } from '../../../core/tracking/purchase-event-sender';
import { reportLoadTime } from '../../../core/tracking/report-load-time';
import { openPage } from '../../../core/util/open-page';
import { isNative } from '../../../platform/device';
import { isAwaitingPayment, LostOrderSearch } from '../../../shared/lost-order-search';
import { Mutation } from '../../../shared/mutation';
import { AMOUNT_CHANGED } from '../../../shared/price/amount-changed';
import { NOT_PAID } from '../../payment/shared/not-paid';
import { CheckoutContent } from '../checkout-content.service';
import { Parcel } from '../customs/parcel';
import { hasTaxCodes, withTaxCodes } from '../customs/tax-codes';
import { owesUsDuty, usDutyEstimate } from '../customs/us-duty';
import { ShippingMethodNeedInfo } from '../need-info';
import { hasSameTotal, summaryOf } from '../summary/order-summary';
import { confirmDuplicateOrder, confirmDuty } from './order-dialogs';
import { OrderDraft, orderRequest } from './order-request';

export const ORDER_CHANGED = 'Something in your order has changed. Please look at it once more.';
export const CART_CHANGED = 'Something in your cart has changed. Please look at it once more.';

/** The thousands of the number may be parted. */
const parseOrderId = (message = '') => message.replaceAll(',', '');

/** What the shop would have answered to an order that is there, by which the customer may have paid with PayPal. */
const toOrderResult = (sendOrder: OrderSummary, { nonce }: OrderDraft['entry']): CreateOrderResult => ({
  state: !isAwaitingPayment(sendOrder)
    ? ResponseState.OrderPaid
    : nonce
      ? ResponseState.PayPalExpressError
      : ResponseState.OrderToPay,
  message: String(sendOrder.orderId),
});

/** Whether the order costs by now what the customer has seen. */
function hasShownCosts({ shipment, credits, summary }: OrderDraft, need: ShippingMethodNeedInfo): boolean {
  const method = need.shippingMethodList.find(({ deliveryId }) => shipment.parcel.usesMethod(deliveryId));
  if (!method) return false;
  const parcel = new Parcel(need, method, shipment.declaration.goodsValuePercent);
  return hasSameTotal(summaryOf(need, { ...shipment, parcel }, credits), summary);
}

/** From the tap on "Place Order" to the payment: one order, whatever the line does. */
@Injectable()
export class OrderPlacement {
  private readonly placing = new Mutation();
  private readonly orderSearch = new LostOrderSearch(
    (sendOrder) => this.onResult(toOrderResult(sendOrder, this.draft.entry)),
    // what was approved at PayPal the shop takes after it has made the order
    (sendOrder, isPending) => !(isPending && this.draft.entry.nonce && isAwaitingPayment(sendOrder)),
    () => this.content.haveLeftCart(this.draft.lineIds),
  );
  /** It has led on from the checkout. */
  hasLeftCheckout = false;
  /** A question to the customer is open. */
  private isDialogOpen = false;
  private hasAgreedToDuty = false;
  /** Whether an order like an earlier one is meant. */
  private isDuplicateDecided = false;
  /** The last one that went out. */
  private draft!: OrderDraft;

  private readonly content = inject(CheckoutContent);
  private readonly rest = inject(CheckOutRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly pageArguments = inject(PageArguments);
  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  get isBusy(): boolean {
    return this.isDialogOpen || this.placing.isPending || this.orderSearch.isBlocking;
  }

  /** The order went out, and nobody knows whether it arrived. */
  get isOutcomeUnknown(): boolean {
    return this.orderSearch.isOutcomeUnknown;
  }

  /** A second tap finds it busy. */
  place(draft: OrderDraft): void {
    if (this.isBusy) return;
    this.draft = draft;
    this.sendOrder(orderRequest(draft), this.saveTaxCodes(draft));
  }

  private async trackDialog<T>(dialog: Promise<T>): Promise<T> {
    this.isDialogOpen = true;
    return dialog.finally(() => (this.isDialogOpen = false));
  }

  /** Asked until the customer has agreed once. */
  async confirmDutyOnce(parcel: Parcel): Promise<boolean> {
    if (this.hasAgreedToDuty || !owesUsDuty(parcel)) return true;
    this.hasAgreedToDuty = !!(await this.trackDialog(confirmDuty(this.modalCtrl, usDutyEstimate(parcel))));
    return this.hasAgreedToDuty;
  }

  /**
   * The address keeps new numbers for the next order. This one has them, whether that succeeds or not. All else stays as the
   * shop has it: the customer may have corrected it elsewhere.
   */
  private saveTaxCodes({ need: { address }, shipment: { codes } }: OrderDraft): Observable<unknown> {
    if (hasTaxCodes(address, codes)) return of(undefined);
    const isShared = address.id === this.content.billAddress?.id;
    return this.rest.address(address.id!).pipe(
      rejectEmpty(),
      switchMap((saved) => this.rest.saveAddress(withTaxCodes(saved, codes), isShared, true)),
      orDefault(undefined),
    );
  }

  private sendOrder(request: CreateOrderRequest, codesSaved: Observable<unknown>): void {
    const tappedAt = Date.now();
    const isDuplicate = this.isDuplicateDecided
      ? of(false)
      : this.rest.duplicateOrder(request).pipe(
          this.toasts.rejectEmptyWithToast(),
          map(({ state }) => state === 0),
        );
    const areCostsUnchanged = this.content.fetchCosts().pipe(map((need) => hasShownCosts(this.draft, need)));
    // the order also goes out if the list of earlier orders fails to load
    const existingOrders = this.orderSearch.rememberExistingOrders().pipe(orDefault(undefined));
    const attempt = forkJoin([
      this.content.areAddressesUnchanged(),
      areCostsUnchanged,
      isDuplicate,
      existingOrders,
      codesSaved,
    ]).pipe(
      map(([areAddressesUnchanged, areCostsUnchanged, isDuplicate]) => {
        if (!areAddressesUnchanged) return () => this.reloadWithMessage(ORDER_CHANGED);
        if (!areCostsUnchanged) return () => this.reloadWithMessage(AMOUNT_CHANGED);
        return isDuplicate ? () => void this.onDuplicate(request) : undefined;
      }),
      // the error was shown to the customer, and nothing was ordered
      catchError(() => of(() => undefined)),
      concatMap((onBlocked) => {
        if (onBlocked) return of(onBlocked);
        const sendOrder = this.rest.createOrder(request).pipe(rejectEmpty());
        return this.orderSearch.trackRequest(sendOrder).pipe(map((response) => () => this.onResult(response)));
      }),
      finalize(() => isNative() && reportLoadTime(PageType.PlaceOrderPage, Date.now() - tappedAt)),
    );
    this.placing.run(attempt, {
      loading: this.loadingCtrl,
      isSuccess: () => true,
      onSuccess: (onEnd) => onEnd(),
      onUnknownOutcome: () => of(() => this.searchOrder()),
    });
  }

  private reloadWithMessage(message: string): void {
    void this.toasts.show(message);
    this.content.load('invalidated');
  }

  /** Whoever has ordered the same before is asked once. */
  private async onDuplicate(request: CreateOrderRequest): Promise<void> {
    const isConfirmed = await this.trackDialog(confirmDuplicateOrder(this.modalCtrl));
    if (isConfirmed === undefined) return;
    this.isDuplicateDecided = true;
    const report = this.rest.saveDulicateOrderBtn(this.session.customerId, isConfirmed ? 1 : 2);
    report.subscribe({ error: () => undefined });
    if (isConfirmed) this.sendOrder(request, of(undefined));
  }

  /** Asks the shop whether the order exists, before the customer can do anything else. */
  searchOrder(): void {
    // it may be a second one by now
    this.isDuplicateDecided = false;
    this.orderSearch.search();
  }

  private onResult(response: CreateOrderResult): void {
    const { state } = response;
    switch (state) {
      case ResponseState.OrderPaid:
        this.onOrderCreated(response);
        return this.openPaymentComplete(parseOrderId(response.message));
      case ResponseState.Success:
      case ResponseState.OrderToPay:
      case ResponseState.PayPalExpressError:
        this.onOrderCreated(response);
        return this.openPayment(parseOrderId(response.message), state === ResponseState.PayPalExpressError);
      case ResponseState.NameTooLong:
      case ResponseState.ReloadCheckout:
        return this.reloadWithMessage(ORDER_CHANGED);
      case ResponseState.BackToCart:
      case ResponseState.OrderBackToCart:
        return this.openCart(CART_CHANGED);
      case ResponseState.SystemError:
        return this.openCart('System error!');
      default:
        if (isRefusal(state)) void this.toasts.show('System error!');
        // there may be an order
        else this.searchOrder();
    }
  }

  /** What was chosen for this order is not meant for the next one. */
  private onOrderCreated({ cartNum, batchDiscount }: CreateOrderResult): void {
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

  private openPaymentComplete(orderId: string): void {
    const { customerId, appVersion } = this.session;
    PurchaseEventSender.sendAnalyticsPurchase(orderId, customerId, appVersion, 'paypalFast', new AnalyticsAdapter());
    const payMethod = this.draft.entry.nonce ? PaymentType.PAYPALSHORT : PaymentType.CASHCOUPON;
    const known = this.pageArguments.store(true);
    this.leaveCheckout('payment/payment-complete', { orderId, pageForm: CHECKOUT, payMethod, known });
  }

  private openPayment(orderId: string, hasPaypalFailed: boolean): void {
    const paypalExpressError = hasPaypalFailed ? '1' : '0';
    if (hasPaypalFailed) void this.toasts.show(NOT_PAID);
    // the order has what was to pay along: the payment takes nothing more by itself
    const rewards = this.pageArguments.store({ ckCouponCode: [], isUseCash: this.draft.credits.isUseCash });
    this.leaveCheckout('/payment', { orderId, payType: 0, pageForm: CHECKOUT, paypalExpressError, rewards });
  }

  private openCart(message: string): void {
    void this.toasts.show(message);
    this.leaveCheckout('/cart', { isSelected: this.draft.entry.isSelectedCart });
    this.session.zvEvent.call(AppEvent.Cart_Reload);
  }

  /** The checkout is over: nobody comes back to it. */
  private leaveCheckout(path: string, params: Record<string, string | number | undefined>): void {
    this.hasLeftCheckout = true;
    openPage(this.navCtrl, path, params, { replaceUrl: true });
  }
}
