import type { Page } from '@playwright/test';
import { ResponseState } from '../src/app/core/response-state';
import { TOM } from './customers';
import { confirmButton, type LoadCase, type MutationCase } from './network-errors';

const discoveryTab = (page: Page) => page.locator('app-discovery');
const savedPage = (page: Page) => page.locator('app-saved-inspirations:not(.ion-page-hidden)');
const covers = (page: Page, section: string) => page.locator(`#${section} app-cover`);

/** Taps "Remove" for the first saved item, which opens the dialog to confirm it. */
async function openRemoveDialog(page: Page): Promise<void> {
  await savedPage(page)
    .getByRole('button', { name: /^Remove/ })
    .first()
    .click();
}

/** For a customer without saved projects and videos. */
export const discoveryMutations: Record<string, MutationCase> = {
  'claiming the daily points': {
    endpoint: 'customer/appSingIn',
    path: '/tabs/discovery',
    isOutcomeReloaded: true,
    button: (page) => discoveryTab(page).getByRole('button', { name: /Day 1/ }),
    expectedResult: (page) => discoveryTab(page).getByRole('button', { name: /Day 1/, pressed: true }),
  },
  'saving a project': {
    endpoint: 'index/addInspirationLike',
    refusal: { state: ResponseState.SystemError },
    isRetriedByCustomer: true,
    button: (page) => covers(page, 'inspirationProjects').first().locator('.like'),
    expectedResult: (page) => covers(page, 'inspirationProjects').first().locator('.like.on'),
  },
  'saving a video': {
    endpoint: 'index/addFavoriteVideo',
    isRetriedByCustomer: true,
    button: (page) => covers(page, 'inspirationVideos').first().locator('.like'),
    expectedResult: (page) => covers(page, 'inspirationVideos').first().locator('.like.on'),
  },
  'removing a saved project': {
    endpoint: 'index/removeInspirationLike',
    setUp: ({ state }) => state.likedProjects.of(TOM.id).length || state.likedProjects.add(TOM.id, 301),
    path: '/saved-inspirations',
    prepare: openRemoveDialog,
    button: confirmButton,
    expectedResult: (page) => savedPage(page).getByText('Your inspiration list is empty'),
  },
  'removing a saved video': {
    endpoint: 'index/removeFavoriteVideo',
    setUp: ({ state }) => state.likedVideos.of(TOM.id).length || state.likedVideos.add(TOM.id, 702),
    path: '/saved-inspirations;visit=81?type=2',
    prepare: openRemoveDialog,
    button: confirmButton,
    expectedResult: (page) => savedPage(page).getByText('Your inspiration list is empty'),
  },
};

export const discoveryLoads: Record<string, LoadCase> = {
  'calendar of daily points': {
    endpoint: 'customer/getAppSignInInfo',
    mayBeEmpty: true,
    path: '/tabs/discovery',
    loadedContent: (page) => discoveryTab(page).getByRole('button', { name: /Day 7/ }),
  },
  'inspiration projects': {
    endpoint: 'index/inspirProject',
    mayBeEmpty: true,
    path: '/tabs/discovery',
    loadedContent: (page) => covers(page, 'inspirationProjects'),
  },
  'inspiration videos': {
    endpoint: 'index/videoList',
    path: '/tabs/discovery',
    loadedContent: (page) => covers(page, 'inspirationVideos'),
  },
  'saved projects': {
    endpoint: 'index/inspirationProjects',
    path: '/saved-inspirations',
    loadedContent: (page) => savedPage(page).locator('.what'),
  },
  'saved videos': {
    endpoint: 'index/findVideoFavorite',
    path: '/saved-inspirations?type=2',
    loadedContent: (page) => savedPage(page).locator('.what'),
  },
};
