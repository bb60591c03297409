import { colon } from '../../../core/i18n/translate';
import { Usd } from '../../../core/money/units';
import { PICK_UP } from '../../../core/places';
import { PartOrderData, RefuseReplacementData, ReplacementCartData } from '../../../core/records/replacement';
import { isSome, MoneyLine, MoneyRow, offText, toLines } from '../../../shared/money-lines/money-line';
import { Stop } from '../delivery/open-delivery';
import { shippingDiscount } from './discount';
import { orderMoney } from './order-money';
import { taxLabel } from './taxes';

/** What a parcel of the order costs, before and after the line that says how it travels. */
export interface ParcelCosts {
  goods: MoneyLine[];
  method: { id: number; name: string };
  /** What the chooser of shipping methods asks with. */
  count: number;
  stop: Stop;
  more: MoneyLine[];
}

/** What the order comes to in the way that the customer looks at. */
export interface Bill {
  paid: string;
  /** What the order lacks. */
  short: string;
  parcels: ParcelCosts[];
  totals: MoneyLine[];
}

const NO_DISCOUNT = 'Shipping Cost for Items Without Shipping Discounts';
const less = (label: string) => `(-)${colon(label)}`;

/** @param help explains what is taken off the substitutes */
export function cartBill(data: ReplacementCartData, help: () => void): Bill {
  const { appCurrency, cartInfo: info, replacementCartsCount: count } = data;
  const money = (usd?: Usd) => orderMoney(usd, appCurrency);
  const { ukVat = 0, otherTaxFees = 0 } = info;
  const off = info.deliveryId === PICK_UP ? 0 : shippingDiscount(info.reBate, info.vipRebate);
  const goods: MoneyRow[] = [
    [true, colon('Replacement Price'), money(info.replacementPrice)],
    [true, colon('Replacement Redemption'), money(info.replacementRedemption), 'less', { help }],
    [true, colon('Replacement Total'), money(info.replacementPayablePrice), 'sum'],
    [true, colon('Ready Product Total'), money(info.readyPrice)],
    [isSome(info.noVipfreight), colon(NO_DISCOUNT), money(info.noVipfreight)],
    [true, `(+)${colon('Total Shipping Cost')}`, money(info.freight) + offText(off)],
  ];
  const more: MoneyRow[] = [
    [isSome(info.additionalFee), colon('Additional Fee'), money(info.additionalFee)],
    [isSome(ukVat), taxLabel(ukVat, otherTaxFees, data, 'cart'), money(ukVat)],
    [isSome(info.freightRedemption), colon('Freight Redemption'), money(info.freightRedemption), 'less'],
    [isSome(info.couponPay), less('Coupon Redemption'), money(info.couponPay), 'less'],
    [isSome(info.specialOffer), colon('Special Offer'), money(info.specialOffer), 'less'],
  ];
  const method = { id: info.deliveryId, name: info.shippingName };
  return {
    paid: money(info.paidTotalFee),
    short: money(info.stockoutPrice),
    parcels: [{ goods: toLines(goods), method, count, stop: Stop.Replacement, more: toLines(more) }],
    totals: totals(money(info.orderPrice), money(info.paidTotalFee)),
  };
}

/** The rest comes first, since it is what the order is about. */
export function partBill(data: PartOrderData): Bill {
  const { appCurrency, partOrderInfo: info } = data;
  const money = (usd?: Usd) => orderMoney(usd, appCurrency);
  const { unReadyUkVat: restTax = 0, readyUkVat: readyTax = 0, unReadyOtherTaxFees: other = 0 } = info;
  const rest: MoneyRow[] = [
    [true, colon('The rest on back-order Total'), money(info.unReadyProductAmount)],
    [isSome(restTax), taxLabel(restTax, other, data, 'parts'), money(restTax)],
    [isSome(info.noVipfreight), colon(NO_DISCOUNT), money(info.noVipfreight)],
    [true, colon('Shipping & Handling Fee of back-order'), money(info.unReadyFreight)],
  ];
  const ready: MoneyRow[] = [
    [true, colon('Ready Product Total'), money(info.readyProductAmount)],
    // the shop only says whether the rest has other taxes, and both parcels go to the same country
    [isSome(readyTax), taxLabel(readyTax, other, data, 'parts'), money(readyTax)],
    [isSome(info.readyNoVipfreight), colon(NO_DISCOUNT), money(info.readyNoVipfreight)],
    [true, colon('Shipping & Handling Fee of Ready Items'), money(info.readyFreight)],
  ];
  const redemption: MoneyRow = [
    isSome(info.freightRedemption),
    colon('Freight Redemption'),
    money(info.freightRedemption),
    'less',
  ];
  return {
    paid: money(info.paidTotalFee),
    short: money(info.unReadyProductAmount),
    parcels: [
      {
        goods: toLines(rest),
        method: { id: info.unReadyDeliveryId, name: info.unReadyShippingName },
        count: data.orderUnReadyCount,
        stop: Stop.Rest,
        more: extras(money, info.unReadyAdditionalFee, info.unReadyCouponPay, info.unReadyCouponDiscount),
      },
      {
        goods: toLines(ready),
        method: { id: info.readyDeliveryId, name: info.readyShippingName },
        count: data.orderReadyCount,
        stop: Stop.Ready,
        more: extras(money, info.readyAdditionalFee, info.readyCouponPay, info.readyCouponDiscount),
      },
    ],
    totals: [...toLines([redemption]), ...totals(money(info.orderPrice), money(info.paidTotalFee))],
  };
}

export function refusalBill(data: RefuseReplacementData): Bill {
  const { appCurrency, refuseInfo: info } = data;
  const money = (usd?: Usd) => orderMoney(usd, appCurrency);
  const { ukVat = 0, otherTaxFees = 0 } = info;
  const goods: MoneyRow[] = [
    [true, colon('Ready Product Total'), money(info.productAmount)],
    [isSome(ukVat), taxLabel(ukVat, otherTaxFees, data, 'refusal'), money(ukVat)],
    [isSome(info.noVipfreight), colon(NO_DISCOUNT), money(info.noVipfreight)],
    [true, colon('Shipping & Handling Fee of Ready Items'), money(info.freight)],
  ];
  return {
    paid: money(info.paidTotalFee),
    short: money(info.unReadyProductAmount),
    parcels: [
      {
        goods: toLines(goods),
        method: { id: info.deliveryId, name: info.shippingName },
        count: data.orderReadyCount,
        stop: Stop.Ready,
        more: extras(money, info.additionalFee, info.couponPay, info.couponDiscount),
      },
    ],
    totals: totals(money(info.orderPrice), money(info.paidTotalFee)),
  };
}

function extras(money: (usd?: Usd) => string, fee?: Usd, coupon?: Usd, couponPercent = 0): MoneyLine[] {
  return toLines([
    [isSome(fee), colon('Additional Fee'), money(fee)],
    [isSome(coupon), less('Coupon Redemption'), money(coupon) + offText(Math.round(couponPercent)), 'less'],
  ]);
}

const totals = (orderPrice: string, paid: string): MoneyLine[] =>
  toLines([
    [true, colon('Order Total'), orderPrice, 'total'],
    [true, less('Total Paid'), paid],
  ]);
