import { Component } from '@angular/core';
import { PaymentType } from '../../../core/records/payment';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { OfflinePaymentPanel } from './offline-payment-panel';

/** Panel for payment by a check that the customer sends by mail. */
@Component({
  selector: 'check',
  imports: [AppSharedModule, FieldComponent],
  template: `
    <h3>{{ 'Our Payee On Check' | zvtranslate }}</h3>
    <dl class="zv-sum">
      <div>
        <dt>{{ 'Full Name' | zvtranslate }}</dt>
        <dd>{{ details.info.checkAccount?.name }}</dd>
      </div>
      <div>
        <dt>{{ 'Address' | zvtranslate }}</dt>
        <dd>{{ details.info.checkAccount?.address }}</dd>
      </div>
    </dl>
    <p>
      {{
        'Please mail check to the above address and fill out the following information after payment. We will do the payment confirmation as soon as we receive your information.'
          | zvtranslate
      }}
    </p>
    <p>
      <b>{{
        'Please make sure your payment is paid to the above account, Zorvani will never ask customer to change the beneficiary account by email or any other ways.'
          | zvtranslate
      }}</b>
    </p>
    @if (!isNewOrder) {
      <zv-field
        name="amount"
        [kind]="details.currency.scale ? 'number' : 'amount'"
        [label]="'Amount' | zvlabel"
        enterKey="done"
        [unit]="details.currency.code"
        [(value)]="amount"
      />
    }
    <button type="button" class="zv-btn main" [disabled]="flow.isPaying" (click)="toPaymentCompletePage()">
      {{ 'Submit' | zvtranslate }}
    </button>
  `,
  styleUrl: './bank-transfer.component.css',
})
export class CheckPage extends OfflinePaymentPanel {
  protected readonly method = PaymentType.CHECK;

  /** Validates the amount, reports the check, and opens the completion page. For a new order, only opens the page. */
  toPaymentCompletePage(): void {
    if (this.isNewOrder) return this.openCompletionPage();
    if (!this.validate([['amount', this.isAmountWrong, 'creditMessages.amoutMsg']])) return;
    const { details, clientInfo, isUseCash: usesCash } = this;
    const { info, due, credits, orderId, pageForm: openedBy, currency } = details;
    const couponCode = credits.coupon?.couponCode ?? '';
    const amount = this.amount.trim();
    const request = this.rest.doCheck(
      clientInfo.customerId,
      orderId,
      couponCode,
      usesCash,
      currency.id,
      openedBy,
      amount,
    );
    const { orderTotalAmount: totalUsd, freightAmount: shippingUsd } = info.orderAmount;
    void this.reportPayment(request, () =>
      this.openCompletionPage({ couponCode, amountUSD: totalUsd, taxUSD: due?.taxUsd, feeTotalUSD: shippingUsd }),
    );
  }
}
