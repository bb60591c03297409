import { Injectable } from '@angular/core';
import { UNITED_STATES } from '../../core/country-and-shipping-ids';
import { ShippingMethod } from '../../core/records/shipping';
import {
  Declaration,
  defaultDeclaration,
  emptyDeclaration,
  totalDeclared,
  withDeclaredPercent,
  withDeclaredValue,
} from './customs/declaration';
import { Parcel } from './customs/parcel';
import { TaxCodes, taxCodesOf } from './customs/tax-codes';
import { TaxCodeField, taxCodeFields, taxCodesToSend } from './customs/tax-numbers';
import { ShippingMethodNeedInfo } from './need-info';
import { Shipment } from './summary/order-summary';

/** Texts and values that the customer enters for customs, for their forwarder and for the shop. */
export interface InvoiceInfo extends Declaration, TaxCodes {
  companyName: string;
  agentName: string;
  agentPhone: string;
  agentEmail: string;
  orderRemark: string;
}

/** Above this declared value, customs of the United States require the name of the company. */
const COMPANY_REQUIRED_ABOVE_USD = 2500;

const noTaxCodes: TaxCodes = { mainTaxCode: '', anotherTaxCode: '' };

const emptyInvoiceInfo: InvoiceInfo = {
  ...emptyDeclaration,
  ...noTaxCodes,
  companyName: '',
  agentName: '',
  agentPhone: '',
  agentEmail: '',
  orderRemark: '',
};

/** The chosen shipping method with its customs declaration, and what the customer has entered for it. */
@Injectable()
export class ShippingChoice {
  /** Undefined until the methods for the current address are loaded. */
  needInfo?: ShippingMethodNeedInfo;
  checkedShippingMethod?: ShippingMethod;
  /** Never replaced, since the form fields write into this object. */
  readonly invoiceInfo: InvoiceInfo = { ...emptyInvoiceInfo };
  /** Whether the customer has just chosen free shipping that charges a fee for overweight. */
  isShowShippingTip = false;

  /** Address id, currency and tax numbers of the last `applyNeedInfo()`. */
  private previous = { id: -1 as number | undefined, currencyId: 0, ...noTaxCodes };
  /** Declared value that the customer has typed for this method, if it was not a percentage. */
  private typedValue?: number;

  /**
   * Takes over newly loaded data. If the address is the same, keeps the method, the declaration and the entered texts. Otherwise
   * chooses the method that the server proposes.
   */
  applyNeedInfo(needInfo: ShippingMethodNeedInfo): void {
    const { address, currency, shippingMethodList: methods } = needInfo;
    const { id, companyName = '' } = address;
    const codes = taxCodesOf(address);
    const isSameAddress = id === this.previous.id;
    const hasSameCodes =
      isSameAddress &&
      codes.mainTaxCode === this.previous.mainTaxCode &&
      codes.anotherTaxCode === this.previous.anotherTaxCode;
    const value = currency.id === this.previous.currencyId ? this.typedValue : undefined;
    this.needInfo = needInfo;
    this.previous = { id, currencyId: currency.id, ...codes };
    if (!isSameAddress) this.invoiceInfo.companyName = companyName;
    if (!hasSameCodes) Object.assign(this.invoiceInfo, codes);
    const current =
      isSameAddress && methods.find(({ deliveryId }) => deliveryId === this.checkedShippingMethod?.deliveryId);
    const proposed = methods.find((method) => method.status.checked && canBeChosen(method));
    const method = current && canBeChosen(current) ? current : proposed;
    const percent = this.invoiceInfo.goodsValuePercent;
    this.setMethod(method);
    if (!method || method !== current) return;
    if (value === undefined) this.updateDeclaration(withDeclaredPercent, percent);
    else this.declareValue(value);
  }

  /** Chooses the method, with its default declaration. Does nothing if it can't be chosen. */
  clickSelectShippingMethod(method: ShippingMethod): void {
    if (method.deliveryId === this.checkedShippingMethod?.deliveryId || !canBeChosen(method)) return;
    this.setMethod(method);
    this.isShowShippingTip = !!method.status.freeShipping && (method.overWeightFee ?? 0) > 0;
  }

  /** Sets the method, and replaces the declaration with the default of the method. */
  private setMethod(method: ShippingMethod | undefined): void {
    this.checkedShippingMethod = method;
    this.isShowShippingTip = false;
    this.typedValue = undefined;
    if (method) this.applyDeclaration(defaultDeclaration(this.needInfo!, method));
  }

  /** The order as customs see it. Undefined until a method is chosen. */
  get parcel(): Parcel | undefined {
    const { needInfo, checkedShippingMethod, invoiceInfo } = this;
    return needInfo && checkedShippingMethod
      ? new Parcel(needInfo, checkedShippingMethod, invoiceInfo.goodsValuePercent)
      : undefined;
  }

  get shipment(): Shipment | undefined {
    const { parcel, invoiceInfo } = this;
    return parcel && { parcel, declaration: invoiceInfo, codes: taxCodesToSend(parcel, invoiceInfo) };
  }

  get taxCodeFields(): TaxCodeField[] {
    return this.parcel ? taxCodeFields(this.parcel, this.invoiceInfo) : [];
  }

  /** Whether only companies may use the chosen method. */
  get needsCompanyForMethod(): boolean {
    return !!this.checkedShippingMethod?.clue.showRmCompTip;
  }

  /** Whether customs of the United States require the name of the company for this declared value. */
  get needsCompanyForCustoms(): boolean {
    const { parcel, needInfo } = this;
    if (!parcel || this.needsCompanyForMethod || parcel.isFreeDuty || parcel.isPickedUp || parcel.isForCompany) {
      return false;
    }
    return (
      parcel.goesTo(UNITED_STATES) &&
      totalDeclared(this.invoiceInfo) / needInfo!.currency.rate > COMPANY_REQUIRED_ABOVE_USD
    );
  }

  /** Declares a value to customs. Text that is not a number counts as 0. */
  declareValue(typed: string | number): void {
    this.typedValue = Number(typed);
    this.updateDeclaration(withDeclaredValue, this.typedValue);
  }

  /** Declares a percentage of the price of the goods to customs. Text that is not a number counts as 0. */
  declarePercent(typed: string): void {
    this.typedValue = undefined;
    this.updateDeclaration(withDeclaredPercent, Number(typed));
  }

  private updateDeclaration(compute: typeof withDeclaredValue, requested: number): void {
    const { needInfo, checkedShippingMethod, invoiceInfo } = this;
    if (needInfo && checkedShippingMethod) {
      this.applyDeclaration(compute(invoiceInfo, requested, needInfo, checkedShippingMethod));
    }
  }

  private applyDeclaration(declaration: Declaration): void {
    Object.assign(this.invoiceInfo, { raisedBy: undefined }, declaration);
  }
}

export const canBeChosen = ({ status }: ShippingMethod): boolean => !status.poBoxDisabled && !status.embargo;
