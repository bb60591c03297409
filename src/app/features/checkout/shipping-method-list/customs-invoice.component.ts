import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { INDIA, SWITZERLAND } from '../../../core/country-and-shipping-ids';
import { formatMoney } from '../../../core/money/format-money';
import { ShippingMethod } from '../../../core/records/shipping';
import { ClientInfo } from '../../../core/session/client-info';
import { openHelpPage } from '../../../core/util/help-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { euMinimum, mustDeclareRealValue, totalDeclared } from '../customs/declaration';
import { owesUsDuty, usDutyEstimate } from '../customs/us-duty';
import { ShippingChoice } from '../shipping-choice.service';
import { packageDutyOf } from '../summary/taxes';

const CHARS_LEFT_TEXTS: Record<string, string> = {
  en: '({0} characters left)',
  de: '(Noch {0} Zeichen)',
  es: '({0} caracteres restantes)',
  fr: '({0} caractères restent)',
  it: '(resta {0} caratteri)',
  jp: '残り {0} 文字',
  ru: '({0} символов остается)',
};
const MAX_REMARK_LENGTH = 400;

/** Card for the customs declaration and for a comment to the shop. */
@Component({
  selector: 'app-customs-invoice',
  imports: [AppSharedModule, FieldComponent],
  templateUrl: './customs-invoice.component.html',
  styleUrl: './customs-invoice.component.css',
  host: { class: 'zv-part' },
})
export class CustomsInvoiceComponent {
  @Input({ required: true }) method!: ShippingMethod;
  @Input() isOpen = true;
  @Output() readonly isOpenChange = new EventEmitter<boolean>();

  // stays empty without a checkout
  readonly choice = inject(ShippingChoice, { optional: true }) ?? new ShippingChoice();
  readonly session = ClientInfo.instance;
  /** The long note shows two lines until it is open. */
  isNoteOpen = false;

  /** Text in the field that is being edited. */
  private typed: { value?: string; percent?: string } = {};

  get needsDeclaration(): boolean {
    return !this.method.status.freeDuty && !this.choice.parcel?.isPickedUp;
  }

  get showUSATip(): boolean {
    const { parcel } = this.choice;
    return !!parcel && owesUsDuty(parcel);
  }

  /** Estimated duty of the United States, in US dollars. */
  get usaMoney(): number {
    return usDutyEstimate(this.choice.parcel!);
  }

  /** Duty that the shop collects, in US dollars. */
  get smallPackageDutyMoney(): number | undefined {
    return this.choice.parcel && packageDutyOf(this.choice.parcel);
  }

  /** Tip that the real value, or at least the minimum of the EU, must be declared. */
  get unionTip(): string | undefined {
    const { parcel, needInfo: orderData, invoiceInfo } = this.choice;
    const { deliveryName } = this.method;
    if (parcel && mustDeclareRealValue(parcel)) {
      return 'If choose {0}, we have to declare the real value for shipping invoice. If you want lower value to be declared, please kindly choose other shipping methods.'.zvtranslate(
        deliveryName,
      );
    }
    if (!orderData || invoiceInfo.appliedMinimum !== 'union') return undefined;
    return 'If choose {0}, the declared value of the product cannot be less than {1}.If you want lower value to be declared, please kindly choose other shipping methods'.zvtranslate(
      deliveryName,
      formatMoney(euMinimum(orderData, this.method)),
    );
  }

  /** Tip that the declared value was raised to the minimum of the shipping method. */
  get minDeclareTip(): string | undefined {
    if (this.choice.invoiceInfo.appliedMinimum !== 'method') return undefined;
    return 'Please declare no less than{0}'.zvtranslate(` ${formatMoney(this.choice.invoiceInfo.goodsValue)}`);
  }

  get isToIndia(): boolean {
    return !!this.choice.parcel?.goesTo(INDIA);
  }

  /** Whether the goods are taxed in Switzerland: from 62 francs on. */
  get showCHFTip(): boolean {
    const { parcel, needInfo: orderData } = this.choice;
    return !!parcel?.goesTo(SWITZERLAND) && parcel.declaredUsd * (orderData?.totalPrice.chfRate ?? 0) >= 62;
  }

  get calTotalInvoiceVal(): number {
    return totalDeclared(this.choice.invoiceInfo);
  }

  get commentCharsLeft(): string {
    const left = Math.max(0, MAX_REMARK_LENGTH - this.choice.invoiceInfo.orderRemark.length);
    return (CHARS_LEFT_TEXTS[this.session.lang] ?? CHARS_LEFT_TEXTS['en']).replace('{0}', String(left));
  }

  get goodsValue(): string {
    return this.typed.value ?? String(this.choice.invoiceInfo.goodsValue);
  }

  set goodsValue(typed: string) {
    this.typed = { value: typed };
  }

  get goodsValuePercent(): string {
    return this.typed.percent ?? String(this.choice.invoiceInfo.goodsValuePercent);
  }

  set goodsValuePercent(typed: string) {
    this.typed = { percent: typed };
  }

  /** Declares the typed value or percentage, and updates the other field. */
  blurCalInvoice(): void {
    const { value, percent } = this.typed;
    this.typed = {};
    if (value !== undefined) this.choice.declareValue(value);
    if (percent !== undefined) this.choice.declarePercent(percent);
  }

  handleFold(): void {
    this.isOpenChange.emit(!this.isOpen);
  }

  toDutyHelp(): void {
    openHelpPage('duties');
  }

  toSwissHelp(): void {
    openHelpPage('swissDuties');
  }
}
