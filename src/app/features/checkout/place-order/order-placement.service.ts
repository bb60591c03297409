import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { concatMap, finalize, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { markErrorsUnsent, orDefault, rejectEmpty } from '../../../core/http/http-error';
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
import { PendingPayments } from '../../payment/shared/pending-payments.service';
import { CheckoutContent } from '../checkout-content.service';
import { Parcel } from '../customs/parcel';
import { hasTaxCodes, withTaxCodes } from '../customs/tax-codes';
import { owesUsDuty, usDutyEstimate } from '../customs/us-duty';
import { ShippingMethodNeedInfo } from '../need-info';
import { hasSameTotal, summaryOf } from '../summary/order-summary';
import { confirmDuplicateOrder, confirmDuty } from './order-dialogs';
import { OrderDraft, toOrderRequest } from './order-request';

export const ORDER_CHANGED = 'Something in your order has changed. Please look at it once more.';
export const CART_CHANGED = 'Something in your cart has changed. Please look at it once more.';

/** Removes the thousands separators that the server may add. */
const parseOrderId = (message = '') => message.replaceAll(',', '');

/** Whether the order still costs what the screen shows, according to newly loaded data. */
function hasShownCosts({ shipment, credits, summary }: OrderDraft, orderData: ShippingMethodNeedInfo): boolean {
  const method = orderData.shippingMethodList.find(({ deliveryId }) => shipment.parcel.usesMethod(deliveryId));
  if (!method) return false;
  const parcel = new Parcel(orderData, method, shipment.declaration.goodsValuePercent);
  return hasSameTotal(summaryOf(orderData, { ...shipment, parcel }, credits), summary);
}

@Injectable()
export class OrderPlacement {
  private readonly placing = new Mutation();
  private readonly orderSearch = new LostOrderSearch(
    (order) => {
      const state = isAwaitingPayment(order) ? ResponseState.OrderToPay : ResponseState.OrderPaid;
      this.onResult({ state, message: String(order.orderId) });
    },
    (order, isPending, pendingUntil) => {
      if (!this.draft.query.nonce) return true;
      this.storePaypalPayment(order, pendingUntil);
      // PayPal charges the order after it was created, so it may look unpaid at first
      return !(isPending && isAwaitingPayment(order));
    },
    () => this.content.haveLeftCart(this.draft.lineIds),
  );
  /** True after the payment, the confirmation or the cart has replaced the checkout. */
  isCheckoutOver = false;
  private isDialogOpen = false;
  private hasAgreedToDuty = false;
  /** Whether the customer has answered the question about a duplicate order. */
  private isDuplicateDecided = false;
  /** The last order that the customer tried to place. */
  private draft!: OrderDraft;

  private readonly content = inject(CheckoutContent);
  private readonly rest = inject(CheckOutRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly pageArguments = inject(PageArguments);
  private readonly pendingPayments = inject(PendingPayments);
  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  get isBusy(): boolean {
    return this.isDialogOpen || this.placing.isPending || this.orderSearch.isBlocking;
  }

  get isOutcomeUnknown(): boolean {
    return this.orderSearch.isOutcomeUnknown;
  }

  /** Runs the last checks, saves new tax numbers in the address, places the order, and opens the page that follows. */
  place(draft: OrderDraft): void {
    if (this.isBusy) return;
    this.draft = draft;
    this.sendOrder(toOrderRequest(draft), this.saveTaxCodes(draft));
  }

  private async trackDialog<T>(dialog: Promise<T>): Promise<T> {
    this.isDialogOpen = true;
    return dialog.finally(() => (this.isDialogOpen = false));
  }

  /**
   * Asks the customer to accept the duty of the United States, if it is due and not accepted yet. Returns whether the order
   * may go on.
   */
  async confirmDutyOnce(parcel: Parcel): Promise<boolean> {
    if (this.hasAgreedToDuty || !owesUsDuty(parcel)) return true;
    this.hasAgreedToDuty = !!(await this.trackDialog(confirmDuty(this.modalCtrl, usDutyEstimate(parcel))));
    return this.hasAgreedToDuty;
  }

  /**
   * Returns a request that saves new tax numbers in the address. Ignores errors, since the order contains the numbers anyway.
   */
  private saveTaxCodes({ orderData: { address }, shipment: { taxCodes } }: OrderDraft): Observable<unknown> {
    if (hasTaxCodes(address, taxCodes)) return of(undefined);
    const isForBoth = address.id === this.content.billAddress?.id;
    return this.rest.address(address.id!).pipe(
      rejectEmpty(),
      // keep the other fields as the server has them, since they may have been corrected elsewhere
      switchMap((saved) => this.rest.saveAddress(withTaxCodes(saved, taxCodes), isForBoth, /* isShipAddress */ true)),
      orDefault(undefined),
    );
  }

  /**
   * Returns a request that makes the server use the shown shipping address. The order contains none, and the customer may have
   * chosen another one elsewhere.
   */
  private selectShownAddress(): Observable<unknown> {
    const { id } = this.draft.orderData.address;
    const isForBoth = id === this.content.billAddress?.id;
    return this.rest.selectAddress(id!, isForBoth, /* isShipAddress */ true).pipe(orDefault(undefined));
  }

  /**
   * Compares the addresses and costs with the server, looks for an identical order, and runs `taxCodeUpdate`. Then sends the
   * order and shows the outcome. If something has changed, shows a message and reloads the checkout instead. If there is an
   * identical order, first asks the customer whether to continue.
   */
  private sendOrder(request: CreateOrderRequest, taxCodeUpdate: Observable<unknown>): void {
    const tappedAt = Date.now();
    // any response but the state 0 means that there is no duplicate, also an empty one
    const isDuplicate$ = this.isDuplicateDecided
      ? of(false)
      : this.rest.duplicateOrder(request).pipe(map((response) => response?.state === 0));
    const areCostsUnchanged$ = this.content.fetchCosts().pipe(map((orderData) => hasShownCosts(this.draft, orderData)));
    // the order is also sent if the existing orders can't be loaded
    const existingOrders$ = this.orderSearch.rememberExistingOrders().pipe(orDefault(undefined));
    const attempt = forkJoin([
      this.content.areAddressesUnchanged(),
      areCostsUnchanged$,
      isDuplicate$,
      existingOrders$,
      taxCodeUpdate,
    ]).pipe(
      map(([areAddressesUnchanged, areCostsUnchanged, isDuplicate]) => {
        if (!areAddressesUnchanged) return () => this.reloadWithMessage(ORDER_CHANGED);
        if (!areCostsUnchanged) return () => this.reloadWithMessage(AMOUNT_CHANGED);
        return isDuplicate ? () => void this.onDuplicate(request) : undefined;
      }),
      markErrorsUnsent(),
      concatMap((onBlocked) => {
        if (onBlocked) return of(onBlocked);
        const order = this.selectShownAddress().pipe(
          concatMap(() => this.rest.createOrder(request)),
          rejectEmpty(),
        );
        return this.orderSearch.trackRequest(order).pipe(map((response) => () => this.onResult(response)));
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
    this.content.resetRebate();
    this.content.load('invalidated');
  }

  /**
   * Called before the order is sent, if an identical one exists. Asks whether to order anyway, reports the choice to the
   * server, and sends the order after a yes.
   */
  private async onDuplicate(request: CreateOrderRequest): Promise<void> {
    const isConfirmed = await this.trackDialog(confirmDuplicateOrder(this.modalCtrl));
    if (isConfirmed === undefined) return;
    this.isDuplicateDecided = true;
    const report = this.rest.saveDulicateOrderBtn(this.session.customerId, isConfirmed ? 1 : 2);
    report.subscribe({ error: () => undefined });
    if (isConfirmed) this.sendOrder(request, of(undefined));
  }

  /** Searches for an order whose response was lost. Then opens the page that follows it, or shows that there is none. */
  searchOrder(): void {
    // the order may exist, so another attempt must ask about a duplicate again
    this.isDuplicateDecided = false;
    this.orderSearch.search();
  }

  /**
   * Stores the PayPal payment of an order whose response was lost, unless it has arrived. The payment page then looks for it
   * before the customer can pay again, also if they have left the checkout.
   */
  private storePaypalPayment(order: OrderSummary, pendingUntil: number): void {
    const orderId = String(order.orderId);
    // if the phone was laid aside during the search, the payment page must still say that no money has arrived
    const mayTakeUntil = Math.max(pendingUntil, Date.now());
    const { customerId } = this.session;
    const method = { method: PaymentType.PAYPALSHORT, source: 'paypalFast' };
    // pays all that is due, so its amounts are not needed to recognize it
    const amounts = { isWhole: true, usd: 0, dueBefore: 0, beside: 0 };
    const payment = { orderId, customerId, ...method, ...amounts, word: 'unsaid', mayTakeUntil } as const;
    this.pendingPayments.save(orderId, isAwaitingPayment(order) ? [payment] : []);
  }

  /**
   * If the order was placed, updates the cart and opens the next page. If it was refused, shows a message, and reloads the
   * checkout or opens the cart if necessary. Otherwise searches for the order.
   */
  private onResult(response: CreateOrderResult): void {
    const { state } = response;
    switch (state) {
      case ResponseState.OrderPaid:
        this.onOrderCreated(response);
        return this.openPaymentComplete(parseOrderId(response.message));
      case ResponseState.Success:
      case ResponseState.OrderToPay:
      case ResponseState.PayPalExpressError:
        // before `onOrderCreated()`, which clears the chosen coupons
        this.openPayment(parseOrderId(response.message), state === ResponseState.PayPalExpressError);
        return this.onOrderCreated(response);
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
        else this.searchOrder();
    }
  }

  /**
   * Clears what the customer has chosen and written for this order, such as the coupon. Updates the session's item count and
   * discount, and reloads the cart.
   */
  private onOrderCreated({ cartNum, batchDiscount }: CreateOrderResult): void {
    Object.assign(this.session, {
      checkedItemIds: [],
      ckCouponCode: undefined,
      isUseCash: undefined,
      giftChoice: undefined,
      orderRemark: '',
      cartNum: cartNum ?? this.session.cartNum,
      batchDiscount: batchDiscount ?? this.session.batchDiscount,
    });
    this.session.zvEvent.call(AppEvent.Cart_Reload);
  }

  /** Reports the purchase for analytics, and opens the completion page. */
  private openPaymentComplete(orderId: string): void {
    const { customerId, appVersion } = this.session;
    PurchaseEventSender.sendAnalyticsPurchase(orderId, customerId, appVersion, 'paypalFast', new AnalyticsAdapter());
    const payMethod = this.draft.query.nonce ? PaymentType.PAYPALSHORT : PaymentType.CASHCOUPON;
    // `known` tells the page that the payment is confirmed
    const known = this.pageArguments.store(true);
    this.replaceCheckout('payment/payment-complete', { orderId, pageForm: CHECKOUT, payMethod, known });
  }

  /** Opens the payment page for the new order, with no method chosen. After a failed PayPal payment, also shows a toast. */
  private openPayment(orderId: string, hasPaypalFailed: boolean): void {
    const paypalExpressError = hasPaypalFailed ? '1' : '0';
    if (hasPaypalFailed) void this.toasts.show(NOT_PAID);
    // the server may redeem the coupon only with the payment
    const { ckCouponCode } = this.session;
    const rewards = this.pageArguments.store({ ckCouponCode, isUseCash: this.draft.credits.isUseCash });
    this.replaceCheckout('/payment', { orderId, payType: 0, pageForm: CHECKOUT, paypalExpressError, rewards });
  }

  /** Shows the message, and replaces the checkout with the reloaded cart. */
  private openCart(message: string): void {
    void this.toasts.show(message);
    this.replaceCheckout('/cart', { isSelected: this.draft.query.isSelectedCart });
    this.session.zvEvent.call(AppEvent.Cart_Reload);
  }

  /** Opens the page in place of the checkout, so that the customer can't return to it. */
  private replaceCheckout(path: string, params: Record<string, string | number | undefined>): void {
    this.isCheckoutOver = true;
    openPage(this.navCtrl, path, params, { replaceUrl: true });
  }
}
