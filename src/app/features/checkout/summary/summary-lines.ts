import { colon } from '../../../core/i18n/translate';
import { moneyText } from '../../../core/money/money-text';
import { OrderAmounts } from '../../../core/records/checkout';
import { offText, taxText } from '../../../shared/money-lines/money-line';
import { CheckoutSummary } from './order-summary';

/** A line of the summary, in the customer's language. */
export interface SummaryLine {
  label: string;
  amount: string;
  /** It makes the order cheaper. */
  isLess?: boolean;
  /** A sentence below it, as HTML. */
  note?: string;
}

const plus = (label: string) => `(+)${label}`;
const minus = (label: string) => `(-)${label}`;

/** @param noDiscountOn US dollars of goods that count for shipping discounts, when some don't */
export function summaryLines(amounts: OrderAmounts, summary: CheckoutSummary, noDiscountOn?: number): SummaryLine[] {
  const { count, save = 0, discount = 0, fee = 0, specialOffer = 0 } = amounts;
  const { overWeightFee, handFee, shippingDiscount, freight, gst, duty, coupon, giftCards, cash } = summary;
  const note = noDiscountOn == null ? undefined : 'noDiscountsTip'.zvtranslate(moneyText(noDiscountOn, false, true));
  const line = (label: string, amount: number | undefined): SummaryLine[] =>
    amount == null ? [] : [{ label, amount: moneyText(amount) }];
  const more = (label: string, amount: number) => (amount > 0 ? line(plus(label), amount) : []);
  const less = (label: string, amount: number, suffix = ''): SummaryLine[] =>
    amount > 0 ? [{ label: minus(label), amount: moneyText(amount) + suffix, isLess: true }] : [];
  return [
    ...line(`${count} ${'Original Price:'.zvtranslate(count)}`, amounts.product),
    ...less('You Save:'.zvtranslate(), save, offText(discount)),
    { label: `${count} ${'Goods Cost:'.zvtranslate(count)}`, amount: moneyText(amounts.needPayProductAmount), note },
    ...more('Additional Fee:'.zvtranslate(), fee),
    ...line(colon('Overweight Cost'), overWeightFee),
    ...line(colon('Handling Fee'), handFee),
    ...line(colon('Shipping Cost for Items Without Shipping Discounts'), shippingDiscount),
    ...line(plus(colon('Total Shipping Cost')), freight),
    ...more('GST:', gst),
    ...taxLine(summary),
    ...more(colon('Duty'), duty),
    ...less('Coupon Redemption:'.zvtranslate(), coupon),
    ...less(colon('Gift Card Payment'), giftCards),
    ...less('APP Special offer:'.zvtranslate(), specialOffer),
    ...less('Cash Payment:'.zvtranslate(), cash),
  ];
}

function taxLine({ vat, otherTaxes }: CheckoutSummary): SummaryLine[] {
  const { percent, amount } = vat;
  if (otherTaxes == null) {
    return amount > 0 ? [{ label: plus(colon(taxText(percent))), amount: moneyText(amount) }] : [];
  }
  const label = colon(taxText(percent, amount > 0 ? 'some' : 'all'));
  return [{ label, amount: moneyText(amount + otherTaxes) }];
}
