import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { readEndpoint, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { PaymentCenterInfo, PayMethod } from '../records/payment';
import { Currency } from '../records/session';
import { ApiResult } from '../response-state';
import { CustomerId, customerParams, Id, sessionParams } from './session-params';

type Amount = number | string;

@Injectable({ providedIn: 'root' })
export class PaymentRest {
  private readonly http = inject(HttpService);

  getAllPayMethod(
    customerId: CustomerId,
    currencyId: number,
    orderId: Id,
    needPayAmount: number,
    needPayAmoutUSD: number,
  ): Observable<PayMethod[] | null> {
    const query = { customerId, currencyId, orderId, needPayAmount, needPayAmoutUSD, version: 1 };
    return this.http.get(readEndpoint`payment/getAllPayMethod`, query);
  }

  /**
   * Returns the data of the payment page, or null if the response has no amounts. `currencyId` is the app's
   * currency, `reSelectCurrId` the payment's.
   */
  center(
    customerId: CustomerId,
    currencyId: number,
    orderId: Id,
    reSelectCurrId: number,
  ): Observable<PaymentCenterInfo | null> {
    const query = { customerId, currencyId, orderId, reSelectCurrId };
    const response = this.http.get<PaymentCenterInfo | null>(readEndpoint`payment/center`, query);
    // a response without amounts doesn't mean that nothing is due
    return response.pipe(map((info) => (info?.orderAmount && info.needToPayAmount !== undefined ? info : null)));
  }

  /** Pays the whole order with a coupon, a gift card or the cash balance. */
  doCashAndCoupon(
    customerId: CustomerId,
    orderId: Id,
    couponCode: string | undefined,
    isUseCash: boolean,
  ): Observable<unknown> {
    const query = { customerId, orderId, couponCode, isUseCash };
    return this.http.post(writeEndpoint`payment/doCashAndCoupon`, undefined, query);
  }

  /** Reports that the customer pays by cheque. `pageForm`: where the payment was opened, `CHECKOUT` or `PAYMENTCENTER`. */
  doCheck(
    customerId: CustomerId,
    orderId: Id,
    couponCode: string | undefined,
    isUseCash: boolean,
    currencyId: number,
    pageForm: string,
    amountStr: string,
  ): Observable<ApiResult> {
    const query = { customerId, orderId, couponCode, isUseCash, currencyId, pageForm, amountStr };
    return this.http.post(writeEndpoint`payment/doCheck`, undefined, query);
  }

  /**
   * Reports a bank transfer that the customer has made. `pageForm`: where the payment was opened, `CHECKOUT` or
   * `PAYMENTCENTER`. `amountStr`: as typed. `paymentDate`: such as "2026-03-05". `fileNames`: uploaded receipts.
   */
  doBankTransfer(
    customerId: CustomerId,
    orderId: Id,
    isUseCash: boolean,
    currencyId: number,
    couponCode: string | undefined,
    pageForm: string,
    amountStr: string,
    paymentDate: string,
    senderName: string,
    senderNumber: string,
    senderBank: string,
    fileNames: string[],
  ): Observable<ApiResult> {
    const transfer = { amountStr, paymentDate, senderName, senderNumber, senderBank, fileNames };
    const query = { customerId, orderId, isUseCash, currencyId, couponCode, pageForm, ...transfer };
    return this.http.post(writeEndpoint`payment/doBankTransfer`, undefined, query);
  }

  /** Returns the currency `currencyId` with its exchange rate for this order. */
  getCheckOrderCurr(currencyId: number, orderId: Id): Observable<Currency> {
    return this.http.get(readEndpoint`payment/getCheckOrderCurr`, { currencyId, orderId });
  }

  /** Returns the state of a payment in the card form `pCartUI`: 2 if the order is paid. */
  getPcartStatus(orderId: Id): Observable<number | string> {
    return this.http.get(readEndpoint`payment/getPcartStatus`, { orderId });
  }

  /** Returns the state of a payment in the card form `pacyUI`: 2 if the order is paid. */
  getPacyPayStatus(orderId: Id): Observable<number | string> {
    return this.http.get(readEndpoint`payment/getPacyPayStatus`, { orderId });
  }

  /** Corrects the postal code of the order's shipping address. */
  updateOrderShippingAddress(orderId: Id, postalCode: string): Observable<unknown> {
    return this.http.get(writeEndpoint`payment/updateOrderShippingAddress`, {
      ...customerParams(),
      orderId,
      postalCode,
    });
  }

  /** Creates a PayPal order before the shop's own order exists. Returns PayPal's token. `scheme`: URL of the server. */
  setExpressCheckout(
    customerId: CustomerId,
    currencyId: number,
    amount: number,
    scheme: string,
  ): Observable<ApiResult<string>> {
    return this.http.get(writeEndpoint`payment/setExpressCheckout`, { customerId, currencyId, amount, scheme });
  }

  /**
   * Creates a PayPal order for an order of the shop. Returns PayPal's token, or with state 10736 the postal code that PayPal
   * refuses.
   * @param amount amount to pay by PayPal, also passed as `totalAmountStr` and `partAmountStr`
   * @param scheme URL of the server
   * @param cashBalanceStr amount paid from the cash balance
   * @param needAmountStr `amount` in US dollars
   * @param custom URL-encoded note about coupon, cash balance and amount
   */
  setMarkExpressCheckout(
    customerId: CustomerId,
    currencyId: number,
    amount: Amount,
    scheme: string,
    isPaypalCredit: boolean,
    orderId: Id,
    couponCode: string | undefined,
    couponValueStr: Amount,
    cashBalanceStr: Amount,
    totalAmountStr: Amount,
    partAmountStr: Amount,
    needAmountStr: Amount,
    custom: string,
  ): Observable<ApiResult<string>> {
    const order = { customerId, currencyId, amount, scheme, isPaypalCredit, orderId, couponCode };
    const amounts = { couponValueStr, cashBalanceStr, totalAmountStr, partAmountStr, needAmountStr };
    return this.http.get(writeEndpoint`payment/setMarkExpressCheckout`, { ...order, ...amounts, custom });
  }

  /**
   * Collects the money of a PayPal payment that the customer has approved. State 0 means success.
   * @param payType "PayPal" or "PayPal Credit"
   * @param cashBalanceStr amount paid from the cash balance
   * @param amountStr amount paid by PayPal, also passed as `payAmountStr`
   * @param needAmountStr `amountStr` in US dollars
   */
  getMarkExpressCheckoutDetails(
    customerId: CustomerId,
    currencyId: number,
    orderId: Id,
    token: string,
    payType: string,
    couponCode: string | undefined,
    couponValueStr: Amount,
    cashBalanceStr: Amount,
    amountStr: Amount,
    payAmountStr: Amount,
    needAmountStr: Amount,
  ): Observable<ApiResult> {
    const order = { customerId, currencyId, orderId, token, payType, couponCode };
    const amounts = { couponValueStr, cashBalanceStr, amountStr, payAmountStr, needAmountStr };
    return this.http.get(writeEndpoint`payment/getMarkExpressCheckoutDetails`, { ...order, ...amounts });
  }

  /** Reports a postal code that PayPal refuses. `noticeType`: what the app shows, 0 nothing, 1 the right code, 2 a notice. */
  addPaypalAddrsssErrorLog(orderId: Id, noticeType: number): Observable<unknown> {
    return this.http.get(writeEndpoint`payment/addPaypalAddrsssErrorLog`, { ...customerParams(), orderId, noticeType });
  }

  /** Reports that `getPayoneerUrl()` has returned no payment link. */
  recordPayoneerLogs(orderId: Id): Observable<unknown> {
    return this.http.get(writeEndpoint`payment/recordPayoneerLogs`, { ...sessionParams(), orderId });
  }

  /** Requests a payment link. If it is missing, customer service sends it later. */
  getPayoneerUrl(orderId: Id): Observable<ApiResult<string>> {
    return this.http.get(writeEndpoint`payment/getPayoneerUrl`, { orderId });
  }
}
