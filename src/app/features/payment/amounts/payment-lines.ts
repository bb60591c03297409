import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { translateLabel } from '../../../core/i18n/translate';
import { LocalAmount, UsdAmount } from '../../../core/money/amount-types';
import { formatMoney } from '../../../core/money/format-money';
import { MoneyUtils } from '../../../core/money/money-utils';
import { round } from '../../../core/money/round';
import { PaymentCenterInfo } from '../../../core/records/payment';
import {
  isPositive,
  MoneyLine,
  percentOffText,
  shippingDiscount,
  taxText,
  toMoneyLines,
} from '../../../shared/money-lines/money-line';
import { AmountDue } from './amount-due';

/** Returns the lines of the order summary, in the order's currency. */
export function paymentLines(info: PaymentCenterInfo, { coupon, orderTotal, gst, vat }: AmountDue): MoneyLine[] {
  const { appCurrency: currency, orderAmount: order, otherFee } = info;
  const money = (amount: LocalAmount) => formatMoney(amount, false, false, currency);
  const discount = shippingDiscount(order.rebate, info.vipRebate);
  const convert = (usd: UsdAmount = 0) => money(MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd));
  return toMoneyLines([
    [true, translateLabel('Product Cost'), convert(order.productAmount)],
    [!!order.weightLimite, translateLabel('Overweight Cost'), convert(otherFee)],
    // a rebate of exactly 1 stands for a handling fee
    [order.rebate === 1 && !order.weightLimite, translateLabel('Handling Fee'), convert(otherFee)],
    [
      isPositive(order.noShippingDiscountFee),
      translateLabel('Shipping Cost for Items Without Shipping Discounts'),
      convert(order.noShippingDiscountFee),
    ],
    [true, translateLabel('Total Shipping Cost'), convert(order.freightAmount) + percentOffText(discount)],
    [vat > 0, translateLabel(taxLabel(info)), money(vat)],
    [gst > 0, translateLabel('GST'), money(gst)],
    [coupon > 0, translateLabel('Coupon Redemption'), money(coupon), 'less'],
    [true, translateLabel('Order Total'), money(orderTotal), 'sum'],
    [true, translateLabel('Total Paid'), convert(order.totalPaidAmount)],
  ]);
}

/** Returns the tax label: duty in the United States, VAT without other tax fees, else the fees and the VAT rate, if any. */
function taxLabel({ address, orderAmount, invoiceInfo }: PaymentCenterInfo): string {
  const { otherTaxFees = 0, ukVat } = orderAmount;
  if (address?.countryId === UNITED_STATES) return 'Duty';
  if (otherTaxFees <= 0) return 'VAT';
  const percent = round(100 * (invoiceInfo?.feePercent ?? 0), 2);
  return taxText(percent, otherTaxFees === ukVat ? 'all' : 'some');
}
