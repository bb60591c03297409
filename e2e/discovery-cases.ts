import type { Page } from '@playwright/test';
import { ResponseState } from '../src/app/core/response-state';
import { TOM } from './customers';
import { confirmButton, type LoadCase, type MutationCase } from './network-errors';

const tab = (page: Page) => page.locator('app-discovery');
const saved = (page: Page) => page.locator('app-saved-inspirations:not(.ion-page-hidden)');
const covers = (page: Page, section: string) => page.locator(`#${section} app-cover`);

/** Opens the question whether the first one shall go. */
async function askToRemove(page: Page): Promise<void> {
  await saved(page)
    .getByRole('button', { name: /^Remove/ })
    .first()
    .click();
}

/** Of somebody who has not saved anything yet. */
export const discoveryMutations: Record<string, MutationCase> = {
  "a day's points": {
    endpoint: 'customer/appSingIn',
    path: '/tabs/discovery',
    button: (page) => tab(page).getByRole('button', { name: /Day 1/ }),
    expectedResult: 'You have signed in today and got 20 points!',
  },
  'a saved project': {
    endpoint: 'index/addInspirationLike',
    refusal: { state: ResponseState.SystemError },
    button: (page) => covers(page, 'inspirationProjects').first().locator('.like'),
    expectedResult: (page) => covers(page, 'inspirationProjects').first().locator('.like.on'),
  },
  'a saved video': {
    endpoint: 'index/addFavoriteVideo',
    button: (page) => covers(page, 'inspirationVideos').first().locator('.like'),
    expectedResult: (page) => covers(page, 'inspirationVideos').first().locator('.like.on'),
  },
  'a saved project less': {
    endpoint: 'index/removeInspirationLike',
    setUp: ({ state }) => state.likedProjects.of(TOM.id).length || state.likedProjects.add(TOM.id, 301),
    path: '/saved-inspirations',
    prepare: askToRemove,
    button: confirmButton,
    expectedResult: (page) => saved(page).getByText('Your inspiration list is empty'),
  },
  'a saved video less': {
    endpoint: 'index/removeFavoriteVideo',
    setUp: ({ state }) => state.likedVideos.of(TOM.id).length || state.likedVideos.add(TOM.id, 702),
    path: '/saved-inspirations;visit=81?type=2',
    prepare: askToRemove,
    button: confirmButton,
    expectedResult: (page) => saved(page).getByText('Your inspiration list is empty'),
  },
};

export const discoveryLoads: Record<string, LoadCase> = {
  'the week and its points': {
    endpoint: 'customer/getAppSignInInfo',
    mayBeEmpty: true,
    path: '/tabs/discovery',
    loadedContent: (page) => tab(page).getByRole('button', { name: /Day 7/ }),
  },
  'what to make': {
    endpoint: 'index/inspirProject',
    mayBeEmpty: true,
    path: '/tabs/discovery',
    loadedContent: (page) => covers(page, 'inspirationProjects'),
  },
  'what to watch': {
    endpoint: 'index/videoList',
    path: '/tabs/discovery',
    loadedContent: (page) => covers(page, 'inspirationVideos'),
  },
  'saved projects': {
    endpoint: 'index/inspirationProjects',
    path: '/saved-inspirations',
    loadedContent: (page) => saved(page).locator('.what'),
  },
  'saved videos': {
    endpoint: 'index/findVideoFavorite',
    path: '/saved-inspirations?type=2',
    loadedContent: (page) => saved(page).locator('.what'),
  },
};
