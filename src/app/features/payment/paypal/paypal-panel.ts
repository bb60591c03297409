import { Directive, EventEmitter, Output } from '@angular/core';
import { firstValueFrom, map, tap } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { PaymentType } from '../../../core/records/payment';
import { Currency } from '../../../core/records/session';
import { ApiResult } from '../../../core/response-state';
import { PaypalApproval } from '../../cart/shared/paypal/paypal-buttons.component';
import { paypalScriptUrl } from '../../cart/shared/paypal/paypal-sdk-loader';
import { PaymentTerms, Portion } from '../amounts/portion';
import { PayPanel } from '../shared/pay-panel';
import { Payment, PaymentOutcome } from '../shared/pending-payments.service';

/** The order's postal code is not one of its town. */
const WRONG_ZIP = 10736;
const SOURCE = { PayPal: 'paypal', 'PayPal Credit': 'paypalCredit' };

/** What an order at PayPal was made with: its payment is taken with the same. */
interface Made {
  currency: Currency;
  portion: Portion;
  extras: { couponCode: string; coupon: number; cash: number };
}

/** 0 says that the money is there. Any other number, that this is not complete yet. */
function outcomeOf(answer: ApiResult | null): PaymentOutcome {
  if (answer?.state === undefined) return 'unknown';
  return answer.state === 0 ? 'paid' : 'late';
}

/** At PayPal the customer only approves: the shop takes the money afterwards, and says whether it came. */
@Directive()
export abstract class PaypalPanel extends PayPanel {
  protected abstract readonly kind: keyof typeof SOURCE;
  /** PayPal refuses the order's postal code. */
  @Output() readonly noticeBack = new EventEmitter<{ originalZip?: string }>();

  readonly buttonStyle = { layout: 'horizontal' } as const;
  protected readonly errorTexts = {
    invalid: 'Please enter a valid amount.',
    aboveMost: 'Sorry! The order due exceeds the maximum.',
    aboveDue: 'This is more than you need to pay.',
  };
  /** By token: PayPal's form for a card may be open for an earlier one. */
  private readonly made = new Map<string, Made>();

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

  /** Fails when there is no new order: the one before had another amount. */
  readonly createOrder = async (): Promise<string> => {
    const portion = this.validatePortion();
    if (!portion || !(await this.flow.tryStart(this.paymentOf(portion)))) throw new Error('Nothing to pay with PayPal');
    try {
      const token = await this.orderFor(portion);
      if (this.kind === 'PayPal Credit') this.flow.onCardFormShown();
      return token;
    } catch (error) {
      this.flow.cancel();
      throw error;
    }
  };

  private paymentOf({ usd, isWhole }: Portion): Payment {
    return { method: PaymentType.PAYPAL, source: SOURCE[this.kind], usd, isWhole };
  }

  private async orderFor(portion: Portion): Promise<string> {
    const { currency } = this.terms;
    const extras = this.details.creditsIn(currency);
    const { amount, usd } = portion;
    const parts = [extras.couponCode && `+coupon ${extras.couponCode}`, extras.cash && '+useCash true', `+u ${usd}`];
    const answer = await firstValueFrom(
      this.rest.setMarkExpressCheckout(
        this.clientInfo.getCartCustomerId(),
        currency.id,
        amount,
        AppConfig.serverUrl,
        this.kind === 'PayPal Credit',
        this.details.orderId,
        extras.couponCode,
        extras.coupon,
        extras.cash,
        amount,
        amount,
        usd,
        encodeURIComponent(parts.filter(Boolean).join('')),
      ),
    );
    if (answer?.state === 0 && answer.data) {
      this.made.set(answer.data, { currency, portion, extras });
      return answer.data;
    }
    if (answer?.state === WRONG_ZIP) this.noticeBack.emit({ originalZip: answer.data });
    else this.flow.onRefused();
    throw new Error(`No PayPal order: ${answer?.state}`);
  }

  approve({ nonce: token }: PaypalApproval): void {
    const { currency, portion, extras } = this.made.get(token)!;
    const { amount, usd } = portion;
    this.flow.startAttempt(this.paymentOf(portion));
    const confirmation = this.rest.getMarkExpressCheckoutDetails(
      this.clientInfo.getCartCustomerId(),
      currency.id,
      this.details.orderId,
      token,
      this.kind,
      extras.couponCode,
      extras.coupon,
      extras.cash,
      amount,
      amount,
      usd,
    );
    this.flow.capture(
      confirmation.pipe(
        map(outcomeOf),
        tap((word) => word === 'paid' && this.report(usd)),
      ),
    );
  }

  private report(value: number): void {
    this.analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Paypal', value });
  }
}
