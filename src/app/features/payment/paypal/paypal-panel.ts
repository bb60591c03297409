import { Directive, EventEmitter, Output } from '@angular/core';
import { firstValueFrom, map, of, tap } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { PaymentType } from '../../../core/records/payment';
import { Currency } from '../../../core/records/session';
import { paypalScript } from '../../cart/pieces/paypal/paypal-sdk-loader';
import { Portion, Terms } from '../amounts/portion';
import { wordOf } from '../payment-run.service';
import { PayPanel } from '../pieces/pay-panel';

/** The order's postal code is not one of its town. */
const WRONG_ZIP = 10736;
const SOURCE = { PayPal: 'paypal', 'PayPal Credit': 'paypalCredit' };

/** What the order at PayPal was made with: its payment is taken with the same. */
interface Made {
  token: string;
  currency: Currency;
  portion: Portion;
  extras: { couponCode: string; coupon: number; cash: number };
}

/** At PayPal the customer only approves: the shop takes the money afterwards, and says whether it came. */
@Directive()
export abstract class PaypalPanel extends PayPanel {
  protected abstract readonly kind: keyof typeof SOURCE;
  /** PayPal refuses the order's postal code. */
  @Output() readonly noticeBack = new EventEmitter<{ originalZip?: string }>();

  readonly look = { layout: 'horizontal' } as const;
  protected readonly complaints = {
    invalid: 'Please enter a valid amount.',
    aboveMost: 'Sorry! The order due exceeds the maximum.',
    aboveDue: 'This is more than you need to pay.',
  };
  private made?: Made;

  get terms(): Terms {
    return this.desk.paypalTerms;
  }

  get script(): string {
    const { paypalClientId = '' } = this.desk.info;
    return paypalScript(this.terms.currency.code, paypalClientId, 'components=messages,buttons&disable-funding=ideal');
  }

  /** Fails when there is no new order: the one before had another amount. */
  readonly createOrder = async (): Promise<string> => {
    const portion = this.portion();
    const payment = { method: PaymentType.PAYPAL, source: SOURCE[this.kind], isWhole: !!portion?.isWhole };
    if (!portion || !this.run.begin(payment)) throw new Error('Nothing to pay with PayPal');
    try {
      return await this.orderFor(portion);
    } catch (error) {
      this.run.cancel();
      throw error;
    }
  };

  private async orderFor(portion: Portion): Promise<string> {
    const { currency } = this.terms;
    const extras = this.desk.extrasIn(currency);
    const { amount, usd } = portion;
    const parts = [extras.couponCode && `+coupon ${extras.couponCode}`, extras.cash && '+useCash true', `+u ${usd}`];
    const answer = await firstValueFrom(
      this.rest.setMarkExpressCheckout(
        this.clientInfo.getCartCustomerId(),
        currency.id,
        amount,
        AppConfig.serverUrl,
        this.kind === 'PayPal Credit',
        this.desk.orderId,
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
      this.made = { token: answer.data, currency, portion, extras };
      return answer.data;
    }
    if (answer?.state === WRONG_ZIP) this.noticeBack.emit({ originalZip: answer.data });
    else this.run.hear(of('refused'));
    throw new Error(`No PayPal order: ${answer?.state}`);
  }

  approve(): void {
    const { token, currency, portion, extras } = this.made!;
    const { amount, usd } = portion;
    const confirmation = this.rest.getMarkExpressCheckoutDetails(
      this.clientInfo.getCartCustomerId(),
      currency.id,
      this.desk.orderId,
      token,
      this.kind,
      extras.couponCode,
      extras.coupon,
      extras.cash,
      amount,
      amount,
      usd,
    );
    this.run.await(
      confirmation.pipe(
        map((answer) => wordOf(answer, 0)),
        tap((word) => word === 'paid' && this.report(usd)),
      ),
    );
  }

  private report(value: number): void {
    this.analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Paypal', value });
  }
}
