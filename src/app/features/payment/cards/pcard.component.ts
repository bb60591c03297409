import { Component } from '@angular/core';
import { PaymentCenterInfo, PaymentType } from '../../../core/records/payment';
import { AppSharedModule } from '../../../shared/app-shared';
import { AmountToPay } from '../amounts/amount-to-pay';
import { PartPaymentPage } from '../shared/part-payment.component';
import { ALL_BRANDS } from './brands';
import { CardPanel } from './card-panel';

@Component({
  selector: 'app-pcard',
  imports: [AppSharedModule, PartPaymentPage],
  templateUrl: './card-panel.html',
  styleUrl: './card-panel.css',
})
export class PcardPage extends CardPanel {
  readonly brands = ALL_BRANDS;
  protected readonly method = PaymentType.PCart;
  protected readonly analyticsName = 'pcart';
  protected readonly returnPaths = ['/mobile/closePcartUI'];

  protected maxAmounts({ pCartMaxAmountJsonString }: PaymentCenterInfo) {
    return pCartMaxAmountJsonString;
  }

  protected override minUsd({ pCartMinAmount = 0 }: PaymentCenterInfo): number {
    return pCartMinAmount;
  }

  protected cardFormUrl(amountToPay: AmountToPay): string {
    return this.commonCardFormUrl('payment/pCartUI', amountToPay);
  }

  protected override loadStatus() {
    return this.rest.getPcartStatus(this.details.orderId);
  }
}
