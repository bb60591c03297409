import { Directive, EventEmitter, Output } from '@angular/core';
import { firstValueFrom, map, tap } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { PaymentType } from '../../../core/records/payment';
import { Currency } from '../../../core/records/session';
import { ApiResult } from '../../../core/response-state';
import { PaypalApproval } from '../../cart/shared/paypal/paypal-buttons.component';
import { paypalScriptUrl } from '../../cart/shared/paypal/paypal-sdk-loader';
import { AmountToPay, PaymentTerms } from '../amounts/amount-to-pay';
import { PayPanel } from '../shared/pay-panel';
import { Payment, PaymentOutcome } from '../shared/pending-payments.service';

/** State of the response if the postal code doesn't belong to the town. */
const WRONG_ZIP_STATE = 10736;
const ANALYTICS_NAMES = { PayPal: 'paypal', 'PayPal Credit': 'paypalCredit' };

/** Values with which an order was created at PayPal. Sent again to capture the payment. */
interface PaypalOrder {
  currency: Currency;
  amountToPay: AmountToPay;
  credits: { couponCode: string; coupon: number; cash: number };
}

/** State 0 means paid, any other number that the payment is not complete yet. Without a state, the outcome is unknown. */
function outcomeOf(response: ApiResult | null): PaymentOutcome {
  if (response?.state === undefined) return 'unknown';
  return response.state === 0 ? 'paid' : 'late';
}

/** The customer only approves the payment at PayPal. Then the server captures it and returns the outcome. */
@Directive()
export abstract class PaypalPanel extends PayPanel {
  /** Name of the method in requests to the server. */
  protected abstract readonly methodName: keyof typeof ANALYTICS_NAMES;
  /** Emits when PayPal has refused the postal code, with that code if the server returns it. */
  @Output() readonly noticeBack = new EventEmitter<{ originalZip?: string }>();

  readonly buttonStyle = { layout: 'horizontal' } as const;
  protected readonly errorTexts = {
    invalid: 'Please enter a valid amount.',
    aboveMax: 'Sorry! The order due exceeds the maximum.',
    aboveDue: 'This is more than you need to pay.',
  };
  /** All PayPal orders by their tokens, since PayPal's card form may still be open for an earlier order. */
  private readonly createdOrders = new Map<string, PaypalOrder>();

  get terms(): PaymentTerms {
    return this.details.paypalTerms;
  }

  get scriptUrl(): string {
    const { paypalClientId = '' } = this.details.info;
    return paypalScriptUrl(
      this.terms.currency.code,
      paypalClientId,
      'components=messages,buttons&disable-funding=ideal',
    );
  }

  /**
   * Starts a payment, and returns the token of its PayPal order. Throws if that fails: otherwise PayPal would continue with
   * an earlier order and its old amount.
   */
  readonly createOrder = async (): Promise<string> => {
    const amountToPay = this.validateAmount();
    if (!amountToPay || !(await this.flow.tryStart(this.paymentOf(amountToPay))))
      throw new Error('Nothing to pay with PayPal');
    try {
      const token = await this.createPaypalOrder(amountToPay);
      if (this.methodName === 'PayPal Credit') this.flow.onCardFormShown();
      return token;
    } catch (error) {
      this.flow.cancel();
      throw error;
    }
  };

  private paymentOf({ usd, isWhole }: AmountToPay): Payment {
    return { method: PaymentType.PAYPAL, source: ANALYTICS_NAMES[this.methodName], usd, isWhole };
  }

  /**
   * Creates an order at PayPal for the amount to pay now, and returns its token. If the server refuses the order, emits
   * `noticeBack` for a wrong postal code, and otherwise shows a message and reloads the order. Throws in both cases.
   */
  private async createPaypalOrder(amountToPay: AmountToPay): Promise<string> {
    const { currency } = this.terms;
    const credits = this.details.creditsIn(currency);
    const { amount, usd } = amountToPay;
    const noteParts = [
      credits.couponCode && `+coupon ${credits.couponCode}`,
      credits.cash && '+useCash true',
      `+u ${usd}`,
    ];
    const response = await firstValueFrom(
      this.rest.setMarkExpressCheckout(
        this.clientInfo.getCartCustomerId(),
        currency.id,
        amount,
        AppConfig.serverUrl,
        this.methodName === 'PayPal Credit',
        this.details.orderId,
        credits.couponCode,
        credits.coupon,
        credits.cash,
        amount,
        amount,
        usd,
        encodeURIComponent(noteParts.filter(Boolean).join('')),
      ),
    );
    if (response?.state === 0 && response.data) {
      this.createdOrders.set(response.data, { currency, amountToPay, credits });
      return response.data;
    }
    if (response?.state === WRONG_ZIP_STATE) this.noticeBack.emit({ originalZip: response.data });
    else this.flow.onRefused();
    throw new Error(`No PayPal order: ${response?.state}`);
  }

  /** Captures an approved payment, and shows its outcome. If paid, logs it for analytics. */
  captureApproved({ nonce: token }: PaypalApproval): void {
    const { currency, amountToPay, credits } = this.createdOrders.get(token)!;
    const { amount, usd } = amountToPay;
    this.flow.startAttempt(this.paymentOf(amountToPay));
    const captureRequest = this.rest.getMarkExpressCheckoutDetails(
      this.clientInfo.getCartCustomerId(),
      currency.id,
      this.details.orderId,
      token,
      this.methodName,
      credits.couponCode,
      credits.coupon,
      credits.cash,
      amount,
      amount,
      usd,
    );
    this.flow.capturePayment(
      captureRequest.pipe(
        map(outcomeOf),
        tap((outcome) => outcome === 'paid' && this.logPayment(usd)),
      ),
    );
  }

  private logPayment(value: number): void {
    this.analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Paypal', value });
  }
}
