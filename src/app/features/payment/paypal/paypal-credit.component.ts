import { Component } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';
import { PaypalButtonsComponent } from '../../cart/pieces/paypal/paypal-buttons.component';
import { MaxAmountTipPage } from '../pieces/max-amount-tip.component';
import { PartPaymentPage } from '../pieces/part-payment.component';
import { PaypalPanel } from './paypal-panel';
import { PpNosupportCurrPage } from './pp-nosupport-curr.component';

/** A card, charged by PayPal. The customer needs no account there. */
@Component({
  selector: 'paypal-credit',
  imports: [AppSharedModule, MaxAmountTipPage, PartPaymentPage, PaypalButtonsComponent, PpNosupportCurrPage],
  template: `
    @if (isAboveMost) {
      <page-max-amount-tip [maxAmount]="terms.most" [tipCommonCurr]="terms.currency" />
    }
    @if (asksForAmount) {
      <page-part-payment
        [inert]="run.isFormOpen"
        [stillNeedPayAmount]="terms.due"
        [maxAmount]="terms.most"
        [tipCommonCurr]="terms.currency"
        [(partPayAmount)]="typed"
      />
    }
    @if (desk.isPayPalNoSupportCurr) {
      <pp-nosupport-curr />
    }
    <p class="zv-note">
      <b>{{ 'Process your credit card payment via PayPal.' | zvtranslate }}</b><br />
      <b>{{ '(No PayPal account required, no commission charge)' | zvtranslate }}</b><br />
      {{ 'We Accept' | zvlabel }}
    </p>
    <app-paypal-buttons
      funding="CARD"
      [script]="script"
      [look]="look"
      [createOrder]="createOrder"
      [inert]="desk.rate.loading"
      (approve)="approve($event)"
      (dropped)="run.cancel()"
    />
    @if (desk.otherCard; as method) {
      <button type="button" class="zv-btn" [disabled]="run.isPaying" (click)="desk.choose(method)">
        {{ 'PayPal Is Not Taking My Card' | zvtranslate }}
      </button>
    }
  `,
})
export class PaypalCreditPage extends PaypalPanel {
  protected readonly kind = 'PayPal Credit';
}
