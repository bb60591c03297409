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

const NOT_OPEN = 'PayPal did not open. Please try again.';
const REFUSALS: Record<string, string> = {
  AmountOverRange: 'Sorry! The order due exceeds the maximum of Paypal.',
};

/**
 * PayPal's button for the ticked lines of the cart. There the customer only approves the payment; `approved` leads the same
 * way as "Checkout", signing in and the free gift included:
 *
 *     <app-cart-paypal
 *       [clientId]="info.paypalClientId"
 *       [amount]="total"
 *       [amountToApprove]="totalOnceKnown"
 *       (approved)="checkout($event)"
 *     />
 */
@Component({
  selector: 'app-cart-paypal',
  imports: [PaypalButtonsComponent],
  template: `
    @if (isOffered) {
      <app-paypal-buttons
        [scriptUrl]="scriptUrl"
        [buttonStyle]="buttonStyle"
        [createOrder]="createOrder"
        (approve)="approve($event)"
        (notOffered)="scriptNotOffered = scriptUrl"
      />
    }
  `,
  host: { '[hidden]': '!isOffered' },
})
export class CartPaypalComponent {
  @Input({ required: true }) clientId!: string | undefined;
  /** What there is to pay, in the customer's currency. */
  @Input({ required: true }) amount!: number;
  /** The same once nothing that changes it is on its way any more; nothing when the customer has to look at the cart first. */
  @Input({ required: true }) amountToApprove!: () => Promise<number | undefined>;
  @Output() readonly approved = new EventEmitter<PaypalApproval>();

  readonly buttonStyle = { label: 'paypal', size: 'responsive', shape: 'rect', color: 'gold', height: 52 } as const;

  private readonly info = ClientInfo.instance;
  private readonly payment = inject(PaymentRest);
  private readonly toasts = inject(ToastHelper);
  private readonly analytics = new AnalyticsAdapter();
  /** The script whose button PayPal did not offer: it does so to some customers only, and for some currencies. */
  scriptNotOffered?: string;

  get isOffered(): boolean {
    const { clientId, amount, info } = this;
    if (!clientId || !(amount > 0) || info.payPalNoSupportCurr?.includes(info.currency.code)) return false;
    return this.scriptUrl !== this.scriptNotOffered;
  }

  get scriptUrl(): string {
    return paypalScriptUrl(this.info.currency.code, this.clientId!, 'commit=false&components=messages,buttons');
  }

  /** Fails when there is no new order: the one before had another amount. */
  readonly createOrder = async (): Promise<string> => {
    const due = await this.amountToApprove();
    if (!due) throw new Error('The cart has changed');
    const { currency } = this.info;
    const amount = MoneyUtils.getLegalMoneyOfCurrency(currency, due);
    const owner = this.info.getCartCustomerId();
    const order = this.payment.setExpressCheckout(owner, currency.id, amount, AppConfig.serverUrl).pipe(
      catchError((failure: HttpError) => {
        if (failure.outcome !== 'unknown') throw failure;
        // an order that got lost is never paid
        failure.isHandled = true;
        return of(null);
      }),
    );
    const { state, message = '', data }: Partial<ApiResult<string>> = (await firstValueFrom(order)) ?? {};
    if (state === 0 && data) return data;
    void this.toasts.show(state === undefined ? NOT_OPEN : (REFUSALS[message] ?? 'System error!'));
    throw new Error(`No PayPal order: ${message}`);
  };

  approve(approval: PaypalApproval): void {
    const value = MoneyUtils.getPriceScale(this.amount / this.info.currency.rate);
    this.analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Paypal', value });
    this.approved.emit(approval);
  }
}
