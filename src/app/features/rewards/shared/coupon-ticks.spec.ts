import { CouponOption } from '../../../core/records/coupon';
import { increasesDiscount, selectedCouponsValue, selectInitialCoupons, toggleCoupon } from './coupon-selection';

/** "a b- G" are two coupons and a gift card; the second can't be used. A "*" says that the shop or the customer ticked it. */
function options(text: string): CouponOption[] {
  return text.split(' ').map(
    (word) =>
      ({
        couponCode: word[0],
        couponType: word[0] < 'a' ? 'Gift' : 'Coupon',
        couponValue: 0.1,
        enable: !word.includes('-'),
        checked: word.includes('*'),
      }) as CouponOption,
  );
}

const ticked = (list: CouponOption[]) =>
  list
    .filter(({ checked }) => checked)
    .map(({ couponCode }) => couponCode)
    .join('');

it.each([
  ['a b G', 'a', false, 'a'],
  ['a* b G*', 'b', false, 'bG'],
  ['a* b G*', 'a', false, 'G'],
  ['a* G H*', 'G', false, 'aGH'],
  ['a* b-', 'b', false, 'a'],
  // the shop may have ticked what can't be used
  ['a b-*', 'a', false, 'a'],
  ['a* a* b', 'b', false, 'b'],
  ['a* b G', 'G', true, 'G'],
  ['a G*', 'G', true, ''],
])('%s: a tap on %s (only one: %s) leaves %s', (text, code, onlyOne, result) => {
  const list = options(text);
  toggleCoupon(
    list,
    list.find(({ couponCode }) => couponCode === code)!,
    onlyOne,
  );
  expect(ticked(list)).toBe(result);
});

it.each<[string, string[] | undefined, boolean, string]>([
  ['a* b G', undefined, false, 'a'],
  ['a* b G', ['b', 'G'], false, 'bG'],
  ['a* b', [], false, ''],
  ['a* b-', ['b'], false, ''],
  // used for an earlier order
  ['a* b', ['x'], false, 'a'],
  ['a* b- G*', undefined, true, 'a'],
])('%s with the choice %j (only one: %s) begins with %s', (text, chosen, onlyOne, result) => {
  const list = options(text);
  selectInitialCoupons(list, chosen, onlyOne);
  expect(ticked(list)).toBe(result);
});

it.each([
  ['a b', 'b', true],
  ['a* b', 'b', false],
  ['a* G', 'G', true],
  ['a* b-', 'b', false],
])('%s: %s pays more: %s', (text, code, result) => {
  const list = options(text);
  expect(
    increasesDiscount(
      list,
      list.find(({ couponCode }) => couponCode === code)!,
    ),
  ).toBe(result);
  expect(list).toEqual(options(text));
});

it('adds up what is ticked, to the cent', () => {
  expect(selectedCouponsValue(options('a* b G* H* I*'))).toBe(0.4);
  expect(selectedCouponsValue(options('a* G* H*'))).toBe(0.3);
});
