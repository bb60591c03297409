import { getCouponError } from './coupon-error';
import { ResponseState } from './response-state';

test.each([
  [ResponseState.CouponAlreadyUsed, undefined, 'Sorry, you have already used this coupon!'],
  [ResponseState.CouponNotStarted, '2026-11-02', 'Effective Time: 2026-11-02'],
  [ResponseState.CouponNotStarted, null, "Sorry,you're not eligible to use this coupon."],
  [ResponseState.CouponMinAmount, 'US $300.00', 'Minimum Using Amount: Goods Value ≥ US $300.00'],
  [ResponseState.CouponRestricted, 'usstock,ukstock', 'Only for usstock orders'],
  [ResponseState.CouponRestricted, 'the ukstock', 'Only for ukstock orders'],
  [ResponseState.CouponRestricted, 'all available products', 'Only for all available'],
  [ResponseState.CouponRestricted, 'VIP customers', 'Only for VIP customers'],
  [ResponseState.CouponRestricted, null, 'Only for '],
  [ResponseState.SystemError, 'boom', 'The coupon code is invalid.'],
])('explains why a coupon was refused, for state %i and message %s', (state, message, text) => {
  expect(getCouponError({ state, message: message as string | undefined })).toBe(text);
});
