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

  /** Ids of address and country, company, currency and saved tax numbers of the previously loaded data. */
  private previous = { addressKey: '', companyName: '', currencyId: 0, ...noTaxCodes };
  /** Whether the customer has chosen the shipping method, or typed something for it. If not, it is the server's proposal. */
  private isMethodChosen = false;
  /** What the customer has typed for this method: the declared value, or its percentage. */
  private typed?: { value?: number };

  /**
   * Takes over newly loaded data. Selects the method that the server proposes, with its declaration. Keeps what the customer
   * has chosen and typed, if the address is still the same and the method available. Also takes over a changed company name
   * and changed tax numbers.
   */
  applyOrderData(orderData: ShippingMethodNeedInfo): void {
    const { address, currency, shippingMethodList: methods } = orderData;
    const { id, countryId, companyName = '' } = address;
    const codes = taxCodesOf(address);
    const addressKey = `${id} ${countryId}`;
    const isSameAddress = addressKey === this.previous.addressKey;
    const hasSameCodes =
      isSameAddress &&
      codes.mainTaxCode === this.previous.mainTaxCode &&
      codes.anotherTaxCode === this.previous.anotherTaxCode;
    const isSameCurrency = currency.id === this.previous.currencyId;
    this.needInfo = orderData;
    if (!isSameAddress || companyName !== this.previous.companyName) this.invoiceInfo.companyName = companyName;
    this.previous = { addressKey, companyName, currencyId: currency.id, ...codes };
    if (!hasSameCodes) Object.assign(this.invoiceInfo, codes);
    const { checkedShippingMethod: previousMethod, typed } = this;
    const current = isSameAddress
      ? methods.find((method) => method.deliveryId === previousMethod?.deliveryId && canBeChosen(method))
      : undefined;
    const proposed = methods.find((method) => method.status.checked && canBeChosen(method));
    this.isMethodChosen &&= !!current;
    const method = this.isMethodChosen ? current : (proposed ?? current);
    const percent = this.invoiceInfo.goodsValuePercent;
    this.setMethod(method);
    if (!typed || !current) return;
    if (typed.value !== undefined && isSameCurrency) this.declareValue(typed.value);
    else this.declarePercent(percent);
  }

  /** Chooses another shipping method, if it is available, with its default declaration. May show a tip on extra costs. */
  clickSelectShippingMethod(method: ShippingMethod): void {
    if (!canBeChosen(method)) return;
    this.isMethodChosen = true;
    if (method.deliveryId === this.checkedShippingMethod?.deliveryId) return;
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
    this.typed = undefined;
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
    const value = Number(typed);
    this.typed = { value };
    this.updateDeclaration(withDeclaredValue, value);
  }

  /** Like `declareValue()`, with a percentage of the price of the goods. */
  declarePercent(typed: string | number): void {
    this.typed = {};
    this.updateDeclaration(withDeclaredPercent, Number(typed));
  }

  /** Replaces the declaration with the one that `compute` returns for the requested value or percentage. */
  private updateDeclaration(compute: typeof withDeclaredValue, requested: number): void {
    this.isMethodChosen = true;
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
