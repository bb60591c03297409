import { translateLabel } from '../../../core/i18n/translate';
import { formatMoney } from '../../../core/money/format-money';
import { OrderAmounts } from '../../../core/records/checkout';
import { percentOffText, taxText } from '../../../shared/money-lines/money-line';
import { CheckoutSummary } from './order-summary';

/** A row of the order summary, translated. */
export interface SummaryLine {
  label: string;
  amount: string;
  isDeduction?: boolean;
  /** Sentence below the row, as HTML. */
  note?: string;
}

const plus = (label: string) => `(+)${label}`;
const minus = (label: string) => `(-)${label}`;

/**
 * Returns the rows of the order summary that apply to the order, without the total.
 * @param discountableUsd value of the goods that count for shipping discounts. Adds a note that the others don't count
 */
export function summaryLines(amounts: OrderAmounts, summary: CheckoutSummary, discountableUsd?: number): SummaryLine[] {
  const { count, save = 0, discount = 0, fee: additionalFee = 0, specialOffer = 0 } = amounts;
  const {
    overWeightFee,
    handFee,
    shippingDiscount: undiscountedShipping,
    freight,
    gst,
    duty,
    coupon,
    giftCards,
    cash,
  } = summary;
  const note =
    discountableUsd == null ? undefined : 'noDiscountsTip'.zvtranslate(formatMoney(discountableUsd, false, true));
  const line = (label: string, amount: number | undefined): SummaryLine[] =>
    amount == null ? [] : [{ label, amount: formatMoney(amount) }];
  const addedLine = (label: string, amount: number) => (amount > 0 ? line(plus(label), amount) : []);
  const subtractedLine = (label: string, amount: number, suffix = ''): SummaryLine[] =>
    amount > 0 ? [{ label: minus(label), amount: formatMoney(amount) + suffix, isDeduction: true }] : [];
  return [
    ...line(`${count} ${'Original Price:'.zvtranslate(count)}`, amounts.product),
    ...subtractedLine('You Save:'.zvtranslate(), save, percentOffText(discount)),
    { label: `${count} ${'Goods Cost:'.zvtranslate(count)}`, amount: formatMoney(amounts.needPayProductAmount), note },
    ...addedLine('Additional Fee:'.zvtranslate(), additionalFee),
    ...line(translateLabel('Overweight Cost'), overWeightFee),
    ...line(translateLabel('Handling Fee'), handFee),
    ...line(translateLabel('Shipping Cost for Items Without Shipping Discounts'), undiscountedShipping),
    ...line(plus(translateLabel('Total Shipping Cost')), freight),
    ...addedLine('GST:', gst),
    ...taxLine(summary),
    ...addedLine(translateLabel('Duty'), duty),
    ...subtractedLine('Coupon Redemption:'.zvtranslate(), coupon),
    ...subtractedLine(translateLabel('Gift Card Payment'), giftCards),
    ...subtractedLine('APP Special offer:'.zvtranslate(), specialOffer),
    ...subtractedLine('Cash Payment:'.zvtranslate(), cash),
  ];
}

/** Returns a row with the sum of `vat` and `otherTaxes`. Without `otherTaxes`, returns no row if `vat` is 0. */
function taxLine({ vat, otherTaxes }: CheckoutSummary): SummaryLine[] {
  const { percent, amount } = vat;
  if (otherTaxes == null) {
    return amount > 0 ? [{ label: plus(translateLabel(taxText(percent))), amount: formatMoney(amount) }] : [];
  }
  // without value-added tax, the label only names the other taxes
  const label = translateLabel(taxText(percent, amount > 0 ? 'some' : 'all'));
  return [{ label, amount: formatMoney(amount + otherTaxes) }];
}
