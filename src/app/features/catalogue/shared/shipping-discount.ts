import { translate } from '../../../core/i18n/translate';
import { formatMoney } from '../../../core/money/format-money';
import { toPercent } from '../../../core/money/multiply';
import { FreightType, ShippingDiscountRule } from '../../../core/records/product-detail';

/** Condition of a discount. The label still has to be translated. */
export type Condition = [label: string, value: string | number];

/** Returns the translated title of a discount, such as "15% Shipping Discount" or "20% VIP Shipping Discount". */
export function discountTitle({ freightType, reBate = 0, vipRebate = 0 }: ShippingDiscountRule): string {
  const isVip = freightType === FreightType.Vip;
  const percent = isVip ? vipRebate : toPercent(reBate);
  const name = translate(isVip ? 'VIP Shipping Discount' : 'Shipping Discount');
  return percent ? `${percent}% ${name}` : name;
}

/** Returns the conditions for the order: minimum quantity or amount, weight limits, and the handling fee of free shipping. */
export function discountTerms(rule: ShippingDiscountRule): Condition[] {
  const {
    freightType,
    miniBatch: minQty = 0,
    miniMum: minAmount = 0,
    minWeight,
    reBate: discount = 0,
    fee = 0,
    weightLimite: maxWeight = 0,
  } = rule;
  const excess = 'kg (Excess weight will be charged according to additional weight. )';
  const terms: [string, string | number | false | undefined][] = [
    ['Min. Order Qty', freightType === FreightType.ByQuantity && minQty],
    [
      'Min. Using Amount',
      freightType !== FreightType.ByQuantity && formatMoney(minAmount, /* withoutSign */ false, /* convert */ true),
    ],
    ['Minimum shipping weight', minWeight || false],
    ['Handling fee', discount >= 1 && formatMoney(fee, /* withoutSign */ false, /* convert */ true)],
    ['Max. Weight', maxWeight > 0 && `${maxWeight}${translate(excess)}`],
  ];
  return terms.filter((term): term is Condition => term[1] !== false && term[1] !== undefined);
}
