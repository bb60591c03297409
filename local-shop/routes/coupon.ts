import type { CouponOptions } from '../../src/app/core/records/coupon';
import type { Routes } from '../call';
import { claimCoupon, couponOptions, walletPage } from '../coupons';
import { cartValue } from './cart';

export const couponRoutes: Routes = {
  'GET coupon/bandFacebookCoupon': (call) =>
    claimCoupon(call.customer, call.query['couponCode'], cartValue(call), call.currency),
  'POST coupon/bandingCoupon': (call) =>
    claimCoupon(call.customer, call.body.couponCode, cartValue(call), call.currency),
  'GET coupon/recordGetCoupon': () => null,
  'GET coupon/getNewPlatformCoupons': ({ customer, query, currency }): CouponOptions => {
    const goods = Number(query['zvProductAmount'] ?? 0) + Number(query['selectedProductAmount'] ?? 0);
    return { couponOptions: couponOptions(customer, goods, currency) };
  },
  'GET coupon/findPageCouponsByCondition': ({ customer, query, currency }) =>
    walletPage(customer, Number(query['condition']), query['page'], currency),
};
