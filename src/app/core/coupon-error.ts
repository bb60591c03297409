import { ApiResult, ResponseState } from './response-state';

const NOT_ELIGIBLE = "Sorry,you're not eligible to use this coupon.";

const REFUSALS: Partial<Record<number, string>> = {
  [ResponseState.CouponAlreadyAdded]: 'Sorry, you have already added this coupon!',
  [ResponseState.CouponAlreadyUsed]: 'Sorry, you have already used this coupon!',
  [ResponseState.CouponNotEligible]: NOT_ELIGIBLE,
  [ResponseState.CouponNotStarted]: 'Effective Time: {0}',
  [ResponseState.CouponMinAmount]: 'Minimum Using Amount: Goods Value ≥ {0}',
};

/** Why the shop refused a coupon, in words for the customer. */
export function getCouponError({ state, message = '' }: Pick<ApiResult, 'state' | 'message'>): string {
  if (state === ResponseState.CouponRestricted) return 'Only for'.zvtranslate() + scopeOf(message ?? '');
  const reason = REFUSALS[state] ?? 'The coupon code is invalid.';
  // a date or an amount that the shop doesn't name
  const isBare = !message && reason.includes('{0}');
  return (isBare ? NOT_ELIGIBLE : reason).zvtranslate(message);
}

function scopeOf(message: string): string {
  const stock = ['usstock', 'ukstock'].find((name) => message.includes(name));
  if (stock) return ` ${stock} orders`;
  return ` ${message.includes('all available') ? 'all available'.zvtranslate() : message}`;
}
