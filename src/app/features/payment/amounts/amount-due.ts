import Big from 'big.js';
import { LocalAmount, UsdAmount } from '../../../core/money/amount-types';
import { MoneyUtils } from '../../../core/money/money-utils';
import { round } from '../../../core/money/round';
import { CouponOption } from '../../../core/records/coupon';
import { PaymentCenterInfo } from '../../../core/records/payment';
import { CommonUtils } from '../../../core/util/common-utils';

/** What pays along with the method that the customer chooses. */
export interface Credits {
  coupon?: Pick<CouponOption, 'couponCode' | 'couponValueUsd'>;
  isUseCash: boolean;
}

/** What there is to pay, and what it consists of. Local amounts are in the order's currency. */
export interface AmountDue {
  usd: UsdAmount;
  local: LocalAmount;
  orderTotal: LocalAmount;
  /** With the one that was redeemed when the order was made. */
  coupon: LocalAmount;
  gst: LocalAmount;
  vat: LocalAmount;
  taxUsd: UsdAmount;
}

interface Taxes {
  gst: UsdAmount;
  vat: UsdAmount;
}

const GST_RATE = 0.1;
/** A shipping method with which the value-added tax stands as it is. */
const FIXED_VAT_DELIVERY_ID = 113;

/** A coupon takes its part off the tax on goods and services, and the value-added tax is reckoned anew. */
export function amountDue(info: PaymentCenterInfo, { coupon, isUseCash }: Credits): AmountDue {
  const { appCurrency: currency, orderAmount, needToPayAmount, cashAccount } = info;
  const loaded: Taxes = { gst: orderAmount.gst ?? 0, vat: orderAmount.ukVat ?? 0 };
  const off = coupon?.couponValueUsd ?? 0;
  const taxes = off > 0 ? taxesWith(off, info, loaded) : loaded;
  const cash = isUseCash ? Math.max(0, cashAccount?.balance ?? 0) : 0;

  const asLocal = (usd: UsdAmount): LocalAmount => MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);
  const asUsd = (usd: UsdAmount): UsdAmount => usd;
  /** Each part is converted by itself, so that what stands on the screen adds up. */
  const left = (amount: UsdAmount, as: (usd: UsdAmount) => number, ...paid: UsdAmount[]) => {
    const taxed = new Big(as(amount)).plus(as(taxes.gst)).plus(as(taxes.vat));
    const rest = [loaded.gst, loaded.vat, ...paid].reduce((sum, part) => sum.minus(as(part)), taxed);
    return Math.max(0, rest.toNumber());
  };

  const usd = round(left(needToPayAmount, asUsd, off, cash), 2);
  const local = round(left(needToPayAmount, asLocal, off, cash), currency.scale);
  return {
    usd,
    // nothing is due in both currencies, or in none
    local: usd && (local || asLocal(usd)),
    orderTotal: round(left(orderAmount.orderTotalAmount, asLocal, off), currency.scale),
    coupon: round(asLocal(off) + asLocal(orderAmount.couponPayAmount ?? 0), currency.scale),
    gst: asLocal(taxes.gst),
    vat: asLocal(taxes.vat),
    taxUsd: round(taxes.vat || taxes.gst, 2),
  };
}

function taxesWith(coupon: UsdAmount, info: PaymentCenterInfo, loaded: Taxes): Taxes {
  const { orderAmount, freeDuty } = info;
  const taxed = Math.max(0, (orderAmount.noGstOrderTotalAmount ?? 0) - coupon);
  const gst = loaded.gst > 0 ? new Big(taxed).times(GST_RATE).toNumber() : 0;
  const vat = vatAnew(info);
  return { gst: freeDuty ? 0 : gst, vat: vat !== undefined && freeDuty ? 0 : (vat ?? loaded.vat) };
}

/** Nothing when the tax stays as it is. */
function vatAnew({ invoiceInfo, deliveryId }: PaymentCenterInfo): UsdAmount | undefined {
  if (!invoiceInfo || invoiceInfo.notGetVat || invoiceInfo.subTotalPercent !== 100) return undefined;
  const { goodsValue, rate, lowerThanAmount, taxCodeAvoidVat, vatCode, shippingFee, feePercent } = invoiceInfo;
  const isExempt = taxCodeAvoidVat && CommonUtils.isNotBlank(vatCode);
  if (deliveryId === FIXED_VAT_DELIVERY_ID || isExempt || goodsValue * rate > lowerThanAmount) return undefined;
  return new Big(goodsValue)
    .plus(shippingFee ?? 0)
    .times(feePercent)
    .toNumber();
}
