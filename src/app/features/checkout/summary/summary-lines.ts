import { translateLabel } from '../../../core/i18n/translate';
import { LocalAmount } from '../../../core/money/amount-types';
import { formatMoney } from '../../../core/money/format-money';
import { OrderAmounts } from '../../../core/records/checkout';
import { MoneyLine, MoneyRow, percentOffText, taxText, toMoneyLines } from '../../../shared/money-lines/money-line';
import { CheckoutSummary } from './order-summary';

const plus = (label: string) => `(+)${label}`;
const minus = (label: string) => `(-)${label}`;
const money = (amount: LocalAmount = 0) => formatMoney(amount);

/**
 * Returns the lines of the order summary that apply to the order.
 * @param discountableUsd value of the goods that count for shipping discounts. Adds a note that the others don't count
 */
export function summaryLines(amounts: OrderAmounts, summary: CheckoutSummary, discountableUsd?: number): MoneyLine[] {
  const { count, save = 0, discount = 0, fee: additionalFee = 0, specialOffer = 0 } = amounts;
  const {
    overWeightFee,
    handFee,
    shippingDiscount: undiscountedShipping,
    gst,
    duty,
    coupon,
    giftCards,
    cash,
  } = summary;
  return toMoneyLines([
    [true, `${count} ${'Original Price:'.zvtranslate(count)}`, money(amounts.product)],
    [save > 0, minus('You Save:'.zvtranslate()), money(save) + percentOffText(discount), 'less'],
    [true, `${count} ${'Goods Cost:'.zvtranslate(count)}`, money(amounts.needPayProductAmount)],
    [discountableUsd != null, 'noDiscountsTip'.zvtranslate(formatMoney(discountableUsd ?? 0, false, true)), ''],
    [additionalFee > 0, plus('Additional Fee:'.zvtranslate()), money(additionalFee)],
    [overWeightFee != null, translateLabel('Overweight Cost'), money(overWeightFee)],
    [handFee != null, translateLabel('Handling Fee'), money(handFee)],
    [
      undiscountedShipping != null,
      translateLabel('Shipping Cost for Items Without Shipping Discounts'),
      money(undiscountedShipping),
    ],
    [true, plus(translateLabel('Total Shipping Cost')), money(summary.freight)],
    [gst > 0, plus('GST:'), money(gst)],
    taxRow(summary),
    [duty > 0, plus(translateLabel('Duty')), money(duty)],
    [coupon > 0, minus('Coupon Redemption:'.zvtranslate()), money(coupon), 'less'],
    [giftCards > 0, minus(translateLabel('Gift Card Payment')), money(giftCards), 'less'],
    [specialOffer > 0, minus('APP Special offer:'.zvtranslate()), money(specialOffer), 'less'],
    [cash > 0, minus('Cash Payment:'.zvtranslate()), money(cash), 'less'],
    [true, 'Still Need to Pay:'.zvtranslate(), money(summary.stillNeed), 'total'],
  ]);
}

/** Returns a line with the sum of `vat` and `otherTaxes`. Without `otherTaxes`, it is only shown if `vat` is above 0. */
function taxRow({ vat: { percent, amount }, otherTaxes }: CheckoutSummary): MoneyRow {
  if (otherTaxes == null) return [amount > 0, plus(translateLabel(taxText(percent))), money(amount)];
  // without value-added tax, the label only names the other taxes
  return [true, translateLabel(taxText(percent, amount > 0 ? 'some' : 'all')), money(amount + otherTaxes)];
}
