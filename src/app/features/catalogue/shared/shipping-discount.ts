import { translate } from '../../../core/i18n/translate';
import { formatMoney } from '../../../core/money/format-money';
import { toPercent } from '../../../core/money/multiply';
import { FreightType, ShippingDiscountRule } from '../../../core/records/product-detail';

/** Condition of a discount. The label still has to be translated. */
export type Condition = [label: string, value: string | number];

/** Returns the translated title of a discount, such as "15% Shipping Discount". */
export function discountTitle({ freightType, reBate = 0, vipRebate = 0 }: ShippingDiscountRule): string {
  const isVip = freightType === FreightType.Vip;
  const percent = isVip ? vipRebate : toPercent(reBate);
  const name = translate(isVip ? 'VIP Shipping Discount' : 'Shipping Discount');
  return percent ? `${percent}% ${name}` : name;
}

/** Returns the conditions of a shipping discount for the order: quantity or amount, weight, and handling fee. */
export function discountTerms(rule: ShippingDiscountRule): Condition[] {
  const { freightType, miniBatch = 0, miniMum = 0, minWeight, reBate: discount = 0, fee = 0, weightLimite = 0 } = rule;
  const excess = 'kg (Excess weight will be charged according to additional weight. )';
  const terms: [string, string | number | false | undefined][] = [
    ['Min. Order Qty', freightType === FreightType.ByQuantity && miniBatch],
    ['Min. Using Amount', freightType !== FreightType.ByQuantity && formatMoney(miniMum, false, /* convert */ true)],
    ['Minimum shipping weight', minWeight || false],
    ['Handling fee', discount >= 1 && formatMoney(fee, false, /* convert */ true)],
    ['Max. Weight', weightLimite > 0 && `${weightLimite}${translate(excess)}`],
  ];
  return terms.filter((term): term is Condition => term[1] !== false && term[1] !== undefined);
}
