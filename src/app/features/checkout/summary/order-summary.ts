import { LocalAmount } from '../../../core/money/amount-types';
import { round } from '../../../core/money/round';
import { CouponOption } from '../../../core/records/coupon';
import { ShippingMethod } from '../../../core/records/shipping';
import { Declaration } from '../customs/declaration';
import { Parcel } from '../customs/parcel';
import { TaxCodes } from '../customs/tax-codes';
import { ShippingMethodNeedInfo } from '../need-info';
import { gstOf, otherTaxesOf, packageDutyOf, Vat, vatOf } from './taxes';

/** What pays along besides money. */
export interface Credits {
  coupon?: CouponOption;
  giftCards: CouponOption[];
  isUseCash: boolean;
}

/** The way that the customer has chosen, with its papers. */
export interface Shipment {
  parcel: Parcel;
  declaration: Declaration;
  codes: TaxCodes;
}

/** What an order costs and how it is paid, in the customer's currency. */
export interface CheckoutSummary {
  /** Parts of the shipping cost, absent where they don't come into question. */
  overWeightFee?: LocalAmount;
  handFee?: LocalAmount;
  shippingDiscount?: LocalAmount;
  freight: LocalAmount;
  gst: LocalAmount;
  vat: Vat;
  /** Absent where there is no tax but the value-added one. */
  otherTaxes?: LocalAmount;
  /** The duty of the United States. */
  duty: LocalAmount;
  /** All costs. */
  total: LocalAmount;
  coupon: LocalAmount;
  giftCards: LocalAmount;
  cash: LocalAmount;
  stillNeed: LocalAmount;
}

export function summaryOf(
  { totalPrice, currency, minFreightRebateMap }: ShippingMethodNeedInfo,
  shipment: Shipment | undefined,
  credits: Credits,
): CheckoutSummary {
  const couponValue = credits.coupon?.couponValue ?? 0;
  const { freight, gst, vat, otherTaxes, duty } = shipment
    ? shipmentCosts(shipment, couponValue, currency.rate)
    : noCosts;
  const goods = totalPrice.needPayProductAmount;
  const total = goods + (totalPrice.fee ?? 0) + freight + gst + vat.amount + (otherTaxes ?? 0) + duty;

  const coupon = Math.min(goods, couponValue);
  const giftCards = Math.min(total - coupon, totalValue(credits.giftCards));
  const cash = credits.isUseCash ? Math.min(totalPrice.balance ?? 0, total - coupon - giftCards) : 0;
  const stillNeed = Math.max(0, total - coupon - giftCards - cash);
  const parts = shippingCostDetails(shipment?.parcel.method, minFreightRebateMap);
  return { ...parts, freight, gst, vat, otherTaxes, duty, total, coupon, giftCards, cash, stillNeed };
}

/** Also of an order that coupons and cash pay for: they are spent. */
export const hasSameTotal = (one: CheckoutSummary, other: CheckoutSummary | undefined): boolean =>
  one.total === other?.total && one.stillNeed === other.stillNeed;

const noCosts = { freight: 0, gst: 0, vat: { percent: 0, amount: 0 }, otherTaxes: undefined, duty: 0 };

const totalValue = (giftCards: CouponOption[]): LocalAmount =>
  giftCards.reduce((sum, { couponValue }) => sum + couponValue, 0);

function shipmentCosts({ parcel, declaration, codes }: Shipment, coupon: LocalAmount, rate: number) {
  const vat = vatOf(parcel, declaration, codes);
  return {
    freight: parcel.method.fee,
    gst: gstOf(parcel, codes, coupon),
    vat: vat ?? noCosts.vat,
    otherTaxes: vat && otherTaxesOf(parcel),
    duty: round((packageDutyOf(parcel) ?? 0) * rate, 2),
  };
}

/** Free shipping may have its price: for weight above its limit, or where there is no limit, for the work. */
function shippingCostDetails(
  method: ShippingMethod | undefined,
  rebates: ShippingMethodNeedInfo['minFreightRebateMap'],
) {
  if (!method) return {};
  const { reBate = 0, weightLimite } = rebates[method.deliveryId] ?? {};
  const { overWeightFee = 0, handFee = 0, shippingCostFee = 0 } = method;
  const hasDiscount = !!method.freightRebateId || (method.rebate ?? 0) + (method.vipRebate ?? 0) > 0;
  return {
    overWeightFee: reBate >= 1 && weightLimite ? overWeightFee : undefined,
    handFee: reBate >= 1 && !weightLimite ? handFee : undefined,
    shippingDiscount: hasDiscount && shippingCostFee > 0 ? shippingCostFee : undefined,
  };
}
