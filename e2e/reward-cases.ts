import type { Page } from '@playwright/test';
import { TOM } from './customers';
import type { LoadCase, MutationCase } from './network-errors';

const onTop = (page: Page, name: string) => page.locator(`${name}:not(.ion-page-hidden)`);
const giftCard = (page: Page) => onTop(page, 'app-gift-card');

/** For the customer Mara, who has coupons, cash and points. */
export const rewardMutations: Record<string, MutationCase> = {
  'claiming a free coupon': {
    endpoint: 'coupon/bandingCoupon',
    path: '/coupon-index',
    isOutcomeReloaded: true,
    button: (page) => onTop(page, 'app-coupon-index').getByRole('button', { name: 'Copy Code' }).first(),
    expectedResult: (page) => onTop(page, 'app-coupon-index').getByRole('img', { name: 'Added successfully!' }),
  },
  'converting points into a coupon': {
    endpoint: 'customer/pointsToCoupon',
    path: '/point',
    prepare: (page) => onTop(page, 'app-point').getByPlaceholder('points').fill('500'),
    button: (page) => onTop(page, 'app-point').getByRole('button', { name: 'Convert into a Coupon' }),
    expectedResult: 'Your coupon is ready. You can find it in My Account > Coupon.',
  },
  'requesting a refund of the cash balance': {
    endpoint: 'customer/refundRequest',
    path: '/cash',
    mayBeEmpty: true,
    isRetriedByCustomer: true,
    button: (page) => onTop(page, 'app-cash').getByRole('button', { name: 'Refund' }),
    expectedResult: (page) => onTop(page, 'app-cash').getByRole('status'),
  },
  'buying a gift card': {
    endpoint: 'checkout/createCouponOrder',
    // if the app didn't wait for the list of earlier orders, the new one would already be in it
    setUp: ({ control }) => control.override('order/getAllOrder', { delay: 500 }),
    path: '/gift-card',
    refusal: { state: 1, message: 'Sold out' },
    unknownOutcomeText: 'No order has arrived so far. You can place it again.',
    prepare: async (page) => {
      await giftCard(page).getByLabel("Recipient's Name").fill('Tom');
      await giftCard(page).getByLabel('Your Name').fill('Mara');
      await giftCard(page).getByLabel("Recipient's Email").fill(TOM.email);
      await giftCard(page).getByLabel('Confirm Email').fill(TOM.email);
    },
    button: (page) => giftCard(page).getByRole('button', { name: 'Buy' }),
    expectedResult: (page) => onTop(page, 'app-payment').locator('.zv-due'),
  },
};

export const rewardLoads: Record<string, LoadCase> = {
  coupons: {
    endpoint: 'coupon/findPageCouponsByCondition',
    mayBeEmpty: true,
    path: '/coupon',
    loadedContent: (page) => page.locator('app-coupon article'),
  },
  'cash transactions': {
    endpoint: 'customer/cashAccount',
    mayBeEmpty: true,
    path: '/cash',
    loadedContent: (page) => page.locator('app-cash article'),
  },
  'cash balance': {
    endpoint: 'customer/getBalance',
    mayBeEmpty: true,
    path: '/cash',
    loadedContent: (page) => page.locator('app-cash').getByRole('button', { name: 'Refund' }),
  },
  points: {
    endpoint: 'customer/fashionPoints',
    mayBeEmpty: true,
    path: '/point',
    loadedContent: (page) => page.locator('app-point tbody tr'),
  },
  'free coupons': {
    endpoint: 'index/getCouponIndex',
    mayBeEmpty: true,
    path: '/coupon-index',
    loadedContent: (page) => page.locator('app-coupon-index article'),
  },
};
