import type { Routes } from '../call';
import { cashAccount, cashBalance, pointsAccount, pointsToCoupon } from '../rewards/accounts';
import { freeCoupons } from '../rewards/free-coupons';
import { orderGiftCard } from '../rewards/gift-cards';

export const rewardsRoutes: Routes = {
  'GET customer/cashAccount': cashAccount,
  'GET customer/getBalance': cashBalance,
  'GET customer/fashionPoints': pointsAccount,
  'GET customer/pointsToCoupon': pointsToCoupon,
  'GET index/getCouponIndex': freeCoupons,
  'POST checkout/createCouponOrder': orderGiftCard,
};
