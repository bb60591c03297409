import { Component } from '@angular/core';
import { PaymentCenterInfo, PaymentType, PayMethod } from '../../../core/records/payment';
import { AppSharedModule } from '../../../shared/app-shared';
import { Portion } from '../amounts/portion';
import { MaxAmountTipPage } from '../pieces/max-amount-tip.component';
import { PartPaymentPage } from '../pieces/part-payment.component';
import { CardPanel } from './card-panel';

/** It takes fewer cards than the others, so it points to PayPal for the rest. */
@Component({
  selector: 'app-pacy',
  imports: [AppSharedModule, MaxAmountTipPage, PartPaymentPage],
  templateUrl: './card-panel.html',
  styleUrl: './card-panel.css',
})
export class PacyPage extends CardPanel {
  readonly brands = ['Visa', 'Mastercard', 'Discover', 'Diners Club', 'Maestro'];
  protected readonly method = PaymentType.Pacy;
  protected readonly source = 'pacy';
  protected readonly ends = ['/mobile/closePacyUI'];

  override get viaPaypal(): PayMethod | undefined {
    if (this.clientInfo.lang === 'ru') return undefined;
    return this.desk.payMethods.find(({ id }) => Number(id) === PaymentType.PAYPALCREDIT);
  }

  protected limits({ pacyMaxAmountJsonString }: PaymentCenterInfo) {
    return pacyMaxAmountJsonString;
  }

  protected override least({ pacyMinAmount = 0 }: PaymentCenterInfo): number {
    return pacyMinAmount;
  }

  protected address(portion: Portion): string {
    return this.commonAddress('payment/pacyUI', portion);
  }

  protected override status() {
    return this.rest.getPacyPayStatus(this.desk.orderId);
  }
}
