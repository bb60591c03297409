import { TAX_COLLECTING_METHOD, UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { translateLabel } from '../../../core/i18n/translate';
import { LocalAmount } from '../../../core/money/amount-types';
import { formatMoney } from '../../../core/money/format-money';
import { OrderDetail, OrderPriceSummary } from '../../../core/records/order';
import {
  isPositive,
  MoneyLine,
  percentOffText,
  shippingDiscount,
  taxText,
  toMoneyLines,
} from '../../../shared/money-lines/money-line';

/** Tax rate for the shipping method `TAX_COLLECTING_METHOD`, in all countries. */
const COLLECTED_TAX_PERCENT = 15;

const money = (amount?: LocalAmount | null) => (amount == null ? '' : formatMoney(amount));

/** Returns the lines of the cost summary for shipping: special fees, and the total with its discount. */
export function shippingLines(prices: OrderPriceSummary): MoneyLine[] {
  const {
    weightLimite: weightLimit,
    freeShipping,
    otherFee: freeShippingFee,
    noShippingDiscountFee: undiscountedGoodsFee,
    shippingFee,
    shippingRebate,
    vipRebate,
  } = prices;
  const discount = shippingDiscount(shippingRebate, vipRebate);
  // free shipping still has a fee: for overweight if there is a weight limit, otherwise for handling
  return toMoneyLines([
    [isPositive(weightLimit), translateLabel('Overweight Cost'), money(freeShippingFee)],
    [!!freeShipping && !isPositive(weightLimit), translateLabel('Handling Fee'), money(freeShippingFee)],
    [isPositive(undiscountedGoodsFee), translateLabel('shippingTips'), money(undiscountedGoodsFee)],
    [true, translateLabel('Total Shipping Cost'), money(shippingFee) + percentOffText(discount)],
  ]);
}

/** Returns the lines of the cost summary. The taxes are called duty if `countryId` is the United States. */
export function moneyLines(order: OrderDetail, countryId?: number): MoneyLine[] {
  const prices = order.priceSummary;
  const { productCost, discount = 0, additionalFee, gst, ukVat, couponRedemption, refundYou, stillNeedToPay } = prices;
  const { replacementRedemption, specialOffer, freightRedemption, orderTotal } = prices;
  const taxesLabel = countryId === UNITED_STATES ? translateLabel('Duty') : taxLabel(order);
  return [
    ...toMoneyLines([
      [true, translateLabel('Product Cost'), money(productCost) + percentOffText(discount)],
      [true, translateLabel('Discount'), (discount ? '{0}% off' : '0% off').zvtranslate(String(discount))],
    ]),
    ...shippingLines(prices),
    ...toMoneyLines([
      [isPositive(additionalFee), translateLabel('Additional Fee'), money(additionalFee)],
      [isPositive(gst), 'GST:', money(gst)],
      [isPositive(ukVat), taxesLabel, money(ukVat)],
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
      [true, translateLabel('Total Paid'), paidText(prices), undefined, { note: creditsText(prices) }],
      [isPositive(refundYou), translateLabel('We Need To Refund You'), money(refundYou), 'due'],
      [isPositive(stillNeedToPay), 'Still Need to Pay:'.zvtranslate(), money(stillNeedToPay), 'due'],
    ]),
  ];
}

/** Returns the label for taxes outside the United States: their kinds, and the rate of the value-added tax. */
function taxLabel({
  shippingId,
  ukVatFeePercent = 0,
  priceSummary: { ukVat: taxes, otherTaxFees },
}: OrderDetail): string {
  const percent = shippingId === TAX_COLLECTING_METHOD ? COLLECTED_TAX_PERCENT : ukVatFeePercent;
  const nonVatTaxes = taxes === otherTaxFees ? 'all' : 'some';
  return translateLabel(taxText(percent, isPositive(otherTaxFees) ? nonVatTaxes : undefined));
}

/** Returns the paid amount, such as "$40.00 + $20.00 (Payment Confirming)". */
function paidText({ totalPaid, toBeConfirm: pending }: OrderPriceSummary): string {
  if (!isPositive(pending)) return money(totalPaid);
  const received = isPositive(totalPaid) ? `${money(totalPaid)} + ` : '';
  return `${received}${money(pending)} (${'Payment Confirming'.zvtranslate()})`;
}

/** Returns the amounts paid by gift card and cash balance. Undefined if both are 0, or while a payment is being confirmed. */
function creditsText({ toBeConfirm: pending, giftPayAmount, cashPayAmount }: OrderPriceSummary): string | undefined {
  if (isPositive(pending)) return undefined;
  const parts: [amount: LocalAmount | undefined, label: string][] = [
    [giftPayAmount, translateLabel('Gift Card Payment')],
    [cashPayAmount, 'Cash Payment:'.zvtranslate()],
  ];
  const used = parts.filter(([amount]) => isPositive(amount)).map(([amount, label]) => `(${label} ${money(amount)})`);
  return used.join(' ') || undefined;
}
