import Big from 'big.js';
import { translate } from '../../../core/i18n/translate';
import { moneyText } from '../../../core/money/money-text';
import { CustomerShippingDiscount, FreightType } from '../../../core/records/account-lists';

const SECOND_STOREFRONT = 4;

/** "15% Shipping Discount" */
export function titleOf({ freightType, reBate = 0, vipRebate = 0 }: CustomerShippingDiscount): string {
  if (freightType === FreightType.Vip) return `${vipRebate}% ${translate('VIP Shipping Discount')}`;
  return `${Big(reBate).times(100).round()}% ${translate('Shipping Discount')}`;
}

/** What the discount takes and where it holds, as labels with their values. */
export function conditionsOf(discount: CustomerShippingDiscount): [string, string | number][] {
  const { freightType, miniBatch = 0, miniMum = 0, minWeight, reBate = 0, fee = 0, weightLimite = 0 } = discount;
  const { startDate, endDate, promotionWay, shippingName } = discount;
  const day = (date: string) => `${date.slice(0, 10)}, PT`;
  const excess = 'kg (Excess weight will be charged according to additional weight. )';
  const conditions: [string, string | number | false | undefined][] = [
    ['Min. Order Qty', freightType === FreightType.ByQuantity && miniBatch],
    ['Min. Using Amount', freightType !== FreightType.ByQuantity && moneyText(miniMum, false, true)],
    ['Minimum shipping weight', minWeight || false],
    ['Handling fee', reBate >= 1 && moneyText(fee, false, true)],
    ['Max. Weight', weightLimite > 0 && `${weightLimite}${translate(excess)}`],
    ['Period of Validity', `${day(startDate)} -\n${day(endDate)}`],
    ['Applicable Website', promotionWay === SECOND_STOREFRONT ? 'Zorvani Selected' : 'Zorvani'],
    ['Shipping Method', shippingName || translate('all available')],
  ];
  return conditions.filter((line): line is [string, string | number] => line[1] !== false && line[1] !== undefined);
}
