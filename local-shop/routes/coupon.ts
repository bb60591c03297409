import type { Routes } from '../call';
import { claimCoupon, walletPage } from '../coupons';
import { cartValue } from './cart';

export const couponRoutes: Routes = {
  'GET coupon/bandFacebookCoupon': (call) =>
    claimCoupon(call.customer, call.query['couponCode'], cartValue(call), call.currency),
  'POST coupon/bandingCoupon': (call) =>
    claimCoupon(call.customer, call.body.couponCode, cartValue(call), call.currency),
  'GET coupon/recordGetCoupon': () => null,
  'GET coupon/findPageCouponsByCondition': ({ customer, query, currency }) =>
    walletPage(customer, query['condition'], currency),
};
