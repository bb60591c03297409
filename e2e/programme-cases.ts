import type { Page } from '@playwright/test';
import { ResponseState } from '../src/app/core/response-state';
import type { LoadCase, MutationCase } from './network-errors';

/** Opens one of the three tabs of the offers for new customers. */
export const openOffers = (page: Page, name: string) =>
  page.locator('app-new-user').getByRole('tab', { name, exact: true }).click();

const openBenefits = (page: Page) => openOffers(page, 'Various Membership Benefits');

export const programmeMutations: Record<string, MutationCase> = {
  'adding the free sample to the cart': {
    endpoint: 'cart/addToCart',
    path: '/new-user',
    refusal: { res: { state: ResponseState.ProductOffShelf } },
    prepare: openBenefits,
    button: (page) => page.locator('app-benefits app-product-row').getByRole('button', { name: 'Add To Cart' }),
    expectedResult: 'You have 1 of this product in your shopping cart.',
  },
};

export const programmeLoads: Record<string, LoadCase> = {
  'benefits of a first order': {
    endpoint: 'index/newUserOther',
    path: '/new-user',
    open: openBenefits,
    loadedContent: (page) => page.locator('app-benefits app-product-row'),
  },
  'popular categories': {
    endpoint: 'index/hotCategory',
    path: '/new-user',
    open: (page) => openOffers(page, 'Hot Picks For You'),
    loadedContent: (page) => page.locator('app-hot-picks .tile'),
  },
  invitations: {
    endpoint: 'customer/getInviteActivity',
    mayBeEmpty: true,
    path: '/invite-user',
    loadedContent: (page) => page.locator('app-invite-user .result'),
  },
  'VIP progress': {
    endpoint: 'myAccount/getVipInfo',
    path: '/vip-user-info',
    loadedContent: (page) => page.locator('app-vip-user-info .way'),
  },
  'shipping offers': {
    endpoint: 'cart/customerCountryFreightRebate',
    path: '/help-freight-activity',
    loadedContent: (page) => page.locator('app-freight-card'),
  },
};
