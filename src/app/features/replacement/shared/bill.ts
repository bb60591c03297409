import { OWN_FORWARDER } from '../../../core/country-and-shipping-ids';
import { translateLabel } from '../../../core/i18n/translate';
import { UsdAmount } from '../../../core/money/amount-types';
import { toPercent } from '../../../core/money/multiply';
import { PartOrderData, RefuseReplacementData, ReplacementCartData } from '../../../core/records/replacement';
import {
  isPositive,
  MoneyLine,
  MoneyRow,
  percentOffText,
  shippingDiscount,
  toMoneyLines,
} from '../../../shared/money-lines/money-line';
import { ReplacementParcel } from '../delivery/open-delivery';
import { orderMoney } from './order-money';
import { taxLabel } from './taxes';

export interface ParcelCosts {
  linesAboveMethod: MoneyLine[];
  method: { id: number; name: string };
  productCount: number;
  kind: ReplacementParcel;
  linesBelowMethod: MoneyLine[];
}

/** Costs of an order whose missing goods are replaced, sent later or cancelled. */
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
  const { appCurrency, cartInfo: info, replacementCartsCount: productCount } = data;
  const money = (usd?: UsdAmount) => orderMoney(usd, appCurrency);
  const { ukVat = 0, otherTaxFees = 0 } = info;
  const discount =
    info.deliveryId === OWN_FORWARDER ? 0 : shippingDiscount(toPercent(info.reBate), toPercent(info.vipRebate));
  const linesAbove: MoneyRow[] = [
    [true, translateLabel('Replacement Price'), money(info.replacementPrice)],
    [true, translateLabel('Replacement Redemption'), money(info.replacementRedemption), 'less', { onHelpClick }],
    [true, translateLabel('Replacement Total'), money(info.replacementPayablePrice), 'sum'],
    [true, translateLabel('Ready Product Total'), money(info.readyPrice)],
    [isPositive(info.noVipfreight), translateLabel(NO_DISCOUNT_LABEL), money(info.noVipfreight)],
    [true, `(+)${translateLabel('Total Shipping Cost')}`, money(info.freight) + percentOffText(discount)],
  ];
  const linesBelow: MoneyRow[] = [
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
      {
        linesAboveMethod: toMoneyLines(linesAbove),
        method,
        productCount,
        kind: ReplacementParcel.Replacement,
        linesBelowMethod: toMoneyLines(linesBelow),
      },
    ],
    totals: totalLines(money(info.orderPrice), money(info.paidTotalFee)),
  };
}

/** Returns the costs if the missing goods are sent later, in a parcel of their own. */
export function partBill(data: PartOrderData): Bill {
  const { appCurrency, partOrderInfo: info } = data;
  const money = (usd?: UsdAmount) => orderMoney(usd, appCurrency);
  const { unReadyUkVat: restTax = 0, readyUkVat: readyTax = 0, unReadyOtherTaxFees: otherTaxes = 0 } = info;
  const restLines: MoneyRow[] = [
    [true, translateLabel('The rest on back-order Total'), money(info.unReadyProductAmount)],
    [isPositive(restTax), taxLabel(restTax, otherTaxes, data, 'parts'), money(restTax)],
    [isPositive(info.noVipfreight), translateLabel(NO_DISCOUNT_LABEL), money(info.noVipfreight)],
    [true, translateLabel('Shipping & Handling Fee of back-order'), money(info.unReadyFreight)],
  ];
  const readyLines: MoneyRow[] = [
    [true, translateLabel('Ready Product Total'), money(info.readyProductAmount)],
    // the server sends other taxes only for the missing goods, so they decide about both labels
    [isPositive(readyTax), taxLabel(readyTax, otherTaxes, data, 'parts'), money(readyTax)],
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
        linesAboveMethod: toMoneyLines(restLines),
        method: { id: info.unReadyDeliveryId, name: info.unReadyShippingName },
        productCount: data.orderUnReadyCount,
        kind: ReplacementParcel.Rest,
        linesBelowMethod: feeAndCouponLines(
          money,
          info.unReadyAdditionalFee,
          info.unReadyCouponPay,
          info.unReadyCouponDiscount,
        ),
      },
      {
        linesAboveMethod: toMoneyLines(readyLines),
        method: { id: info.readyDeliveryId, name: info.readyShippingName },
        productCount: data.orderReadyCount,
        kind: ReplacementParcel.Ready,
        linesBelowMethod: feeAndCouponLines(
          money,
          info.readyAdditionalFee,
          info.readyCouponPay,
          info.readyCouponDiscount,
        ),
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
  const linesAbove: MoneyRow[] = [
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
        linesAboveMethod: toMoneyLines(linesAbove),
        method: { id: info.deliveryId, name: info.shippingName },
        productCount: data.orderReadyCount,
        kind: ReplacementParcel.Ready,
        linesBelowMethod: feeAndCouponLines(money, info.additionalFee, info.couponPay, info.couponDiscount),
      },
    ],
    totals: totalLines(money(info.orderPrice), money(info.paidTotalFee)),
  };
}

/** Returns the lines for an additional fee and a coupon, if there are any. */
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
