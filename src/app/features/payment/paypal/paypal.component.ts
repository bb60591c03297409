import { Component } from '@angular/core';
import { PaypalButtonsComponent } from '../../cart/pieces/paypal/paypal-buttons.component';
import { MaxAmountTipPage } from '../pieces/max-amount-tip.component';
import { PartPaymentPage } from '../pieces/part-payment.component';
import { PaypalPanel } from './paypal-panel';
import { PpNosupportCurrPage } from './pp-nosupport-curr.component';

@Component({
  selector: 'page-paypal',
  imports: [MaxAmountTipPage, PartPaymentPage, PaypalButtonsComponent, PpNosupportCurrPage],
  template: `
    @if (isAboveMost) {
      <page-max-amount-tip [maxAmount]="terms.most" [tipCommonCurr]="terms.currency" [isPaypal]="true" />
    }
    @if (asksForAmount) {
      <page-part-payment
        [stillNeedPayAmount]="terms.due"
        [maxAmount]="terms.most"
        [tipCommonCurr]="terms.currency"
        [(partPayAmount)]="typed"
      />
    }
    @if (desk.isPayPalNoSupportCurr) {
      <pp-nosupport-curr />
    }
    <app-paypal-buttons
      [script]="script"
      [look]="look"
      [createOrder]="createOrder"
      [inert]="desk.rate.loading"
      (approve)="approve($event)"
      (dropped)="run.cancel()"
    />
  `,
})
export class PaypalPage extends PaypalPanel {
  protected readonly kind = 'PayPal';
}
