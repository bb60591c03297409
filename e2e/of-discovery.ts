import type { Page } from '@playwright/test';
import { ResponseState } from '../src/app/core/response-state';
import { type Change, confirm, type Load } from './bad-line';
import { TOM } from './customers';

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
export const changesOfDiscovery: Record<string, Change> = {
  "a day's points": {
    endpoint: 'customer/appSingIn',
    path: '/tabs/discovery',
    button: (page) => tab(page).getByRole('button', { name: /Day 1/ }),
    done: 'You have signed in today and got 20 points!',
  },
  'a saved project': {
    endpoint: 'index/addInspirationLike',
    refusal: { state: ResponseState.SystemError },
    button: (page) => covers(page, 'inspirationProjects').first().locator('.like'),
    done: (page) => covers(page, 'inspirationProjects').first().locator('.like.on'),
  },
  'a saved video': {
    endpoint: 'index/addFavoriteVideo',
    button: (page) => covers(page, 'inspirationVideos').first().locator('.like'),
    done: (page) => covers(page, 'inspirationVideos').first().locator('.like.on'),
  },
  'a saved project less': {
    endpoint: 'index/removeInspirationLike',
    given: ({ state }) => state.likedProjects.of(TOM.id).length || state.likedProjects.add(TOM.id, 301),
    path: '/saved-inspirations',
    prepare: askToRemove,
    button: confirm,
    done: (page) => saved(page).getByText('Your inspiration list is empty'),
  },
  'a saved video less': {
    endpoint: 'index/removeFavoriteVideo',
    given: ({ state }) => state.likedVideos.of(TOM.id).length || state.likedVideos.add(TOM.id, 702),
    path: '/saved-inspirations;visit=81?type=2',
    prepare: askToRemove,
    button: confirm,
    done: (page) => saved(page).getByText('Your inspiration list is empty'),
  },
};

export const loadsOfDiscovery: Record<string, Load> = {
  'the week and its points': {
    endpoint: 'customer/getAppSignInInfo',
    mayBeEmpty: true,
    path: '/tabs/discovery',
    shown: (page) => tab(page).getByRole('button', { name: /Day 7/ }),
  },
  'what to make': {
    endpoint: 'index/inspirProject',
    mayBeEmpty: true,
    path: '/tabs/discovery',
    shown: (page) => covers(page, 'inspirationProjects'),
  },
  'what to watch': {
    endpoint: 'index/videoList',
    path: '/tabs/discovery',
    shown: (page) => covers(page, 'inspirationVideos'),
  },
  'saved projects': {
    endpoint: 'index/inspirationProjects',
    path: '/saved-inspirations',
    shown: (page) => saved(page).locator('.what'),
  },
  'saved videos': {
    endpoint: 'index/findVideoFavorite',
    path: '/saved-inspirations?type=2',
    shown: (page) => saved(page).locator('.what'),
  },
};
