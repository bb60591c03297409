import { Component } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';
import { PaypalButtonsComponent } from '../../cart/shared/paypal/paypal-buttons.component';
import { PartPaymentPage } from '../shared/part-payment.component';
import { PaypalPanel } from './paypal-panel';
import { PpNosupportCurrPage } from './pp-nosupport-curr.component';

/** Payment by card through PayPal, without a PayPal account. */
@Component({
  selector: 'paypal-credit',
  imports: [AppSharedModule, PartPaymentPage, PaypalButtonsComponent, PpNosupportCurrPage],
  template: `
    @if (asksForAmount) {
      <page-part-payment
        [inert]="flow.isCardFormOpen"
        [stillNeedPayAmount]="terms.due"
        [maxAmount]="terms.max"
        [tipCommonCurr]="terms.currency"
        [(partPayAmount)]="typedAmount"
      />
    }
    @if (details.isPayPalNoSupportCurr) {
      <pp-nosupport-curr />
    }
    <p class="zv-note">
      <b>{{ 'Process your credit card payment via PayPal.' | zvtranslate }}</b><br />
      <b>{{ '(No PayPal account required, no commission charge)' | zvtranslate }}</b><br />
      {{ 'We Accept' | zvlabel }}
    </p>
    <app-paypal-buttons
      funding="CARD"
      [scriptUrl]="scriptUrl"
      [buttonStyle]="buttonStyle"
      [createOrder]="createOrder"
      [inert]="details.paypalRate.loading"
      (approve)="captureApproved($event)"
      (cancelled)="flow.cancel()"
    />
    @if (details.shopCardMethod; as method) {
      <button type="button" class="zv-btn" [disabled]="flow.isPaying" (click)="details.selectMethod(method)">
        {{ 'PayPal Is Not Taking My Card' | zvtranslate }}
      </button>
    }
  `,
})
export class PaypalCreditPage extends PaypalPanel {
  protected readonly methodName = 'PayPal Credit';
}
