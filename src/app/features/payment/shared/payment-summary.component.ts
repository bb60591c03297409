import { Component, inject } from '@angular/core';
import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { UsdAmount } from '../../../core/money/amount-types';
import { formatMoney } from '../../../core/money/format-money';
import { round } from '../../../core/money/round';
import { PaymentCenterInfo } from '../../../core/records/payment';
import { AppSharedModule } from '../../../shared/app-shared';
import { percentOffText, taxText } from '../../../shared/money-lines/money-line';
import { PaymentDetails } from '../payment-details.service';

@Component({
  selector: 'app-payment-summary',
  imports: [AppSharedModule],
  template: `
    <dl class="zv-sum">
      @for (row of rows; track row.label) {
        <div [class.less]="row.isDeduction" [class.line]="row.isTotal">
          <dt>{{ row.label | zvlabel }}</dt>
          <dd>{{ row.amount }}</dd>
        </div>
      }
    </dl>
  `,
})
export class PaymentSummaryComponent {
  private readonly details = inject(PaymentDetails);

  get rows() {
    const { info, due } = this.details;
    const { orderAmount: order, otherFee = 0 } = info;
    const { coupon, orderTotal, gst, vat } = due!;
    const toLocal = (usd: UsdAmount = 0) => this.details.inCurrency(info.appCurrency, usd);
    const row = (label: string, amount: number, more: { isShown?: boolean; note?: string } = {}) => {
      const { isShown = amount > 0, note = '' } = more;
      return {
        label: label.zvtranslate(),
        amount: formatMoney(amount, false, false, info.appCurrency) + note,
        isShown,
      };
    };
    const alwaysShown = { isShown: true };
    return [
      row('Product Cost', toLocal(order.productAmount), alwaysShown),
      row('Overweight Cost', toLocal(otherFee), { isShown: !!order.weightLimite }),
      // a rebate of exactly 1 stands for a handling fee
      row('Handling Fee', toLocal(otherFee), { isShown: order.rebate === 1 && !order.weightLimite }),
      row('Shipping Cost for Items Without Shipping Discounts', toLocal(order.noShippingDiscountFee)),
      row('Total Shipping Cost', toLocal(order.freightAmount), { isShown: true, note: discountNote(info) }),
      { ...row('', vat), label: taxLabel(info) },
      row('GST', gst),
      { ...row('Coupon Redemption', coupon), isDeduction: true },
      { ...row('Order Total', orderTotal, alwaysShown), isTotal: true },
      row('Total Paid', toLocal(order.totalPaidAmount), alwaysShown),
    ].filter(({ isShown }) => isShown) as { label: string; amount: string; isDeduction?: boolean; isTotal?: boolean }[];
  }
}

/** Returns the shipping discount plus the VIP discount, such as " (10% off)", or an empty text without discounts. */
function discountNote({ orderAmount: { rebate = 0 }, vipRebate = 0 }: PaymentCenterInfo): string {
  const isVip = vipRebate > 0 && vipRebate < 100;
  const percent = isVip ? Math.min(100, rebate + vipRebate) : rebate;
  return percentOffText(percent);
}

/** Returns the tax label: duty in the United States, VAT without other tax fees, else the fees and the VAT rate, if any. */
function taxLabel({ address, orderAmount, invoiceInfo }: PaymentCenterInfo): string {
  const { otherTaxFees = 0, ukVat } = orderAmount;
  if (address?.countryId === UNITED_STATES) return 'Duty'.zvtranslate();
  if (otherTaxFees <= 0) return 'VAT'.zvtranslate();
  const percent = round(100 * (invoiceInfo?.feePercent ?? 0), 2);
  return taxText(percent, otherTaxFees === ukVat ? 'all' : 'some');
}
