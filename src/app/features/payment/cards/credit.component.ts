import { Component } from '@angular/core';
import { Observable, of } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { PaymentCenterInfo, PaymentType } from '../../../core/records/payment';
import { ResponseState } from '../../../core/response-state';
import { AppSharedModule } from '../../../shared/app-shared';
import { Portion } from '../amounts/portion';
import { MaxAmountTipPage } from '../pieces/max-amount-tip.component';
import { PartPaymentPage } from '../pieces/part-payment.component';
import { Word } from '../pieces/payment-notes.service';
import { ALL_BRANDS } from './brands';
import { plainCardAddress } from './card-address';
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
  protected readonly ends = ['/mobile/closePingPongUI', RESULT];

  protected limits({ pingpongMaxAmountJsonString }: PaymentCenterInfo) {
    return pingpongMaxAmountJsonString;
  }

  protected address({ amount, usd }: Portion): string {
    const { desk, clientInfo } = this;
    const { couponCode, coupon, cash } = desk.extrasIn(desk.currency);
    return plainCardAddress(`${AppConfig.serverUrl}payment/pingPongUI`, {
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

  protected override wordAfter(end: URL | undefined, { usd: value }: Portion): Observable<Word> {
    if (!end?.pathname.includes(RESULT)) return of('closed');
    // whatever the name of the first value is
    const [result] = end.searchParams.values();
    this.analytics.logEvent('add_payment_info', { currency: 'USD', payment_type: 'Credit Card', value });
    const words: Record<string, Word> = { [ResponseState.Success]: 'paid', [UNPAID]: 'unpaid' };
    return of(words[result] ?? 'late');
  }
}
