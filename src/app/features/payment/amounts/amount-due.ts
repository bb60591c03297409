import Big from 'big.js';
import { LocalAmount, UsdAmount } from '../../../core/money/amount-types';
import { MoneyUtils } from '../../../core/money/money-utils';
import { round } from '../../../core/money/round';
import { CouponOption } from '../../../core/records/coupon';
import { PaymentCenterInfo } from '../../../core/records/payment';
import { CommonUtils } from '../../../core/util/common-utils';

export interface Credits {
  coupon?: Pick<CouponOption, 'couponCode' | 'couponValueUsd'>;
  isUseCash: boolean;
}

/** Amount left to pay (`usd` and `local`), and rows of the summary. Local amounts are in the order's currency. */
export interface AmountDue {
  usd: UsdAmount;
  local: LocalAmount;
  orderTotal: LocalAmount;
  /** Value of the chosen coupon plus the coupon that was redeemed with the order. */
  coupon: LocalAmount;
  gst: LocalAmount;
  vat: LocalAmount;
  /** VAT, or GST if there is no VAT. */
  taxUsd: UsdAmount;
}

interface Taxes {
  gst: UsdAmount;
  vat: UsdAmount;
}

const GST_RATE = 0.1;
/** Shipping method for which the VAT is not recalculated. */
const FIXED_VAT_DELIVERY_ID = 113;

/** Returns what is left to pay after the credits, and the amounts for the summary. A coupon also changes the taxes. */
export function amountDue(info: PaymentCenterInfo, { coupon, isUseCash }: Credits): AmountDue {
  const { appCurrency: currency, orderAmount, needToPayAmount, cashAccount } = info;
  const loadedTaxes: Taxes = { gst: orderAmount.gst ?? 0, vat: orderAmount.ukVat ?? 0 };
  const couponUsd = coupon?.couponValueUsd ?? 0;
  const taxes = couponUsd > 0 ? taxesWithCoupon(couponUsd, info, loadedTaxes) : loadedTaxes;
  const cash = isUseCash ? Math.max(0, cashAccount?.balance ?? 0) : 0;

  const asLocal = (usd: UsdAmount): LocalAmount => MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);
  const asUsd = (usd: UsdAmount): UsdAmount => usd;
  /**
   * Returns `amount` with `taxes` in place of `loadedTaxes`, less the credits, but at least 0. Converts each part by
   * itself, so that the sum matches the rows on the screen.
   */
  const remaining = (amount: UsdAmount, convert: (usd: UsdAmount) => number, ...credits: UsdAmount[]) => {
    const total = new Big(convert(amount)).plus(convert(taxes.gst)).plus(convert(taxes.vat));
    const rest = [loadedTaxes.gst, loadedTaxes.vat, ...credits].reduce((sum, part) => sum.minus(convert(part)), total);
    return Math.max(0, rest.toNumber());
  };

  const usd = round(remaining(needToPayAmount, asUsd, couponUsd, cash), 2);
  const local = round(remaining(needToPayAmount, asLocal, couponUsd, cash), currency.scale);
  return {
    usd,
    // a tiny amount must not be 0 in one currency only
    local: usd && (local || asLocal(usd)),
    orderTotal: round(remaining(orderAmount.orderTotalAmount, asLocal, couponUsd), currency.scale),
    coupon: round(asLocal(couponUsd) + asLocal(orderAmount.couponPayAmount ?? 0), currency.scale),
    gst: asLocal(taxes.gst),
    vat: asLocal(taxes.vat),
    taxUsd: round(taxes.vat || taxes.gst, 2),
  };
}

/** Returns the GST and VAT of the order if a coupon is used. */
function taxesWithCoupon(couponUsd: UsdAmount, info: PaymentCenterInfo, loadedTaxes: Taxes): Taxes {
  const { orderAmount, freeDuty } = info;
  const taxableUsd = Math.max(0, (orderAmount.noGstOrderTotalAmount ?? 0) - couponUsd);
  const gst = loadedTaxes.gst > 0 ? new Big(taxableUsd).times(GST_RATE).toNumber() : 0;
  const vat = recalculatedVat(info);
  // if the VAT is not recalculated, the loaded VAT stays, even if the order is free of duty
  return { gst: freeDuty ? 0 : gst, vat: vat !== undefined && freeDuty ? 0 : (vat ?? loadedTaxes.vat) };
}

/** Returns the VAT for the goods and shipping, or undefined if the loaded VAT stays, as for exempt customers. */
function recalculatedVat({ invoiceInfo, deliveryId }: PaymentCenterInfo): UsdAmount | undefined {
  if (!invoiceInfo || invoiceInfo.notGetVat || invoiceInfo.subTotalPercent !== 100) return undefined;
  const {
    goodsValue,
    rate: thresholdRate,
    lowerThanAmount: threshold,
    taxCodeAvoidVat: vatCodeExempts,
    vatCode,
    shippingFee,
    feePercent: vatRate,
  } = invoiceInfo;
  const isExempt = vatCodeExempts && CommonUtils.isNotBlank(vatCode);
  // false also if one of the values is missing
  const isTaxedByApp = goodsValue * thresholdRate <= threshold && vatRate >= 0;
  if (deliveryId === FIXED_VAT_DELIVERY_ID || isExempt || !isTaxedByApp) return undefined;
  return new Big(goodsValue)
    .plus(shippingFee ?? 0)
    .times(vatRate)
    .toNumber();
}
