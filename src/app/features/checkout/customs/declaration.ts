import { EU_SHIPPING_METHODS, GERMANY, SLOVENIA } from '../../../core/country-and-shipping-ids';
import { LocalAmount } from '../../../core/money/amount-types';
import { round } from '../../../core/money/round';
import { ShippingMethod } from '../../../core/records/shipping';
import { ShippingMethodNeedInfo } from '../need-info';
import { Parcel } from './parcel';

/** The value of the goods and the shipping that is declared to customs. */
export interface Declaration {
  goodsValue: LocalAmount;
  /** In percent of the price of the goods. */
  goodsValuePercent: number;
  freightValue: LocalAmount;
  /** In percent of the shipping cost. */
  freightValuePercent: number;
  /** Whether customs also count the value of the shipping. */
  includeShippingFee: boolean;
  /** The minimum that has replaced a lower value: that of the shipping method or of the European Union. */
  appliedMinimum?: 'method' | 'union';
}

export const emptyDeclaration: Declaration = {
  goodsValue: 0,
  goodsValuePercent: 0,
  freightValue: 0,
  freightValuePercent: 0,
  includeShippingFee: false,
};

const EU_MIN_DECLARED_USD = 50;

const percentOf = (part: number, whole: number) => (whole > 0 ? Math.min(100, round((100 * part) / whole, 2)) : 0);

/** Returns the declaration that the shipping method proposes, raised to the minimum of the European Union if necessary. */
export function defaultDeclaration(orderData: ShippingMethodNeedInfo, method: ShippingMethod): Declaration {
  const { goodsValue = 0, shippingValue = 0, ...defaults } = method.defaultInvoice ?? {};
  const goodsPercent = Math.min(100, defaults.goodsValuePercent || percentOf(goodsValue, orderData.productAmountRate));
  const proposed = {
    goodsValue,
    goodsValuePercent: goodsPercent,
    freightValue: shippingValue,
    freightValuePercent: Math.min(100, defaults.shippingValuePercent || percentOf(shippingValue, method.fee)),
    // `feeOnMethod` contains ids, each between commas
    includeShippingFee:
      !!defaults.includeShippingFee || !!orderData.invoice.feeOnMethod?.includes(`,${method.deliveryId},`),
  };
  return goodsValue < euMinimum(orderData, method)
    ? withDeclaredValue(proposed, goodsValue, orderData, method)
    : proposed;
}

/**
 * Returns the declaration with the requested value, kept within the limits. `appliedMinimum` tells which minimum has raised
 * it, if any.
 */
export function withDeclaredValue(
  declaration: Declaration,
  requested: LocalAmount,
  orderData: ShippingMethodNeedInfo,
  method: ShippingMethod,
): Declaration {
  if (!orderData.productAmountRate) return declaration;
  const value = Math.min(requested || 0, orderData.productAmountRate);
  const euMin = euMinimum(orderData, method);
  const methodMin = Math.min(method.defaultInvoice?.minPrice ?? 0, orderData.productAmountRate);
  const minimum = Math.max(euMin, methodMin);
  const appliedMinimum = value >= minimum ? undefined : euMin > methodMin ? 'union' : 'method';
  return { ...declaration, ...toDeclaredValue(Math.max(value, minimum), orderData), appliedMinimum };
}

/** Like `withDeclaredValue()`, with a percentage of the price of the goods. */
export function withDeclaredPercent(
  declaration: Declaration,
  percent: number,
  orderData: ShippingMethodNeedInfo,
  method: ShippingMethod,
): Declaration {
  return withDeclaredValue(declaration, ((percent || 0) / 100) * orderData.productAmountRate, orderData, method);
}

/** Returns the value, rounded to the decimals of the currency, and its percentage of the price of the goods. */
function toDeclaredValue(value: LocalAmount, { productAmountRate: goodsPrice, currency }: ShippingMethodNeedInfo) {
  return {
    goodsValue: round(value, currency.scale),
    goodsValuePercent: percentOf(value, goodsPrice),
  };
}

/**
 * Returns the lowest value that may be declared in the European Union for `EU_SHIPPING_METHODS`, at most the price of the
 * goods. Returns 0 for other methods and countries.
 */
export function euMinimum(orderData: ShippingMethodNeedInfo, method: ShippingMethod): LocalAmount {
  const hasMinimum =
    EU_SHIPPING_METHODS.includes(method.deliveryId) &&
    orderData.allKindsOfId.euCountry.includes(orderData.address.countryId ?? 0);
  return hasMinimum
    ? Math.min(round(EU_MIN_DECLARED_USD * orderData.currency.rate, 2), orderData.productAmountRate)
    : 0;
}

/** Whether the full price must be declared: for `EU_SHIPPING_METHODS` to Germany and Slovenia, unless shipping is free. */
export const mustDeclareRealValue = (parcel: Parcel): boolean =>
  parcel.usesMethod(...EU_SHIPPING_METHODS) && parcel.goesTo(GERMANY, SLOVENIA) && !parcel.method.status.freeShipping;

/** Returns the declared value of the goods, plus shipping if customs count that too. */
export const totalDeclared = ({ goodsValue, freightValue, includeShippingFee }: Declaration): LocalAmount =>
  Math.max(0, goodsValue + (includeShippingFee ? freightValue : 0));
