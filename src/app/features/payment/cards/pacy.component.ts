import { Component } from '@angular/core';
import { PaymentCenterInfo, PaymentType, PayMethod } from '../../../core/records/payment';
import { AppSharedModule } from '../../../shared/app-shared';
import { AmountToPay } from '../amounts/amount-to-pay';
import { PartPaymentPage } from '../shared/part-payment.component';
import { CardPanel } from './card-panel';

/** Payment by card through `Pacy`. It accepts the fewest brands, so the panel offers PayPal for the others. */
@Component({
  selector: 'app-pacy',
  imports: [AppSharedModule, PartPaymentPage],
  templateUrl: './card-panel.html',
  styleUrl: './card-panel.css',
})
export class PacyPage extends CardPanel {
  readonly brands = ['Visa', 'Mastercard', 'Discover', 'Diners Club', 'Maestro'];
  protected readonly method = PaymentType.Pacy;
  protected readonly analyticsName = 'pacy';
  protected readonly returnPaths = ['/mobile/closePacyUI'];

  /** Not offered in Russian. */
  override get paypalFallback(): PayMethod | undefined {
    if (this.clientInfo.lang === 'ru') return undefined;
    return this.details.payMethods.find(({ id }) => Number(id) === PaymentType.PAYPALCREDIT);
  }

  protected maxAmounts({ pacyMaxAmountJsonString }: PaymentCenterInfo) {
    return pacyMaxAmountJsonString;
  }

  protected override minUsd({ pacyMinAmount = 0 }: PaymentCenterInfo): number {
    return pacyMinAmount;
  }

  protected cardFormUrl(amountToPay: AmountToPay): string {
    return this.commonCardFormUrl('payment/pacyUI', amountToPay);
  }

  protected override loadStatus() {
    return this.rest.getPacyPayStatus(this.details.orderId);
  }
}
