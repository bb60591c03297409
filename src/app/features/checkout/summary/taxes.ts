import { CANARY_ISLANDS, NORWAY, TAX_COLLECTING_METHOD, UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { LocalAmount, UsdAmount } from '../../../core/money/amount-types';
import { round } from '../../../core/money/round';
import { Declaration } from '../customs/declaration';
import { includesId, Parcel } from '../customs/parcel';
import { TaxCodes } from '../customs/tax-codes';

export interface Vat {
  percent: number;
  amount: LocalAmount;
}

/** Returns the value-added tax that the shop collects on the order, if any. */
export function vatOf(parcel: Parcel, declaration: Declaration, taxCodes: TaxCodes): Vat | undefined {
  if (parcel.isFreeDuty || parcel.isPickedUp) return undefined;
  const { goodsValue, freightValue, includeShippingFee } = declaration;
  // this shipping method charges 15 % for every address
  if (parcel.usesMethod(TAX_COLLECTING_METHOD)) return toVat(goodsValue, 0.15);

  const { orderData, method } = parcel;
  // `rate` converts US dollars to the currency of the threshold. For goods above it, the carrier collects the tax
  const setting = orderData.totalPrice.invoiceSetting;
  // false also if the setting has no threshold
  const isTaxedByShop =
    !!setting && round((goodsValue / orderData.currency.rate) * (setting.rate ?? 0), 2) <= setting.lowerThanAmount;
  if (!isTaxedByShop) return undefined;
  // for Norway, the second tax number counts. `deliveryIds` are the methods without tax for companies
  const code = parcel.goesTo(NORWAY) ? taxCodes.anotherTaxCode : taxCodes.mainTaxCode;
  const isExempt =
    (parcel.isForCompany && includesId(setting.deliveryIds, method.deliveryId)) ||
    (code && (setting.taxCodeAvoidVat || includesId(setting.taxAvoidVatDeliveryIds, method.deliveryId))) ||
    (parcel.goesTo(CANARY_ISLANDS) && !parcel.isCarriedBy('upsDirect'));
  // `feePercent` is a fraction, despite its name
  return isExempt ? undefined : toVat(goodsValue + (includeShippingFee ? freightValue : 0), setting.feePercent ?? 0);
}

/** @param fraction 0.2 for 20 % */
const toVat = (value: LocalAmount, fraction: number): Vat => ({
  percent: round(100 * fraction, 2),
  amount: Math.max(0, round(value * fraction, 2)),
});

/**
 * Returns the taxes of the shipping method besides the value-added tax, if any. They are only due if `vatOf()` returns a tax,
 * which the caller must check.
 */
export function otherTaxesOf({ method, orderData }: Parcel): LocalAmount | undefined {
  const setting = method.vatOtherFeeSettings;
  // -1 means all methods
  if (!setting || !(includesId(setting.deliveryIds, -1) || includesId(setting.deliveryIds, method.deliveryId)))
    return undefined;
  const { id, rate: localPerUsd, scale } = orderData.currency;
  if (setting.currencyId === id) return setting.fee;
  return round(round(localPerUsd * round(method.otherTaxFees ?? 0, 2), 2), scale);
}

/** Returns Australia's goods and services tax: 10 % of goods and shipping after the coupon, or 0 if no tax is due. */
export function gstOf(parcel: Parcel, taxCodes: TaxCodes, coupon: LocalAmount): LocalAmount {
  const { orderData, method } = parcel;
  const {
    productAmount: goodsUsd,
    togetherFreight: isShippedTogether,
    totalPrice: amounts,
    gstStatus: hasGst,
  } = orderData;
  const goods = isShippedTogether ? amounts.needPayProductAmount : orderData.productAmountRate;
  // in Australia, these are the number and the name of a business
  const isBusiness = !!(taxCodes.mainTaxCode || taxCodes.anotherTaxCode);
  const isSmall = round(goodsUsd * (amounts.audRate ?? 0), 0) < 1000;
  if (!hasGst || parcel.isFreeDuty || parcel.isPickedUp || isBusiness || !isSmall) return 0;
  return Math.max(0, round(0.1 * (goods + method.fee - coupon), 2));
}

/** Returns the duty that the shop collects on small packages to the United States, if any. */
export function packageDutyOf(parcel: Parcel): UsdAmount | undefined {
  const setting = parcel.orderData.usaTariffSetting;
  const isDue =
    setting?.openSmallPackageDuty &&
    !parcel.isFreeDuty &&
    parcel.goesTo(UNITED_STATES) &&
    includesId(setting.smallPackageDutyShippingIds, parcel.method.deliveryId);
  if (!isDue) return undefined;
  const { smallPackageDutyRate = 0, smallPackageDutyFee = 0 } = setting;
  return round(parcel.declaredUsd, 2) * smallPackageDutyRate + Number(smallPackageDutyFee);
}
