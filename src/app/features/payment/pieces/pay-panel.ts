import { Directive, inject } from '@angular/core';
import { Local } from '../../../core/money/units';
import { PaymentRest } from '../../../core/rest/payment-rest';
import { FormPage } from '../../../shared/form/form-page';
import { asksForAmount, Portion, PortionMistake, portionOf, proposedAmount, Terms } from '../amounts/portion';
import { PaymentDesk } from '../payment-desk.service';
import { PaymentRun } from '../payment-run.service';
import { PART_AMOUNT } from './part-payment.component';

/** What stands under the list of methods for the chosen one, where money is paid at once. */
@Directive()
export abstract class PayPanel extends FormPage {
  readonly desk = inject(PaymentDesk);
  readonly run = inject(PaymentRun);
  protected readonly rest = inject(PaymentRest);
  private entry?: { text?: string; due: Local };

  abstract get terms(): Terms;
  protected abstract readonly complaints: Record<PortionMistake, string>;

  /** The amount that the customer typed. It was meant for what was due then: of the rest she is asked anew. */
  get typed(): string | undefined {
    return this.entry?.due === this.terms.due ? this.entry.text : undefined;
  }

  set typed(text: string | undefined) {
    this.entry = { text, due: this.terms.due };
  }

  get asksForAmount(): boolean {
    return asksForAmount(this.terms);
  }

  get isAboveMost(): boolean {
    return this.terms.due > this.terms.most;
  }

  /** What to pay now; nothing when the field says why not. */
  protected portion(): Portion | undefined {
    const portion = portionOf(this.terms, this.typed ?? proposedAmount(this.terms));
    if (typeof portion !== 'string') return portion;
    this.complain(PART_AMOUNT, this.complaints[portion]);
    return undefined;
  }
}
