import { LocalAmount } from '../../../core/money/amount-types';
import { round } from '../../../core/money/round';
import { CouponOption } from '../../../core/records/coupon';
import { ShippingMethod } from '../../../core/records/shipping';
import { Declaration } from '../customs/declaration';
import { Parcel } from '../customs/parcel';
import { TaxCodes } from '../customs/tax-codes';
import { ShippingMethodNeedInfo } from '../need-info';
import { gstOf, otherTaxesOf, packageDutyOf, Vat, vatOf } from './taxes';

export interface Credits {
  coupon?: CouponOption;
  giftCards: CouponOption[];
  isUseCash: boolean;
}

export interface Shipment {
  parcel: Parcel;
  declaration: Declaration;
  taxCodes: TaxCodes;
}

export interface CheckoutSummary {
  overWeightFee?: LocalAmount;
  handFee?: LocalAmount;
  /** A cost, despite its name: shipping of the goods that get no shipping discount. */
  shippingDiscount?: LocalAmount;
  /** Total shipping cost, including `overWeightFee`, `handFee` and `shippingDiscount`. */
  freight: LocalAmount;
  gst: LocalAmount;
  vat: Vat;
  otherTaxes?: LocalAmount;
  /** Duty of the United States that the shop collects. */
  duty: LocalAmount;
  /** Before credits. */
  total: LocalAmount;
  /** At most the price of the goods. */
  coupon: LocalAmount;
  giftCards: LocalAmount;
  cash: LocalAmount;
  /** Left to pay after all credits. */
  stillNeed: LocalAmount;
}

/**
 * Returns the costs of an order, and how much coupon, gift cards and cash balance pay. Without a shipment, shipping costs and
 * taxes are 0.
 */
export function summaryOf(
  { totalPrice: amounts, currency, minFreightRebateMap: discountsByMethod }: ShippingMethodNeedInfo,
  shipment: Shipment | undefined,
  credits: Credits,
): CheckoutSummary {
  const couponValue = credits.coupon?.couponValue ?? 0;
  const { freight, gst, vat, otherTaxes, duty } = shipment
    ? shipmentCosts(shipment, couponValue, currency.rate)
    : noCosts;
  const goods = amounts.needPayProductAmount;
  // `fee` is for extra services such as repacking
  const total = goods + (amounts.fee ?? 0) + freight + gst + vat.amount + (otherTaxes ?? 0) + duty;

  const coupon = Math.min(goods, couponValue);
  const giftCards = Math.min(total - coupon, totalValue(credits.giftCards));
  const cash = credits.isUseCash ? Math.min(amounts.balance ?? 0, total - coupon - giftCards) : 0;
  const stillNeed = Math.max(0, total - coupon - giftCards - cash);
  const parts = shippingCostDetails(shipment?.parcel.method, discountsByMethod);
  return { ...parts, freight, gst, vat, otherTaxes, duty, total, coupon, giftCards, cash, stillNeed };
}

/** Whether two summaries have the same total, and the same amount left to pay. */
export const hasSameTotal = (one: CheckoutSummary, other: CheckoutSummary | undefined): boolean =>
  one.total === other?.total && one.stillNeed === other.stillNeed;

const noCosts = { freight: 0, gst: 0, vat: { percent: 0, amount: 0 }, otherTaxes: undefined, duty: 0 };

const totalValue = (giftCards: CouponOption[]): LocalAmount =>
  giftCards.reduce((sum, { couponValue }) => sum + couponValue, 0);

/**
 * Returns the parts of the summary that depend on the shipment: shipping cost, taxes and duty. The coupon reduces the GST.
 */
function shipmentCosts({ parcel, declaration, taxCodes }: Shipment, coupon: LocalAmount, localPerUsd: number) {
  const vat = vatOf(parcel, declaration, taxCodes);
  return {
    freight: parcel.method.fee,
    gst: gstOf(parcel, taxCodes, coupon),
    vat: vat ?? noCosts.vat,
    otherTaxes: vat && otherTaxesOf(parcel),
    duty: round((packageDutyOf(parcel) ?? 0) * localPerUsd, 2),
  };
}

/**
 * Returns the parts of the shipping cost that have rows of their own: the fee for overweight or handling if shipping is
 * otherwise free, and shipping of the goods without a discount.
 */
function shippingCostDetails(
  method: ShippingMethod | undefined,
  discountsByMethod: ShippingMethodNeedInfo['minFreightRebateMap'],
) {
  if (!method) return {};
  // free shipping may still have a fee: for overweight if the discount has a weight limit, otherwise for handling
  const { reBate: discountFraction = 0, weightLimite: weightLimit } = discountsByMethod[method.deliveryId] ?? {};
  const { overWeightFee = 0, handFee = 0, shippingCostFee: undiscountedShipping = 0 } = method;
  const hasDiscount = !!method.freightRebateId || (method.rebate ?? 0) + (method.vipRebate ?? 0) > 0;
  return {
    overWeightFee: discountFraction >= 1 && weightLimit ? overWeightFee : undefined,
    handFee: discountFraction >= 1 && !weightLimit ? handFee : undefined,
    shippingDiscount: hasDiscount && undiscountedShipping > 0 ? undiscountedShipping : undefined,
  };
}
