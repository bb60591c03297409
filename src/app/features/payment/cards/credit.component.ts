import { Component } from '@angular/core';
import { Observable, of } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { PaymentCenterInfo, PaymentType } from '../../../core/records/payment';
import { ResponseState } from '../../../core/response-state';
import { AppSharedModule } from '../../../shared/app-shared';
import { AmountToPay } from '../amounts/amount-to-pay';
import { PartPaymentPage } from '../shared/part-payment.component';
import { PaymentOutcome } from '../shared/pending-payments.service';
import { ALL_BRANDS } from './brands';
import { cardPageUrlWithEncodeUri, jsonValue } from './card-page-url';
import { CardPanel } from './card-panel';

const RESULT_PATH = '/mobile/closePingPongResult';
const UNPAID_RESULT = 2;

/** Payment by card through `PINGPON`, whose page returns to a URL with the result. */
@Component({
  selector: 'credit',
  imports: [AppSharedModule, PartPaymentPage],
  templateUrl: './card-panel.html',
  styleUrl: './card-panel.css',
})
export class CreditPage extends CardPanel {
  readonly brands = ALL_BRANDS;
  protected readonly method = PaymentType.PINGPON;
  protected readonly analyticsName = 'pingpong';
  protected readonly returnPaths = ['/mobile/closePingPongUI', RESULT_PATH];

  protected maxAmounts({ pingpongMaxAmountJsonString }: PaymentCenterInfo) {
    return pingpongMaxAmountJsonString;
  }

  /** Returns the URL of the card form, with the order's shipping address, the amount to pay now and the credits. */
  protected cardFormUrl({ amount, usd }: AmountToPay): string {
    const { details, clientInfo } = this;
    const { couponCode, coupon, cash } = details.creditsIn(details.currency);
    return cardPageUrlWithEncodeUri(`${AppConfig.serverUrl}payment/pingPongUI`, {
      // missing for a gift card
      payPalAddressInfo: jsonValue(details.info.address),
      customerId: clientInfo.customerId,
      amountStr: amount,
      amountUsdStr: usd.toFixed(2),
      currencyId: details.currency.id,
      orderId: details.orderId,
      source: this.platformCode,
      couponCode,
      couponValueStr: coupon,
      cashBalanceStr: cash,
      // a URL, in spite of the name
      scheme: AppConfig.serverUrl,
      lang: clientInfo.lang,
    });
  }

  /**
   * Emits the outcome that the URL contains ("late" if still pending), and logs the attempt for analytics. Without a result
   * in the URL, only emits "closed".
   */
  protected override outcomeAfter(endUrl: URL | undefined, { usd: value }: AmountToPay): Observable<PaymentOutcome> {
    if (!endUrl?.pathname.includes(RESULT_PATH)) return of('closed');
    // the result is the first parameter, whatever its name
    const [result] = endUrl.searchParams.values();
    this.analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Credit Card', value });
    const outcomes: Record<string, PaymentOutcome> = { [ResponseState.Success]: 'paid', [UNPAID_RESULT]: 'unpaid' };
    return of(outcomes[result] ?? 'late');
  }
}
