import { OWN_FORWARDER } from '../../../core/country-and-shipping-ids';
import { translateLabel } from '../../../core/i18n/translate';
import { UsdAmount } from '../../../core/money/amount-types';
import { PartOrderData, RefuseReplacementData, ReplacementCartData } from '../../../core/records/replacement';
import { isPositive, MoneyLine, MoneyRow, percentOffText, toMoneyLines } from '../../../shared/money-lines/money-line';
import { ReplacementParcel } from '../delivery/open-delivery';
import { shippingDiscount } from './discount';
import { orderMoney } from './order-money';
import { taxLabel } from './taxes';

/** Costs of a parcel: `goods` are the rows above the shipping method, `more` those below it. */
export interface ParcelCosts {
  goods: MoneyLine[];
  method: { id: number; name: string };
  lineCount: number;
  kind: ReplacementParcel;
  more: MoneyLine[];
}

/** Costs of an order with missing goods, for one way to settle it. */
export interface Bill {
  paid: string;
  /** Value of the missing goods. */
  missingAmount: string;
  parcels: ParcelCosts[];
  totals: MoneyLine[];
}

const NO_DISCOUNT_LABEL = 'Shipping Cost for Items Without Shipping Discounts';
const minus = (label: string) => `(-)${translateLabel(label)}`;

/** Returns the costs of an order with replacements, with a help button that calls `onHelpClick`. */
export function cartBill(data: ReplacementCartData, onHelpClick: () => void): Bill {
  const { appCurrency, cartInfo: info, replacementCartsCount: lineCount } = data;
  const money = (usd?: UsdAmount) => orderMoney(usd, appCurrency);
  const { ukVat = 0, otherTaxFees = 0 } = info;
  const discount = info.deliveryId === OWN_FORWARDER ? 0 : shippingDiscount(info.reBate, info.vipRebate);
  const goods: MoneyRow[] = [
    [true, translateLabel('Replacement Price'), money(info.replacementPrice)],
    [true, translateLabel('Replacement Redemption'), money(info.replacementRedemption), 'less', { onHelpClick }],
    [true, translateLabel('Replacement Total'), money(info.replacementPayablePrice), 'sum'],
    [true, translateLabel('Ready Product Total'), money(info.readyPrice)],
    [isPositive(info.noVipfreight), translateLabel(NO_DISCOUNT_LABEL), money(info.noVipfreight)],
    [true, `(+)${translateLabel('Total Shipping Cost')}`, money(info.freight) + percentOffText(discount)],
  ];
  const more: MoneyRow[] = [
    [isPositive(info.additionalFee), translateLabel('Additional Fee'), money(info.additionalFee)],
    [isPositive(ukVat), taxLabel(ukVat, otherTaxFees, data, 'cart'), money(ukVat)],
    [isPositive(info.freightRedemption), translateLabel('Freight Redemption'), money(info.freightRedemption), 'less'],
    [isPositive(info.couponPay), minus('Coupon Redemption'), money(info.couponPay), 'less'],
    [isPositive(info.specialOffer), translateLabel('Special Offer'), money(info.specialOffer), 'less'],
  ];
  const method = { id: info.deliveryId, name: info.shippingName };
  return {
    paid: money(info.paidTotalFee),
    missingAmount: money(info.stockoutPrice),
    parcels: [
      { goods: toMoneyLines(goods), method, lineCount, kind: ReplacementParcel.Replacement, more: toMoneyLines(more) },
    ],
    totals: totalLines(money(info.orderPrice), money(info.paidTotalFee)),
  };
}

/** Returns the costs if the missing goods are sent later, in a parcel of their own. */
export function partBill(data: PartOrderData): Bill {
  const { appCurrency, partOrderInfo: info } = data;
  const money = (usd?: UsdAmount) => orderMoney(usd, appCurrency);
  const { unReadyUkVat: restTax = 0, readyUkVat: readyTax = 0, unReadyOtherTaxFees: other = 0 } = info;
  const rest: MoneyRow[] = [
    [true, translateLabel('The rest on back-order Total'), money(info.unReadyProductAmount)],
    [isPositive(restTax), taxLabel(restTax, other, data, 'parts'), money(restTax)],
    [isPositive(info.noVipfreight), translateLabel(NO_DISCOUNT_LABEL), money(info.noVipfreight)],
    [true, translateLabel('Shipping & Handling Fee of back-order'), money(info.unReadyFreight)],
  ];
  const ready: MoneyRow[] = [
    [true, translateLabel('Ready Product Total'), money(info.readyProductAmount)],
    // the label needs the other taxes of the rest: both parcels go to the same country
    [isPositive(readyTax), taxLabel(readyTax, other, data, 'parts'), money(readyTax)],
    [isPositive(info.readyNoVipfreight), translateLabel(NO_DISCOUNT_LABEL), money(info.readyNoVipfreight)],
    [true, translateLabel('Shipping & Handling Fee of Ready Items'), money(info.readyFreight)],
  ];
  const redemption: MoneyRow = [
    isPositive(info.freightRedemption),
    translateLabel('Freight Redemption'),
    money(info.freightRedemption),
    'less',
  ];
  return {
    paid: money(info.paidTotalFee),
    missingAmount: money(info.unReadyProductAmount),
    parcels: [
      {
        goods: toMoneyLines(rest),
        method: { id: info.unReadyDeliveryId, name: info.unReadyShippingName },
        lineCount: data.orderUnReadyCount,
        kind: ReplacementParcel.Rest,
        more: feeAndCouponLines(money, info.unReadyAdditionalFee, info.unReadyCouponPay, info.unReadyCouponDiscount),
      },
      {
        goods: toMoneyLines(ready),
        method: { id: info.readyDeliveryId, name: info.readyShippingName },
        lineCount: data.orderReadyCount,
        kind: ReplacementParcel.Ready,
        more: feeAndCouponLines(money, info.readyAdditionalFee, info.readyCouponPay, info.readyCouponDiscount),
      },
    ],
    totals: [...toMoneyLines([redemption]), ...totalLines(money(info.orderPrice), money(info.paidTotalFee))],
  };
}

/** Returns the costs of the remaining order if the missing goods are cancelled. */
export function refusalBill(data: RefuseReplacementData): Bill {
  const { appCurrency, refuseInfo: info } = data;
  const money = (usd?: UsdAmount) => orderMoney(usd, appCurrency);
  const { ukVat = 0, otherTaxFees = 0 } = info;
  const goods: MoneyRow[] = [
    [true, translateLabel('Ready Product Total'), money(info.productAmount)],
    [isPositive(ukVat), taxLabel(ukVat, otherTaxFees, data, 'refusal'), money(ukVat)],
    [isPositive(info.noVipfreight), translateLabel(NO_DISCOUNT_LABEL), money(info.noVipfreight)],
    [true, translateLabel('Shipping & Handling Fee of Ready Items'), money(info.freight)],
  ];
  return {
    paid: money(info.paidTotalFee),
    missingAmount: money(info.unReadyProductAmount),
    parcels: [
      {
        goods: toMoneyLines(goods),
        method: { id: info.deliveryId, name: info.shippingName },
        lineCount: data.orderReadyCount,
        kind: ReplacementParcel.Ready,
        more: feeAndCouponLines(money, info.additionalFee, info.couponPay, info.couponDiscount),
      },
    ],
    totals: totalLines(money(info.orderPrice), money(info.paidTotalFee)),
  };
}

/** Returns the rows for additional fees and the coupon, if there are any. */
function feeAndCouponLines(
  money: (usd?: UsdAmount) => string,
  fee?: UsdAmount,
  coupon?: UsdAmount,
  couponPercent = 0,
): MoneyLine[] {
  return toMoneyLines([
    [isPositive(fee), translateLabel('Additional Fee'), money(fee)],
    [isPositive(coupon), minus('Coupon Redemption'), money(coupon) + percentOffText(Math.round(couponPercent)), 'less'],
  ]);
}

const totalLines = (orderPrice: string, paid: string): MoneyLine[] =>
  toMoneyLines([
    [true, translateLabel('Order Total'), orderPrice, 'total'],
    [true, minus('Total Paid'), paid],
  ]);
