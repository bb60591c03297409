import { couponOptions } from '../local-shop/coupons';
import { ShopState } from '../local-shop/state';
import { expect, test } from './journey';

test('the local shop reckons coupons by their conditions, in dollars and in the currency shown', () => {
  const { accounts, currencies } = new ShopState();
  const customer = accounts.find(({ email }) => email === 'mara.lind@example.com')!;
  customer.coupons = [
    { code: 'App_1st_Coupon_1', orderId: '26018250' },
    { code: 'SHINE10' },
    { code: 'VIP20' },
    { code: 'GIFT30', spent: 11.5 },
    { code: 'BEADS5' },
  ];
  const cases: [goods: number, currency: string, options: string][] = [
    // a "*" is what the shop proposes
    [48.99, 'USD', 'GIFT30 18.5'],
    [49, 'USD', 'GIFT30 18.5, BEADS5* 5'],
    [99.95, 'USD', 'SHINE10* 10, GIFT30 18.5, BEADS5 5'],
    [150.07, 'USD', 'SHINE10 15.01, VIP20* 30.01, GIFT30 18.5, BEADS5 5'],
    [150.07, 'JPY', 'SHINE10 2273, VIP20* 4544, GIFT30 2801, BEADS5 757'],
  ];
  for (const [goods, code, expected] of cases) {
    const currency = currencies.find((known) => known.code === code)!;
    const usable = couponOptions(customer, goods, currency).filter(({ enable }) => enable);
    const shown = usable.map(
      ({ couponCode, checked, couponValue }) => `${couponCode}${checked ? '*' : ''} ${couponValue}`,
    );
    expect(shown.join(', '), `${goods} in ${code}`).toBe(expected);
  }
});
