import { TAX_COLLECTING_METHOD, UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { translateLabel } from '../../../core/i18n/translate';
import { LocalAmount } from '../../../core/money/amount-types';
import { formatMoney } from '../../../core/money/format-money';
import { OrderDetail, OrderPriceSummary } from '../../../core/records/order';
import { isPositive, MoneyLine, percentOffText, taxText, toMoneyLines } from '../../../shared/money-lines/money-line';

/** Percent that the taxed line collects, whatever the country. */
const TAXED_LINE_PERCENT = 15;

/** The shop may leave an amount out. */
const money = (amount?: LocalAmount | null) => (amount == null ? '' : formatMoney(amount));

/** What sending costs, which the page says twice. */
export function shippingLines(prices: OrderPriceSummary): MoneyLine[] {
  const { weightLimite, freeShipping, otherFee, noShippingDiscountFee, shippingFee } = prices;
  const off = shippingDiscount(prices);
  return toMoneyLines([
    [isPositive(weightLimite), translateLabel('Overweight Cost'), money(otherFee)],
    [!!freeShipping && !isPositive(weightLimite), translateLabel('Handling Fee'), money(otherFee)],
    [isPositive(noShippingDiscountFee), translateLabel('shippingTips'), money(noShippingDiscountFee)],
    [true, translateLabel('Total Shipping Cost'), money(shippingFee) + percentOffText(off)],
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
  const tax = countryId === UNITED_STATES ? translateLabel('Duty') : taxLabel(order);
  return [
    ...toMoneyLines([
      [true, translateLabel('Product Cost'), money(productCost) + percentOffText(discount)],
      [true, translateLabel('Discount'), (discount ? '{0}% off' : '0% off').zvtranslate(String(discount))],
    ]),
    ...shippingLines(prices),
    ...toMoneyLines([
      [isPositive(additionalFee), translateLabel('Additional Fee'), money(additionalFee)],
      [isPositive(gst), 'GST:', money(gst)],
      [isPositive(ukVat), tax, money(ukVat)],
      [isPositive(couponRedemption), translateLabel('Coupon Redemption'), money(couponRedemption), 'less'],
      [
        isPositive(replacementRedemption),
        translateLabel('Replacement Redemption'),
        money(replacementRedemption),
        'less',
      ],
      [isPositive(specialOffer), translateLabel('Special Offer'), money(specialOffer), 'less'],
      [isPositive(freightRedemption), translateLabel('Freight Redemption'), money(freightRedemption), 'less'],
      [true, translateLabel('Order Total'), money(orderTotal), 'total'],
      [true, translateLabel('Total Paid'), paid(prices), undefined, { note: paidWith(prices) }],
      [isPositive(refundYou), translateLabel('We Need To Refund You'), money(refundYou), 'due'],
      [isPositive(stillNeedToPay), 'Still Need to Pay:'.zvtranslate(), money(stillNeedToPay), 'due'],
    ]),
  ];
}

function taxLabel({ shippingId, ukVatFeePercent = 0, priceSummary: { ukVat, otherTaxFees } }: OrderDetail): string {
  const percent = shippingId === TAX_COLLECTING_METHOD ? TAXED_LINE_PERCENT : ukVatFeePercent;
  const other = ukVat === otherTaxFees ? 'all' : 'some';
  return translateLabel(taxText(percent, isPositive(otherTaxFees) ? other : undefined));
}

/** What has arrived, and what is on its way. */
function paid({ totalPaid, toBeConfirm }: OrderPriceSummary): string {
  if (!isPositive(toBeConfirm)) return money(totalPaid);
  const arrived = isPositive(totalPaid) ? `${money(totalPaid)} + ` : '';
  return `${arrived}${money(toBeConfirm)} (${'Payment Confirming'.zvtranslate()})`;
}

function paidWith({ toBeConfirm, giftPayAmount, cashPayAmount }: OrderPriceSummary): string | undefined {
  if (isPositive(toBeConfirm)) return undefined;
  const parts: [amount: LocalAmount | undefined, label: string][] = [
    [giftPayAmount, translateLabel('Gift Card Payment')],
    [cashPayAmount, 'Cash Payment:'.zvtranslate()],
  ];
  const used = parts.filter(([amount]) => isPositive(amount)).map(([amount, label]) => `(${label} ${money(amount)})`);
  return used.join(' ') || undefined;
}
