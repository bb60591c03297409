import { ApiResult, ResponseState } from './response-state';

const NOT_ELIGIBLE = "Sorry,you're not eligible to use this coupon.";

const MESSAGES: Partial<Record<number, string>> = {
  [ResponseState.CouponAlreadyAdded]: 'Sorry, you have already added this coupon!',
  [ResponseState.CouponAlreadyUsed]: 'Sorry, you have already used this coupon!',
  [ResponseState.CouponNotEligible]: NOT_ELIGIBLE,
  [ResponseState.CouponNotStarted]: 'Effective Time: {0}',
  [ResponseState.CouponMinAmount]: 'Minimum Using Amount: Goods Value ≥ {0}',
};

/**
 * Returns the translated reason why a coupon was refused. `message` is the date, the amount or the products to insert into
 * that text. For unknown states, the reason is an invalid coupon code.
 */
export function getCouponError({ state, message = '' }: Pick<ApiResult, 'state' | 'message'>): string {
  if (state === ResponseState.CouponRestricted) return 'Only for'.zvtranslate() + restrictionOf(message ?? '');
  const text = MESSAGES[state] ?? 'The coupon code is invalid.';
  // the server has not sent the date or amount
  const lacksValue = !message && text.includes('{0}');
  return (lacksValue ? NOT_ELIGIBLE : text).zvtranslate(message);
}

/** Returns the end of "Only for …": "usstock orders", "ukstock orders", "all available", or the server's message. */
function restrictionOf(message: string): string {
  const stock = ['usstock', 'ukstock'].find((name) => message.includes(name));
  if (stock) return ` ${stock} orders`;
  return ` ${message.includes('all available') ? 'all available'.zvtranslate() : message}`;
}
