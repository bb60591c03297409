import { Component } from '@angular/core';
import { PaypalButtonsComponent } from '../../cart/shared/paypal/paypal-buttons.component';
import { PartPaymentPage } from '../shared/part-payment.component';
import { PaypalPanel } from './paypal-panel';
import { PpNosupportCurrPage } from './pp-nosupport-curr.component';

@Component({
  selector: 'page-paypal',
  imports: [PartPaymentPage, PaypalButtonsComponent, PpNosupportCurrPage],
  template: `
    @if (asksForAmount) {
      <page-part-payment
        [stillNeedPayAmount]="terms.due"
        [maxAmount]="terms.max"
        [tipCommonCurr]="terms.currency"
        [isPaypal]="true"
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
