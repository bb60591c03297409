import { Directive, inject } from '@angular/core';
import { LocalAmount } from '../../../core/money/amount-types';
import { PaymentRest } from '../../../core/rest/payment-rest';
import { FormPage } from '../../../shared/form/form-page';
import {
  AmountError,
  AmountToPay,
  asksForAmount,
  determineAmountToPay,
  PaymentTerms,
  proposedAmount,
} from '../amounts/amount-to-pay';
import { PaymentDetails } from '../payment-details.service';
import { PaymentFlow } from '../payment-flow.service';
import { PART_AMOUNT_FIELD } from './part-payment.component';

/** Base class of the panels for cards and PayPal, which pay at once. */
@Directive()
export abstract class PayPanel extends FormPage {
  readonly details = inject(PaymentDetails);
  readonly flow = inject(PaymentFlow);
  protected readonly rest = inject(PaymentRest);
  /** Typed amount, and the amount due at that time. */
  private entry?: { text?: string; due: LocalAmount };

  abstract get terms(): PaymentTerms;
  protected abstract readonly errorTexts: Record<AmountError, string>;

  /** Discarded when the amount due changes. */
  get typedAmount(): string | undefined {
    return this.entry?.due === this.terms.due ? this.entry.text : undefined;
  }

  set typedAmount(text: string | undefined) {
    this.entry = { text, due: this.terms.due };
  }

  get asksForAmount(): boolean {
    return asksForAmount(this.terms);
  }

  /** Returns the amount to pay now. If the typed one is invalid, shows the error instead. */
  protected validateAmount(): AmountToPay | undefined {
    const amountToPay = determineAmountToPay(this.terms, this.typedAmount ?? proposedAmount(this.terms));
    if (typeof amountToPay !== 'string') return amountToPay;
    this.showError(PART_AMOUNT_FIELD, this.errorTexts[amountToPay]);
    return undefined;
  }
}
