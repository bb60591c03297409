import type { Locator, Page } from '@playwright/test';
import { storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, type Phone, test } from './phone';
import { videoCover } from './project-cases';

const project = (page: Page) => page.locator('app-discovery-info:not(.ion-page-hidden)');
const video = (page: Page) => page.locator('app-video-detail-modal');
const foot = (of: Locator) => of.locator('app-used-foot');

async function begin(page: Page, phone: Phone, path: string): Promise<void> {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, path);
}

test('a project is found, its materials are bought without one of them, and its instructions kept', async ({
  page,
  phone,
  shop,
}) => {
  await begin(page, phone, '/discovery-list');
  await page.getByRole('button', { name: 'Tiger Eye and Lava Stone Bracelet' }).click();
  await expect(project(page).getByRole('heading', { level: 1 })).toHaveText('Tiger Eye and Lava S...');

  const rows = project(page).locator('app-used-product');
  await rows.nth(1).getByRole('checkbox').click();
  await expect(project(page).getByRole('checkbox', { name: 'Select All' })).not.toBeChecked();
  await rows.first().getByRole('button', { name: 'More' }).click();
  await rows.first().locator('.name').click();
  await expect(page.locator('page-product-detail h1')).toBeVisible();
  await phone.pressBack();
  await foot(project(page)).getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.locator('ion-toast')).toContainText('Added to your cart');
  const tom = shop.state.byToken(TOM.token)!;
  expect(shop.state.cart(tom.id).map(({ qty }) => qty)).toEqual([1, 2]);

  await project(page).getByRole('button', { name: 'Download Instructions' }).click();
  await expect.poll(() => phone.callOptions('Share.share')).toHaveLength(1);
  const [[name, file]] = [...phone.files].filter(([address]) => address.endsWith('.pdf'));
  expect([name, file.subarray(0, 5).toString()]).toEqual([expect.stringContaining('TigerEye'), '%PDF-']);

  // another project takes the place of this one, all of it at once
  shop.control.override('index/inspirationDetail', { delay: 500 });
  const related = project(page).getByRole('button', { name: 'Related Projects' });
  await related.click();
  await expect(related).toHaveAttribute('aria-pressed', 'true');
  const next = project(page).locator('app-cover .name').first();
  const title = (await next.textContent())!.trim();
  await next.click();
  await expect(project(page).getByRole('button', { name: 'Share' })).toBeHidden();
  await project(page).getByRole('button', { name: 'Share' }).click();
  await expect.poll(() => phone.callOptions('Share.share').at(-1).text).toContain(title);
  expect(phone.callOptions('Share.share').at(-1).text).toMatch(/Take a look: https:.*\/projects\/\d+/);
});

test('a video is watched, shared for points, saved, and found again among what was saved', async ({
  page,
  phone,
  shop,
}) => {
  await begin(page, phone, '/tabs/discovery');
  const tom = shop.state.byToken(TOM.token)!;
  tom.tasks.set(6, 'begun');
  await videoCover(page).click();
  const film = page.frameLocator('app-video-detail-modal iframe').locator('video');
  await expect.poll(() => film.evaluate((element: HTMLVideoElement) => element.currentTime)).toBeGreaterThan(0);

  await video(page).getByRole('button', { name: 'Share' }).click();
  await expect(page.locator('ion-toast')).toContainText('You have earned 100 points');
  await video(page).getByRole('button', { name: 'Like' }).click();
  // the full heart leads on, and the sheet goes by itself
  await video(page).getByRole('button', { name: 'Saved Inspirations' }).click();
  await expect(video(page)).toHaveCount(0);

  const saved = page.locator('app-saved-inspirations');
  await saved.locator('.what').first().click();
  // also when the heart leads to the page that is open already
  await video(page).getByRole('button', { name: 'Saved Inspirations' }).click();
  await expect(video(page)).toHaveCount(0);
  await saved
    .getByRole('button', { name: /^Remove/ })
    .first()
    .click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(saved).toContainText('Your inspiration list is empty');
  // which is still the one page
  await expect(saved).toHaveCount(1);
});

test('on a phone held sideways pictures leave room for what is said of them', async ({ page, phone }) => {
  await page.setViewportSize({ width: 844, height: 390 });
  await begin(page, phone, '/product/detail?productId=10000');
  await expect(page.locator('page-product-detail h1')).toBeInViewport();
  await navigateTo(page, '/tabs/discovery');
  await videoCover(page).click();
  await expect(video(page).getByRole('button', { name: 'Share' })).toBeInViewport({ ratio: 1 });
});
