import { translate } from '../../../core/i18n/translate';
import { CustomerShippingDiscount } from '../../../core/records/account-lists';
import { Condition, discountTerms } from '../shared/shipping-discount';

const SECOND_STOREFRONT_CODE = 4;

/** Returns all conditions of a shipping discount: those for the order, the period of validity, the website and the method. */
export function conditionsOf(discount: CustomerShippingDiscount): Condition[] {
  const { startDate, endDate, promotionWay: storefrontCode, shippingName } = discount;
  const day = (date: string) => `${date.slice(0, 10)}, PT`;
  const period = startDate && endDate && `${day(startDate)} -\n${day(endDate)}`;
  return [
    ...discountTerms(discount),
    ...(period ? [['Period of Validity', period] satisfies Condition] : []),
    ['Applicable Website', storefrontCode === SECOND_STOREFRONT_CODE ? 'Zorvani Selected' : 'Zorvani'],
    ['Shipping Method', shippingName || translate('all available')],
  ];
}
