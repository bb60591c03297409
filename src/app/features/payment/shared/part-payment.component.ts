import { Component, EventEmitter, Input, Output } from '@angular/core';
import { Currency } from '../../../core/records/session';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { proposedAmount } from '../amounts/amount-to-pay';

/** Name of the amount field, by which the panels set its error message. */
export const PART_AMOUNT_FIELD = 'partPayAmount';

/** Field for the amount to pay now. Default: as much as possible. */
@Component({
  selector: 'page-part-payment',
  imports: [AppSharedModule, FieldComponent],
  template: `
    <zv-field
      [name]="name"
      kind="number"
      [label]="'Please input the amount you want to pay' | zvlabel"
      enterKey="done"
      [unit]="tipCommonCurr.code"
      [value]="partPayAmountStr"
      (valueChange)="partPayAmountChange.emit($event)"
    />
  `,
})
export class PartPaymentPage {
  @Input({ required: true }) stillNeedPayAmount!: number;
  @Input({ required: true }) maxAmount!: number;
  /** Currency of all amounts. */
  @Input({ required: true }) tipCommonCurr!: Currency;
  /** Undefined until the customer has typed. */
  @Input() partPayAmount?: string;
  @Output() readonly partPayAmountChange = new EventEmitter<string>();

  readonly name = PART_AMOUNT_FIELD;

  get partPayAmountStr(): string {
    const { stillNeedPayAmount: due, maxAmount: max, tipCommonCurr: currency } = this;
    return this.partPayAmount ?? proposedAmount({ due, max, currency });
  }
}
