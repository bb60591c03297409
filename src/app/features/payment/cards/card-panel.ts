import { Directive } from '@angular/core';
import { catchError, map, Observable, of, switchMap } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { HttpError } from '../../../core/http/http-error';
import { PaymentCenterInfo, PaymentType, PayMethod } from '../../../core/records/payment';
import { platformName } from '../../../platform/device';
import { AmountToPay, PaymentTerms } from '../amounts/amount-to-pay';
import { openHostedPage } from '../shared/hosted-page';
import { PayPanel } from '../shared/pay-panel';
import { PaymentOutcome } from '../shared/pending-payments.service';
import { cardPageUrl } from './card-page-url';

const BELOW_MINIMUM_TEXT =
  'Payment failed: Please change a card to pay or contact our customer service for assistance.';
/** Results of `loadStatus()`. */
const [UNPAID, PAID] = [1, 2];
const PAYPAL_FALLBACK_TEXT =
  'To pay with other types of credit cards (such as American Express or JCB), please ' +
  "<a style='text-decoration:underline'>click here</a> " +
  'to use a credit card via PayPal (no PayPal account registration required).';

/** Panel for card payments. The customer types the card number on a page of the server, never in the app. */
@Directive()
export abstract class CardPanel extends PayPanel {
  abstract readonly brands: string[];
  protected abstract readonly method: PaymentType;
  protected abstract readonly analyticsName: string;
  /** Paths that the hosted page opens when it has finished. */
  protected abstract readonly returnPaths: string[];

  protected readonly errorTexts = {
    invalid: 'creditMessages.amoutMsg',
    aboveMax: 'creditMessages.maxMsg',
    aboveDue: 'This is more than you need to pay.',
  };

  /** Returns the maximum amounts in all currencies, as one text from the server. */
  protected abstract maxAmounts(info: PaymentCenterInfo): string | null | undefined;
  protected abstract cardFormUrl(amountToPay: AmountToPay): string;
  /** Loads the status of the last payment: `UNPAID` or `PAID`. Other values, such as the default, mean unknown. */
  protected loadStatus(): Observable<number | string> {
    return of(0);
  }

  protected minUsd(_: PaymentCenterInfo): number {
    return 0;
  }

  readonly paypalFallbackTip = PAYPAL_FALLBACK_TEXT;

  /** PayPal method to offer for cards that this method doesn't accept. */
  get paypalFallback(): PayMethod | undefined {
    return undefined;
  }

  get terms(): PaymentTerms {
    return this.details.termsFor(this.maxAmounts(this.details.info));
  }

  /**
   * Opens the card form in a window, and shows the outcome when the window has closed. If the amount can't be paid by this
   * method, or has changed on the server, only shows a message.
   */
  async toPaymentCompletePage(): Promise<void> {
    const amountToPay = this.validateAmount();
    if (!amountToPay) return;
    if (amountToPay.usd < this.minUsd(this.details.info)) return void this.toasts.show(BELOW_MINIMUM_TEXT);
    const { method, analyticsName: source } = this;
    const { usd, isWhole } = amountToPay;
    if (!(await this.flow.tryStart({ method, source, usd, isWhole }))) return;
    this.flow.followWindow(
      openHostedPage(this.cardFormUrl(amountToPay), this.returnPaths).pipe(
        switchMap((endUrl) => this.outcomeAfter(endUrl, amountToPay)),
      ),
    );
  }

  /**
   * Loads the status of the payment, and emits the outcome, or "unknown" after an error. `endUrl` is undefined if the
   * customer has closed the window. Then the outcome is "closed", unless the payment is confirmed.
   */
  protected outcomeAfter(endUrl: URL | undefined, _: AmountToPay): Observable<PaymentOutcome> {
    return this.loadStatus().pipe(
      map((status): PaymentOutcome => {
        const isPaid = Number(status) === PAID;
        if (isPaid && this.isFirstPayment) return 'paid';
        if (!endUrl) return 'closed';
        if (isPaid) return 'unknown';
        return Number(status) === UNPAID ? 'unpaid' : 'late';
      }),
      catchError((error: HttpError) => {
        error.isHandled = true;
        return of<PaymentOutcome>('unknown');
      }),
    );
  }

  /** After a part payment, the status "paid" may refer to that part. Then only the amount due shows the outcome. */
  private get isFirstPayment(): boolean {
    return !this.details.info.orderAmount.totalPaidAmount && !this.flow.isPartPaymentPending;
  }

  /** Returns the URL of a card form for this order, with the amount to pay now and the credits. */
  protected commonCardFormUrl(path: string, { amount, usd }: AmountToPay): string {
    const { details, clientInfo } = this;
    const { couponCode, coupon, cash } = details.creditsIn(details.currency);
    return cardPageUrl(AppConfig.serverUrl + path, {
      customerId: clientInfo.customerId,
      currencyId: details.currency.id,
      orderId: details.orderId,
      couponCode,
      cashBalance: cash,
      couponValue: coupon,
      amount,
      amountUsd: usd.toFixed(2),
      totalAmount: details.info.orderAmount.orderTotalAmount,
      needPaymentAmount: this.terms.due,
      lang: clientInfo.lang,
      source: this.platformCode,
      // a URL, in spite of the name
      scheme: AppConfig.serverUrl,
    });
  }

  protected get platformCode(): number {
    return platformName() === 'ios' ? 3 : 2;
  }
}
