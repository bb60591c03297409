import type { Page } from '@playwright/test';
import { ResponseState } from '../src/app/core/response-state';
import type { Change, Load } from './bad-line';

/** The offers for new customers have three tabs. */
export const openOffers = (page: Page, name: string) =>
  page.locator('app-new-user').getByRole('tab', { name, exact: true }).click();

const openBenefits = (page: Page) => openOffers(page, 'Various Membership Benefits');

export const changesOfProgrammes: Record<string, Change> = {
  'the free sample into the cart': {
    endpoint: 'cart/addToCart',
    path: '/new-user',
    refusal: { res: { state: ResponseState.ProductOffShelf } },
    prepare: openBenefits,
    button: (page) => page.locator('app-benefits .sample').getByRole('button', { name: 'Add To Cart' }),
    done: 'You have 1 of this product in your shopping cart.',
  },
};

export const loadsOfProgrammes: Record<string, Load> = {
  'what a first order brings': {
    endpoint: 'index/newUserOther',
    path: '/new-user',
    open: openBenefits,
    shown: (page) => page.locator('app-benefits .sample'),
  },
  'categories that others like': {
    endpoint: 'index/hotCategory',
    path: '/new-user',
    open: (page) => openOffers(page, 'Hot Picks For You'),
    shown: (page) => page.locator('app-hot-picks .tile'),
  },
  invitations: {
    endpoint: 'customer/getInviteActivity',
    mayBeEmpty: true,
    path: '/invite-user',
    shown: (page) => page.locator('app-invite-user .result'),
  },
  'the way to VIP': {
    endpoint: 'myAccount/getVipInfo',
    path: '/vip-user-info',
    shown: (page) => page.locator('app-vip-user-info .way'),
  },
  'shipping offers': {
    endpoint: 'cart/customerCountryFreightRebate',
    path: '/help-freight-activity',
    shown: (page) => page.locator('app-freight-card'),
  },
};
