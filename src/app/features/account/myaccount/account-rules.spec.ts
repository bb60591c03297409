import { AccountHomeInfo } from '../../../core/records/account-home';
import { CustomerVipInfo } from '../../../core/records/vip';
import { hasVipGoal, isVip, mayUpgradeEarly } from '../../../shared/vip-levels';
import { ORDER_TILES, SHORTCUTS } from './account-links';
import { percent, percentOff } from './percent';

const vip = (vipRatingId: number, currAmount: number, freeShippingCustomer = false) =>
  ({ vipRatingId, currAmount, freeShippingCustomer }) as CustomerVipInfo;

it.each<[string, CustomerVipInfo | undefined, isVip: boolean, early: boolean, next: boolean]>([
  ['is not VIP before the response arrives', undefined, false, false, true],
  ['can upgrade early with enough spend and the old shipping discount', vip(0, 5000, true), false, true, true],
  ['cannot upgrade early with too little spend', vip(0, 4999.99, true), false, false, true],
  ['cannot upgrade early without the old shipping discount', vip(0, 5000), false, false, true],
  ['has a next level as VIP-1, also with the spend of VIP-2', vip(1, 10_000), true, false, true],
  ['has a next goal as VIP-2 until the level is kept', vip(2, 9999.99), true, false, true],
  ['has no next goal as VIP-2 with enough spend', vip(2, 10_000), true, false, false],
])('a customer %s', (_, info, ...expected) => {
  expect([isVip(info), mayUpgradeEarly(info), hasVipGoal(info)]).toEqual(expected);
});

it('converts discounts to percent without rounding errors', () => {
  expect([0.95, 0.93, 1, 0.975].map(percentOff)).toEqual([5, 7, 0, 2.5]);
  expect([0.1, 0.07].map(percent)).toEqual([10, 7]);
});

it.each([
  [0, undefined, undefined, undefined],
  [1, '1', '', '1'],
  [99, '99', '', '99'],
  [150, '...', '', '150'],
])('shows a count of %i on the badges of orders, reviews and coupons', (count, ...badges) => {
  const info = { orderQty: { Sent: count, Review: count }, notUseCouponQty: count } as AccountHomeInfo;
  const links = [...ORDER_TILES.filter(({ icon }) => /airplane|star/.test(icon)), SHORTCUTS[0]];
  expect(links.map(({ badge }) => badge?.(info))).toEqual(badges);
});
