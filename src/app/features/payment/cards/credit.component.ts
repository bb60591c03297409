import { Component } from '@angular/core';
import { Observable, of } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { PaymentCenterInfo, PaymentType } from '../../../core/records/payment';
import { ResponseState } from '../../../core/response-state';
import { AppSharedModule } from '../../../shared/app-shared';
import { Portion } from '../amounts/portion';
import { MaxAmountTipPage } from '../shared/max-amount-tip.component';
import { PartPaymentPage } from '../shared/part-payment.component';
import { PaymentOutcome } from '../shared/pending-payments.service';
import { ALL_BRANDS } from './brands';
import { unencodedCardPageUrl } from './card-page-url';
import { CardPanel } from './card-panel';

const RESULT = '/mobile/closePingPongResult';
const UNPAID = 2;

/** This company's page ends at an address of the shop with the result. */
@Component({
  selector: 'credit',
  imports: [AppSharedModule, MaxAmountTipPage, PartPaymentPage],
  templateUrl: './card-panel.html',
  styleUrl: './card-panel.css',
})
export class CreditPage extends CardPanel {
  readonly brands = ALL_BRANDS;
  protected readonly method = PaymentType.PINGPON;
  protected readonly source = 'pingpong';
  protected readonly returnPaths = ['/mobile/closePingPongUI', RESULT];

  protected maxAmounts({ pingpongMaxAmountJsonString }: PaymentCenterInfo) {
    return pingpongMaxAmountJsonString;
  }

  protected pageUrl({ amount, usd }: Portion): string {
    const { details: desk, clientInfo } = this;
    const { couponCode, coupon, cash } = desk.creditsIn(desk.currency);
    return unencodedCardPageUrl(`${AppConfig.serverUrl}payment/pingPongUI`, {
      payPalAddressInfo: encodeURIComponent(JSON.stringify(desk.info.address)),
      customerId: clientInfo.customerId,
      amountStr: amount,
      amountUsdStr: usd.toFixed(2),
      currencyId: desk.currency.id,
      orderId: desk.orderId,
      source: this.device,
      couponCode,
      couponValueStr: coupon,
      cashBalanceStr: cash,
      scheme: AppConfig.serverUrl,
      lang: clientInfo.lang,
    });
  }

  protected override outcomeAfter(end: URL | undefined, { usd: value }: Portion): Observable<PaymentOutcome> {
    if (!end?.pathname.includes(RESULT)) return of('closed');
    // whatever the name of the first value is
    const [result] = end.searchParams.values();
    this.analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Credit Card', value });
    const words: Record<string, PaymentOutcome> = { [ResponseState.Success]: 'paid', [UNPAID]: 'unpaid' };
    return of(words[result] ?? 'late');
  }
}
