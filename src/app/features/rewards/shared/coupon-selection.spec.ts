import { CouponOption } from '../../../core/records/coupon';
import { increasesDiscount, selectedCouponsValue, selectInitialCoupons, toggleCoupon } from './coupon-selection';

/** Creates coupons (small letters) and gift cards (capitals). "-" marks an option that can't be used, "*" a selected one. */
function options(text: string): CouponOption[] {
  return text.split(' ').map(
    (option) =>
      ({
        couponCode: option[0],
        couponType: option[0] < 'a' ? 'Gift' : 'Coupon',
        couponValue: 0.1,
        enable: !option.includes('-'),
        checked: option.includes('*'),
      }) as CouponOption,
  );
}

const selectedCodes = (list: CouponOption[]) =>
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
  // the server may have selected a coupon that can't be used
  ['a b-*', 'a', false, 'a'],
  ['a* a* b', 'b', false, 'b'],
  ['a* b G', 'G', true, 'G'],
  ['a G*', 'G', true, ''],
])('%s: a tap on %s (only one per order: %s) results in the selection "%s"', (text, code, onlyOne, result) => {
  const list = options(text);
  toggleCoupon(
    list,
    list.find(({ couponCode }) => couponCode === code)!,
    onlyOne,
  );
  expect(selectedCodes(list)).toBe(result);
});

it.each<[string, string[] | undefined, boolean, string]>([
  ['a* b G', undefined, false, 'a'],
  ['a* b G', ['b', 'G'], false, 'bG'],
  ['a* b', [], false, ''],
  // the chosen coupon no longer fits the cart
  ['a* b- G* H', ['b', 'H'], false, 'aH'],
  ['a* b G-', ['G'], false, ''],
  // the chosen coupon was used for an earlier order
  ['a* b', ['x'], false, 'a'],
  // the order to pay has used the chosen gift card. Its customer didn't want the coupon
  ['a* b', ['X'], true, ''],
  ['a* b- G*', undefined, true, 'a'],
])('%s: with the earlier choice %j (only one per order: %s) selects "%s" at first', (text, chosen, onlyOne, result) => {
  const list = options(text);
  selectInitialCoupons(list, chosen, onlyOne);
  expect(selectedCodes(list)).toBe(result);
});

it.each([
  ['a b', 'b', true],
  ['a* b', 'b', false],
  ['a* G', 'G', true],
  ['a* b-', 'b', false],
])('%s: a tap on %s increases the discount: %s', (text, code, result) => {
  const list = options(text);
  expect(
    increasesDiscount(
      list,
      list.find(({ couponCode }) => couponCode === code)!,
    ),
  ).toBe(result);
  expect(list).toEqual(options(text));
});

it('adds the values of the selected coupons without rounding errors', () => {
  expect(selectedCouponsValue(options('a* b G* H* I*'))).toBe(0.4);
  expect(selectedCouponsValue(options('a* G* H*'))).toBe(0.3);
});
