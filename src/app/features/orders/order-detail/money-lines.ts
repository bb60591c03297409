import { colon } from '../../../core/i18n/translate';
import { moneyText } from '../../../core/money/money-text';
import { Local } from '../../../core/money/units';
import { TAXED_LINE, UNITED_STATES } from '../../../core/places';
import { OrderDetail, OrderPriceSummary } from '../../../core/records/order';
import { isSome, MoneyLine, offText, taxText, toLines } from '../../../shared/money-lines/money-line';

/** Percent that the taxed line collects, whatever the country. */
const LINE_TAX = 15;

/** The shop may leave an amount out. */
const money = (amount?: Local | null) => (amount == null ? '' : moneyText(amount));

/** What sending costs, which the page says twice. */
export function shippingLines(prices: OrderPriceSummary): MoneyLine[] {
  const { weightLimite, freeShipping, otherFee, noShippingDiscountFee, shippingFee } = prices;
  const off = shippingDiscount(prices);
  return toLines([
    [isSome(weightLimite), colon('Overweight Cost'), money(otherFee)],
    [!!freeShipping && !isSome(weightLimite), colon('Handling Fee'), money(otherFee)],
    [isSome(noShippingDiscountFee), colon('shippingTips'), money(noShippingDiscountFee)],
    [true, colon('Total Shipping Cost'), money(shippingFee) + offText(off)],
  ]);
}

/** Percent. A VIP rebate of 0 or 100 is none. */
function shippingDiscount({ shippingRebate, vipRebate = 0 }: OrderPriceSummary): number {
  const vip = vipRebate > 0 && vipRebate < 100 ? vipRebate : 0;
  return Math.min(100, Math.max(0, shippingRebate ?? 0) + vip);
}

/** @param countryId where the order goes, once that is known */
export function moneyLines(order: OrderDetail, countryId?: number): MoneyLine[] {
  const prices = order.priceSummary;
  const { productCost, discount = 0, additionalFee, gst, ukVat, couponRedemption, refundYou, stillNeedToPay } = prices;
  const { replacementRedemption, specialOffer, freightRedemption, orderTotal } = prices;
  const tax = countryId === UNITED_STATES ? colon('Duty') : taxLabel(order);
  return [
    ...toLines([
      [true, colon('Product Cost'), money(productCost) + offText(discount)],
      [true, colon('Discount'), (discount ? '{0}% off' : '0% off').zvtranslate(String(discount))],
    ]),
    ...shippingLines(prices),
    ...toLines([
      [isSome(additionalFee), colon('Additional Fee'), money(additionalFee)],
      [isSome(gst), 'GST:', money(gst)],
      [isSome(ukVat), tax, money(ukVat)],
      [isSome(couponRedemption), colon('Coupon Redemption'), money(couponRedemption), 'less'],
      [isSome(replacementRedemption), colon('Replacement Redemption'), money(replacementRedemption), 'less'],
      [isSome(specialOffer), colon('Special Offer'), money(specialOffer), 'less'],
      [isSome(freightRedemption), colon('Freight Redemption'), money(freightRedemption), 'less'],
      [true, colon('Order Total'), money(orderTotal), 'total'],
      [true, colon('Total Paid'), paid(prices), undefined, { note: paidWith(prices) }],
      [isSome(refundYou), colon('We Need To Refund You'), money(refundYou), 'due'],
      [isSome(stillNeedToPay), 'Still Need to Pay:'.zvtranslate(), money(stillNeedToPay), 'due'],
    ]),
  ];
}

function taxLabel({ shippingId, ukVatFeePercent = 0, priceSummary: { ukVat, otherTaxFees } }: OrderDetail): string {
  const percent = shippingId === TAXED_LINE ? LINE_TAX : ukVatFeePercent;
  const other = ukVat === otherTaxFees ? 'all' : 'some';
  return colon(taxText(percent, isSome(otherTaxFees) ? other : undefined));
}

/** What has arrived, and what is on its way. */
function paid({ totalPaid, toBeConfirm }: OrderPriceSummary): string {
  if (!isSome(toBeConfirm)) return money(totalPaid);
  const arrived = isSome(totalPaid) ? `${money(totalPaid)} + ` : '';
  return `${arrived}${money(toBeConfirm)} (${'Payment Confirming'.zvtranslate()})`;
}

function paidWith({ toBeConfirm, giftPayAmount, cashPayAmount }: OrderPriceSummary): string | undefined {
  if (isSome(toBeConfirm)) return undefined;
  const parts: [amount: Local | undefined, label: string][] = [
    [giftPayAmount, colon('Gift Card Payment')],
    [cashPayAmount, 'Cash Payment:'.zvtranslate()],
  ];
  const used = parts.filter(([amount]) => isSome(amount)).map(([amount, label]) => `(${label} ${money(amount)})`);
  return used.join(' ') || undefined;
}
