import { Component, EventEmitter, Input, Output } from '@angular/core';
import { Currency } from '../../../core/records/session';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { proposedAmount } from '../amounts/amount-to-pay';
import { MaxAmountTipPage } from './max-amount-tip.component';

/** Name of the amount field, by which the panels set its error message. */
export const PART_AMOUNT_FIELD = 'partPayAmount';

/** Field for the amount to pay now. Default: as much as possible. A notice explains the maximum if more is due. */
@Component({
  selector: 'page-part-payment',
  imports: [AppSharedModule, FieldComponent, MaxAmountTipPage],
  template: `
    @if (stillNeedPayAmount > maxAmount) {
      <page-max-amount-tip [maxAmount]="maxAmount" [tipCommonCurr]="tipCommonCurr" [isPaypal]="isPaypal" />
    }
    <zv-field
      [name]="name"
      [kind]="tipCommonCurr.scale ? 'number' : 'amount'"
      [label]="'Please input the amount you want to pay' | zvlabel"
      enterKey="done"
      [unit]="tipCommonCurr.code"
      [value]="partPayAmountStr"
      (valueChange)="partPayAmountChange.emit($event)"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PartPaymentPage {
  @Input({ required: true }) stillNeedPayAmount!: number;
  @Input({ required: true }) maxAmount!: number;
  /** Currency of all amounts. */
  @Input({ required: true }) tipCommonCurr!: Currency;
  /** Whether the notice is about PayPal, not about cards. */
  @Input() isPaypal = false;
  /** Undefined until the customer has typed. */
  @Input() partPayAmount?: string;
  @Output() readonly partPayAmountChange = new EventEmitter<string>();

  readonly name = PART_AMOUNT_FIELD;

  get partPayAmountStr(): string {
    const { stillNeedPayAmount: due, maxAmount: max, tipCommonCurr: currency } = this;
    return this.partPayAmount ?? proposedAmount({ due, max, currency });
  }
}
