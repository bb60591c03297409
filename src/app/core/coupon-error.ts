import { ApiResult, ResponseState } from './response-state';

const REFUSALS: Partial<Record<number, string>> = {
  [ResponseState.CouponAlreadyAdded]: 'Sorry, you have already added this coupon!',
  [ResponseState.CouponAlreadyUsed]: 'Sorry, you have already used this coupon!',
  [ResponseState.CouponNotEligible]: "Sorry,you're not eligible to use this coupon.",
  [ResponseState.CouponNotStarted]: 'Effective Time: {0}',
  [ResponseState.CouponMinAmount]: 'Minimum Using Amount: Goods Value ≥ {0}',
};

/** Why the shop refused a coupon, in words for the customer. */
export function getCouponError({ state, message = '' }: Pick<ApiResult, 'state' | 'message'>): string {
  if (state === ResponseState.CouponRestricted) return 'Only for'.zvtranslate() + scopeOf(message ?? '');
  return (REFUSALS[state] ?? 'The coupon code is invalid.').zvtranslate(message);
}

function scopeOf(message: string): string {
  const stock = ['usstock', 'ukstock'].find((name) => message.includes(name));
  if (stock) return ` ${stock} orders`;
  return ` ${message.includes('all available') ? 'all available'.zvtranslate() : message}`;
}
