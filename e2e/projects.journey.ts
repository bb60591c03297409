import type { Locator, Page } from '@playwright/test';
import { storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, type Phone, test } from './phone';
import { videoCover } from './project-cases';

const projectPage = (page: Page) => page.locator('app-discovery-info:not(.ion-page-hidden)');
const videoSheet = (page: Page) => page.locator('app-video-detail-modal');
const cartBar = (of: Locator) => of.locator('app-used-foot');

async function openPageAsTom(page: Page, phone: Phone, path: string): Promise<void> {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, path);
}

test('adds the selected materials of a project to the cart, and downloads its instructions', async ({
  page,
  phone,
  shop,
}) => {
  await openPageAsTom(page, phone, '/discovery-list');
  await page.getByRole('button', { name: 'Tiger Eye and Lava Stone Bracelet' }).click();
  await expect(projectPage(page).getByRole('heading', { level: 1 })).toHaveText('Tiger Eye and Lava S...');

  const rows = projectPage(page).locator('app-product-row');
  await rows.nth(1).getByRole('checkbox').click();
  await expect(projectPage(page).getByRole('checkbox', { name: 'Select All' })).not.toBeChecked();
  await rows.first().getByRole('button', { name: 'More' }).click();
  await rows.first().locator('.name').click();
  await expect(page.locator('page-product-detail h1')).toBeVisible();
  await phone.pressBack();
  await cartBar(projectPage(page)).getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.locator('ion-toast')).toContainText('Added to your cart');
  const tom = shop.state.byToken(TOM.token)!;
  expect(shop.state.cart(tom.id).map(({ qty }) => qty)).toEqual([1, 2]);

  await projectPage(page).getByRole('button', { name: 'Download Instructions' }).click();
  await expect.poll(() => phone.callOptions('Share.share')).toHaveLength(1);
  const [[name, file]] = [...phone.files].filter(([address]) => address.endsWith('.pdf'));
  expect([name, file.subarray(0, 5).toString()]).toEqual([expect.stringContaining('TigerEye'), '%PDF-']);

  // another project replaces this one completely
  shop.control.override('index/inspirationDetail', { delay: 500 });
  const related = projectPage(page).getByRole('button', { name: 'Related Projects' });
  await related.click();
  await expect(related).toHaveAttribute('aria-pressed', 'true');
  const next = projectPage(page).locator('app-cover .name').first();
  const title = (await next.textContent())!.trim();
  await next.click();
  await expect(projectPage(page).getByRole('button', { name: 'Share' })).toBeHidden();
  await projectPage(page).getByRole('button', { name: 'Share' }).click();
  await expect.poll(() => phone.callOptions('Share.share').at(-1).text).toContain(title);
  expect(phone.callOptions('Share.share').at(-1).text).toMatch(/Take a look: https:.*\/projects\/\d+/);
});

test('plays a video, credits points for sharing it, and lists it among the saved videos', async ({
  page,
  phone,
  shop,
}) => {
  await openPageAsTom(page, phone, '/tabs/discovery');
  const tom = shop.state.byToken(TOM.token)!;
  tom.tasks.set(6, 'begun');
  await videoCover(page).click();
  const videoElement = page.frameLocator('app-video-detail-modal iframe').locator('video');
  await expect.poll(() => videoElement.evaluate((element: HTMLVideoElement) => element.currentTime)).toBeGreaterThan(0);

  await videoSheet(page).getByRole('button', { name: 'Share' }).click();
  await expect(page.locator('ion-toast')).toContainText('You have earned 100 points');
  await videoSheet(page).getByRole('button', { name: 'Like' }).click();
  // the button of a saved video opens the list and closes the sheet
  await videoSheet(page).getByRole('button', { name: 'Saved Inspirations' }).click();
  await expect(videoSheet(page)).toHaveCount(0);

  const saved = page.locator('app-saved-inspirations');
  await saved.locator('.what').first().click();
  // the sheet also closes when that list is already open
  await videoSheet(page).getByRole('button', { name: 'Saved Inspirations' }).click();
  await expect(videoSheet(page)).toHaveCount(0);
  await saved
    .getByRole('button', { name: /^Remove/ })
    .first()
    .click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(saved).toContainText('Your inspiration list is empty');
  // the list was not opened a second time
  await expect(saved).toHaveCount(1);
});

test('leaves room for the text below pictures and videos in landscape format', async ({ page, phone }) => {
  await page.setViewportSize({ width: 844, height: 390 });
  await openPageAsTom(page, phone, '/product/detail?productId=10000');
  await expect(page.locator('page-product-detail h1')).toBeInViewport();
  await navigateTo(page, '/tabs/discovery');
  await videoCover(page).click();
  await expect(videoSheet(page).getByRole('button', { name: 'Share' })).toBeInViewport({ ratio: 1 });
});
