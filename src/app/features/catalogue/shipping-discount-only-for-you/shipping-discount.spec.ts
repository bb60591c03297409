import { CustomerShippingDiscount } from '../../../core/records/account-lists';
import { discountTitle } from '../shared/shipping-discount';
import { conditionsOf } from './shipping-discount';

const validity = { startDate: '2026-05-01 00:00', endDate: '2026-06-30 00:00' };

it.each<[string, Partial<CustomerShippingDiscount>, string, Record<string, unknown>]>([
  [
    'by amount',
    { freightType: 2, reBate: 0.145, miniMum: 80 },
    '15% Shipping Discount',
    { 'Min. Using Amount': 'US $80.00', 'Shipping Method': 'all available', 'Applicable Website': 'Zorvani' },
  ],
  [
    'of 100 percent by quantity',
    { freightType: 1, reBate: 1, miniBatch: 60, weightLimite: 20, shippingName: 'DHL', promotionWay: 4 },
    '100% Shipping Discount',
    {
      'Min. Order Qty': 60,
      'Handling fee': 'US $0.00',
      'Max. Weight': '20kg (Excess weight will be charged according to additional weight. )',
      'Shipping Method': 'DHL',
      'Applicable Website': 'Zorvani Selected',
    },
  ],
  [
    'for VIPs',
    { freightType: 10, vipRebate: 20, miniMum: 50, minWeight: '2 kg' },
    '20% VIP Shipping Discount',
    {
      'Min. Using Amount': 'US $50.00',
      'Minimum shipping weight': '2 kg',
      'Shipping Method': 'all available',
      'Applicable Website': 'Zorvani',
    },
  ],
])('describes a shipping discount %s', (_, discount, title, conditions) => {
  const granted = { ...validity, ...discount } as CustomerShippingDiscount;
  expect(discountTitle(granted)).toBe(title);
  expect(Object.fromEntries(conditionsOf(granted))).toEqual({
    ...conditions,
    'Period of Validity': '2026-05-01, PT -\n2026-06-30, PT',
  });
});
