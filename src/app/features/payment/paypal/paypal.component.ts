import { Component } from '@angular/core';
import { PaypalButtonsComponent } from '../../cart/shared/paypal/paypal-buttons.component';
import { MaxAmountTipPage } from '../shared/max-amount-tip.component';
import { PartPaymentPage } from '../shared/part-payment.component';
import { PaypalPanel } from './paypal-panel';
import { PpNosupportCurrPage } from './pp-nosupport-curr.component';

@Component({
  selector: 'page-paypal',
  imports: [MaxAmountTipPage, PartPaymentPage, PaypalButtonsComponent, PpNosupportCurrPage],
  template: `
    @if (exceedsMax) {
      <page-max-amount-tip [maxAmount]="terms.max" [tipCommonCurr]="terms.currency" [isPaypal]="true" />
    }
    @if (asksForAmount) {
      <page-part-payment
        [stillNeedPayAmount]="terms.due"
        [maxAmount]="terms.max"
        [tipCommonCurr]="terms.currency"
        [(partPayAmount)]="typedAmount"
      />
    }
    @if (details.isPayPalNoSupportCurr) {
      <pp-nosupport-curr />
    }
    <app-paypal-buttons
      [scriptUrl]="scriptUrl"
      [buttonStyle]="buttonStyle"
      [createOrder]="createOrder"
      [inert]="details.paypalRate.loading"
      (approve)="captureApproved($event)"
      (cancelled)="flow.cancel()"
    />
  `,
})
export class PaypalPage extends PaypalPanel {
  protected readonly methodName = 'PayPal';
}
