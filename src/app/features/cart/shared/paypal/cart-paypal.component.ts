import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { catchError, firstValueFrom, of } from 'rxjs';
import { AppConfig } from '../../../../core/app-config';
import { HttpError } from '../../../../core/http/http-error';
import { MoneyUtils } from '../../../../core/money/money-utils';
import { ApiResult } from '../../../../core/response-state';
import { PaymentRest } from '../../../../core/rest/payment-rest';
import { ClientInfo } from '../../../../core/session/client-info';
import { ToastHelper } from '../../../../core/toast-helper';
import { AnalyticsAdapter } from '../../../../core/tracking/analytics-adapter';
import { PaypalApproval, PaypalButtonsComponent } from './paypal-buttons.component';
import { paypalScriptUrl } from './paypal-sdk-loader';

const NOT_OPENED_TEXT = 'PayPal did not open. Please try again.';
const REFUSAL_TEXTS: Record<string, string> = {
  AmountOverRange: 'Sorry! The order due exceeds the maximum of Paypal.',
};

/**
 * PayPal's button for the selected lines of the cart. The customer only approves the payment at PayPal. When `approved`
 * emits, open the checkout.
 */
@Component({
  selector: 'app-cart-paypal',
  imports: [PaypalButtonsComponent],
  template: `
    @if (isOffered) {
      <app-paypal-buttons
        funding="PAYPAL"
        [scriptUrl]="scriptUrl"
        [buttonStyle]="buttonStyle"
        [createOrder]="createOrder"
        (approve)="approve($event)"
        (notOffered)="urlWithoutButton = scriptUrl"
      />
    }
  `,
  host: { '[hidden]': '!isOffered' },
})
export class CartPaypalComponent {
  @Input({ required: true }) clientId!: string | undefined;
  /** Amount left to pay, in the customer's currency. */
  @Input({ required: true }) amount!: number;
  /** Returns the amount once it is up to date, or undefined if the customer must check the cart first. */
  @Input({ required: true }) amountToApprove!: () => Promise<number | undefined>;
  @Output() readonly approved = new EventEmitter<PaypalApproval>();

  readonly buttonStyle = { label: 'paypal', size: 'responsive', shape: 'rect', color: 'gold', height: 52 } as const;

  private readonly session = ClientInfo.instance;
  private readonly payment = inject(PaymentRest);
  private readonly toasts = inject(ToastHelper);
  private readonly analytics = new AnalyticsAdapter();
  /** Script URL for which PayPal doesn't offer the button. Another currency has another URL. */
  urlWithoutButton?: string;

  /** Whether there is an amount to pay, and PayPal accepts its currency and offers the button. */
  get isOffered(): boolean {
    const { clientId, amount, session } = this;
    if (!clientId || !(amount > 0) || session.payPalNoSupportCurr?.includes(session.currency.code)) return false;
    return this.scriptUrl !== this.urlWithoutButton;
  }

  get scriptUrl(): string {
    return paypalScriptUrl(this.session.currency.code, this.clientId!, 'commit=false&components=messages,buttons');
  }

  /**
   * Makes the server create an order at PayPal for the amount to pay, and returns its token. Throws if that fails or the
   * customer must check the cart first.
   */
  readonly createOrder = async (): Promise<string> => {
    const amountDue = await this.amountToApprove();
    if (!amountDue) throw new Error('The cart has changed');
    const { currency } = this.session;
    const amount = MoneyUtils.getLegalMoneyOfCurrency(currency, amountDue);
    const customerId = this.session.getCartCustomerId();
    // always a new order, because an earlier one may have another amount
    const order = this.payment.setExpressCheckout(customerId, currency.id, amount, AppConfig.serverUrl).pipe(
      catchError((error: HttpError) => {
        if (error.outcome !== 'unknown') throw error;
        // an order whose response was lost is never paid, so the customer can try again
        error.isHandled = true;
        return of(null);
      }),
    );
    const { state, message = '', data }: Partial<ApiResult<string>> = (await firstValueFrom(order)) ?? {};
    if (state === 0 && data) return data;
    void this.toasts.show(state === undefined ? NOT_OPENED_TEXT : (REFUSAL_TEXTS[message] ?? 'System error!'));
    throw new Error(`No PayPal order: ${message}`);
  };

  /** Reports the payment method to the analytics, and emits the approval. */
  approve(approval: PaypalApproval): void {
    const value = MoneyUtils.getPriceScale(this.amount / this.session.currency.rate);
    this.analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Paypal', value });
    this.approved.emit(approval);
  }
}
