import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, type Phone, test } from './phone';

const searchPage = (page: Page) => page.locator('app-search');
const foundProducts = (page: Page) => page.locator('app-product-list app-product-card');
const photoResults = (page: Page) => page.locator('app-img-search-list');

async function openSearch(page: Page): Promise<void> {
  await page.goto('/');
  await page.getByRole('link', { name: 'Search Zorvani' }).click();
  await expect(searchPage(page).getByRole('searchbox')).toBeFocused();
}

test('suggests search terms, and adds the chosen one to the search history', async ({ page, phone, shop }) => {
  await openSearch(page);
  await expect(searchPage(page).getByRole('button', { name: 'Czech Glass' })).toBeVisible();
  // the response for the first letters arrives last
  shop.control.override('index/suggestion', { delay: 1500, times: 1 });
  await page.keyboard.type('lob');
  await expect.poll(() => shop.control.count('index/suggestion')).toBeGreaterThan(0);
  await searchPage(page).getByRole('searchbox').fill('turquoise');
  const suggestion = searchPage(page).getByRole('button', { name: 'Turquoise Heishi Beads' });
  await expect(suggestion).toBeVisible();
  await page.waitForTimeout(1500);
  await expect(searchPage(page)).not.toContainText('Lobster');

  await suggestion.click();
  await expect(foundProducts(page).first()).toContainText('Turquoise Heishi Beads');
  await phone.pressBack();
  await searchPage(page).getByRole('button', { name: 'Clear', exact: true }).click();
  const history = searchPage(page).locator('section').first().getByRole('button');
  await expect(history.first()).toHaveText('Turquoise Heishi Beads');
  await searchPage(page).getByRole('button', { name: 'CLEAR SEARCH HISTORY' }).click();
  await expect(searchPage(page)).not.toContainText('Turquoise Heishi Beads');
});

test('opens a product by its code, finds products by a part of a word, and shows an empty result for an unknown one', async ({
  page,
  phone,
}) => {
  await openSearch(page);
  const box = searchPage(page).getByRole('searchbox');
  await box.fill('GB00301');
  await page.keyboard.press('Enter');
  await expect(page.locator('page-product-detail h1')).toBeVisible();
  await phone.pressBack();
  await box.fill('quoise');
  await searchPage(page).getByRole('button', { name: 'Search', exact: true }).click();
  await expect(foundProducts(page).first()).toContainText('Turquoise');
  await phone.pressBack();
  await box.fill('unicorn');
  await page.keyboard.press('Enter');
  await expect(page.locator('app-no-result')).toContainText('unicorn');
});

async function takePhoto(page: Page, phone: Phone, file: string): Promise<void> {
  phone.photo = readFileSync(`local-shop/data/pictures/${file}`);
  await openSearch(page);
  await searchPage(page).getByRole('button', { name: 'Search by photo' }).click();
  const camera = page.locator('app-camera-preview');
  await expect(page.locator('body')).toHaveClass(/camera-active/);
  await camera.getByRole('button', { name: 'Take a photo' }).click();
  await camera.getByRole('button', { name: 'Confirm' }).click();
}

test('searches by a photo, by another object in it, and by a word within the results', async ({ page, phone }) => {
  await takePhoto(page, phone, 'enamel-evil.webp');
  const goods = photoResults(page).locator('app-product-card');
  await expect(goods.first()).toContainText('Evil Eye');
  const partButtons = photoResults(page).getByRole('button', { name: 'Search by this part' });
  const picture = await partButtons.first().locator('img').getAttribute('src');
  await partButtons.first().click();
  await expect(photoResults(page).locator('.zv-thumbs .on img')).toHaveAttribute('src', picture!);
  await expect(goods.first()).toBeVisible();

  await photoResults(page).getByRole('textbox').fill('star');
  await photoResults(page).locator('form').getByRole('button', { name: 'Search' }).click();
  await expect(goods.first()).toContainText('Star');
  await photoResults(page).getByRole('textbox').fill('unicorn');
  await page.keyboard.press('Enter');
  await expect(photoResults(page).getByRole('button', { name: 'Request an item' })).toBeVisible();
});

test.describe('with a failing server', () => {
  test.use({ expectedErrors: ['Upload failed'] });

  test('searches by a cropped photo when its second upload succeeds', async ({ page, phone, shop }) => {
    await takePhoto(page, phone, 'made-charm-bracelet.webp');
    await photoResults(page).getByRole('button', { name: 'Crop' }).click();
    const sheet = page.locator('app-crop');
    const drag = async (corner: string, right: number, down: number) => {
      const { x, y } = (await sheet.locator(`.${corner} .ngx-ic-square`).boundingBox())!;
      await page.mouse.move(x + 10, y + 10);
      await page.mouse.down();
      await page.mouse.move(x + 10 + right, y + 10 + down, { steps: 4 });
      await page.mouse.up();
    };
    await expect(sheet.locator('.ngx-ic-cropper')).toBeVisible();
    const { width } = (await sheet.locator('.ngx-ic-cropper').boundingBox())!;
    await drag('ngx-ic-topleft', 0.37 * width, 0.42 * width);
    await drag('ngx-ic-bottomright', -0.37 * width, -0.29 * width);

    shop.control.override('product/uploadSearchImg', { status: 500, times: 1 });
    const doneButton = sheet.getByRole('button', { name: 'Done' });
    await doneButton.click();
    await expect(page.locator('ion-toast')).toContainText('The picture could not be uploaded');
    await doneButton.click();
    await expect(sheet).toHaveCount(0);
    await expect(photoResults(page).locator('app-product-card', { hasText: 'Evil Eye' }).first()).toBeVisible();
    expect(shop.control.requests('product/uploadSearchImg').map(({ query }) => query['cropped'])).toEqual([
      undefined,
      '1',
      '1',
    ]);
  });
});
