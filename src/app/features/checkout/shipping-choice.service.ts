import { Injectable } from '@angular/core';
import { UNITED_STATES } from '../../core/country-and-shipping-ids';
import { ShippingMethod } from '../../core/records/shipping';
import { ClientInfo } from '../../core/session/client-info';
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

/** What the customer enters for the customs invoice, for their forwarder and for the shop. */
export interface InvoiceInfo extends Declaration, TaxCodes {
  companyName: string;
  agentName: string;
  agentPhone: string;
  agentEmail: string;
  orderRemark: string;
}

/** Customs of the United States require a company name above this declared value. */
const COMPANY_REQUIRED_ABOVE_USD = 2500;

const noTaxCodes: TaxCodes = { mainTaxCode: '', anotherTaxCode: '' };

const emptyInvoiceInfo: Omit<InvoiceInfo, 'orderRemark'> = {
  ...emptyDeclaration,
  ...noTaxCodes,
  companyName: '',
  agentName: '',
  agentPhone: '',
  agentEmail: '',
};

/** The chosen shipping method, and what the customer has entered for it. */
@Injectable()
export class ShippingChoice {
  /** Data of the order. Undefined until it is loaded for the current address. */
  needInfo?: ShippingMethodNeedInfo;
  checkedShippingMethod?: ShippingMethod;
  /** Never replaced, since the form fields write into this object. */
  readonly invoiceInfo: InvoiceInfo = {
    ...emptyInvoiceInfo,
    // kept in the session, since customers return to the cart for more
    get orderRemark() {
      return ClientInfo.instance.orderRemark;
    },
    set orderRemark(text) {
      ClientInfo.instance.orderRemark = text;
    },
  };
  /** Whether to show the tip on extra costs: the customer has just chosen free shipping with a fee for overweight. */
  isShowShippingTip = false;

  /** Address id, company, currency and saved tax numbers of the previously loaded data. */
  private previous = { id: -1 as number | undefined, companyName: '', currencyId: 0, ...noTaxCodes };
  /** Declared value that the customer has typed for this method, if it was not a percentage. */
  private typedValue?: number;

  /**
   * Takes over newly loaded data. Keeps the chosen shipping method and the declared value if the address is the same and the
   * method is still available. Otherwise selects the method that the server proposes. Also takes over a changed company name
   * and changed tax numbers.
   */
  applyOrderData(orderData: ShippingMethodNeedInfo): void {
    const { address, currency, shippingMethodList: methods } = orderData;
    const { id, companyName = '' } = address;
    const codes = taxCodesOf(address);
    const isSameAddress = id === this.previous.id;
    const hasSameCodes =
      isSameAddress &&
      codes.mainTaxCode === this.previous.mainTaxCode &&
      codes.anotherTaxCode === this.previous.anotherTaxCode;
    const valueToKeep = currency.id === this.previous.currencyId ? this.typedValue : undefined;
    this.needInfo = orderData;
    if (!isSameAddress || companyName !== this.previous.companyName) this.invoiceInfo.companyName = companyName;
    this.previous = { id, companyName, currencyId: currency.id, ...codes };
    if (!hasSameCodes) Object.assign(this.invoiceInfo, codes);
    const current =
      isSameAddress && methods.find(({ deliveryId }) => deliveryId === this.checkedShippingMethod?.deliveryId);
    const proposed = methods.find((method) => method.status.checked && canBeChosen(method));
    const method = current && canBeChosen(current) ? current : proposed;
    const percentToKeep = this.invoiceInfo.goodsValuePercent;
    this.setMethod(method);
    if (!method || method !== current) return;
    if (valueToKeep === undefined) this.updateDeclaration(withDeclaredPercent, percentToKeep);
    else this.declareValue(valueToKeep);
  }

  /** Chooses another shipping method, if it is available, with its default declaration. May show a tip on extra costs. */
  clickSelectShippingMethod(method: ShippingMethod): void {
    if (method.deliveryId === this.checkedShippingMethod?.deliveryId || !canBeChosen(method)) return;
    this.setMethod(method);
    this.isShowShippingTip = !!method.status.freeShipping && (method.overWeightFee ?? 0) > 0;
  }

  /**
   * Sets the shipping method and applies its default declaration. Without a method, only clears the method, the typed value
   * and the tip.
   */
  private setMethod(method: ShippingMethod | undefined): void {
    this.checkedShippingMethod = method;
    this.isShowShippingTip = false;
    this.typedValue = undefined;
    if (method) this.applyDeclaration(defaultDeclaration(this.needInfo!, method));
  }

  get parcel(): Parcel | undefined {
    const { needInfo: orderData, checkedShippingMethod: method, invoiceInfo } = this;
    return orderData && method ? new Parcel(orderData, method, invoiceInfo.goodsValuePercent) : undefined;
  }

  get shipment(): Shipment | undefined {
    const { parcel, invoiceInfo } = this;
    return parcel && { parcel, declaration: invoiceInfo, taxCodes: taxCodesToSend(parcel, invoiceInfo) };
  }

  get taxCodeFields(): TaxCodeField[] {
    return this.parcel ? taxCodeFields(this.parcel, this.invoiceInfo) : [];
  }

  /** Whether only companies may use the chosen method. */
  get needsCompanyForMethod(): boolean {
    return !!this.checkedShippingMethod?.clue.showRmCompTip;
  }

  /**
   * Whether customs of the United States require a company name, and the address has none. False if the shipping method
   * requires one anyway.
   */
  get needsCompanyForCustoms(): boolean {
    const { parcel, needInfo: orderData } = this;
    if (!parcel || this.needsCompanyForMethod || parcel.isFreeDuty || parcel.isPickedUp || parcel.isForCompany) {
      return false;
    }
    return (
      parcel.goesTo(UNITED_STATES) &&
      totalDeclared(this.invoiceInfo) / orderData!.currency.rate > COMPANY_REQUIRED_ABOVE_USD
    );
  }

  /** Declares this value of the goods to customs, within the allowed limits. Text that is not a number counts as 0. */
  declareValue(typed: string | number): void {
    this.typedValue = Number(typed);
    this.updateDeclaration(withDeclaredValue, this.typedValue);
  }

  /** Like `declareValue()`, with a percentage of the price of the goods. */
  declarePercent(typed: string): void {
    this.typedValue = undefined;
    this.updateDeclaration(withDeclaredPercent, Number(typed));
  }

  /** Replaces the declaration with the one that `compute` returns for the requested value or percentage. */
  private updateDeclaration(compute: typeof withDeclaredValue, requested: number): void {
    const { needInfo: orderData, checkedShippingMethod: method, invoiceInfo } = this;
    if (orderData && method) {
      this.applyDeclaration(compute(invoiceInfo, requested, orderData, method));
    }
  }

  private applyDeclaration(declaration: Declaration): void {
    // removes an old `appliedMinimum` if the new declaration has none
    Object.assign(this.invoiceInfo, { appliedMinimum: undefined }, declaration);
  }
}

/** Whether the method is available and delivers to the address. Some don't deliver to P.O. boxes. */
export const canBeChosen = ({ status }: ShippingMethod): boolean => !status.poBoxDisabled && !status.embargo;
