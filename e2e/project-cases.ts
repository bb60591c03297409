import type { Page } from '@playwright/test';
import type { LoadCase, MutationCase } from './network-errors';

export const PROJECT = '/discovery-info?projectId=302&projectName=Tiger%20Eye';

const projectPage = (page: Page) => page.locator('app-discovery-info:not(.ion-page-hidden)');
const videoSheet = (page: Page) => page.locator('app-video-detail-modal');

export const videoCover = (page: Page) => page.locator('#inspirationVideos app-cover .name').first();

export const projectMutations: Record<string, MutationCase> = {
  'adding the materials of a project to the cart': {
    endpoint: 'cart/batchAddToCart',
    path: PROJECT,
    refusal: { total: 0, cartCount: 0 },
    button: (page) => projectPage(page).locator('app-used-foot').getByRole('button', { name: 'Add To Cart' }),
    expectedResult: 'Added to your cart',
  },
};

export const projectLoads: Record<string, LoadCase> = {
  'project details': {
    endpoint: 'index/inspirationDetail',
    path: PROJECT,
    loadedContent: (page) => projectPage(page).locator('app-product-row'),
  },
  'project list': {
    endpoint: 'index/inspirationList',
    mayBeEmpty: true,
    path: '/discovery-list',
    loadedContent: (page) => page.locator('app-discovery-list app-cover'),
  },
  'video details': {
    endpoint: 'index/videoDetail',
    path: '/tabs/discovery',
    open: (page) => videoCover(page).click(),
    loadedContent: (page) => videoSheet(page).locator('app-product-row'),
  },
};
