import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, type Phone, test } from './phone';

const search = (page: Page) => page.locator('app-search');
const found = (page: Page) => page.locator('app-product-list app-product-card');
const photoSearch = (page: Page) => page.locator('app-img-search-list');

async function openSearch(page: Page): Promise<void> {
  await page.goto('/');
  await page.getByRole('link', { name: 'Search Zorvani' }).click();
  await expect(search(page).getByRole('searchbox')).toBeFocused();
}

test('a word grows into a suggestion, and is there again next time', async ({ page, phone, shop }) => {
  await openSearch(page);
  await expect(search(page).getByRole('button', { name: 'Czech Glass' })).toBeVisible();
  // the answer to the first letters comes after that to the last
  shop.control.override('index/suggestion', { delay: 1500, times: 1 });
  await page.keyboard.type('lob');
  await expect.poll(() => shop.control.count('index/suggestion')).toBeGreaterThan(0);
  await search(page).getByRole('searchbox').fill('turquoise');
  const suggestion = search(page).getByRole('button', { name: 'Turquoise Heishi Beads' });
  await expect(suggestion).toBeVisible();
  await page.waitForTimeout(1500);
  await expect(search(page)).not.toContainText('Lobster');

  await suggestion.click();
  await expect(found(page).first()).toContainText('Turquoise Heishi Beads');
  await phone.pressBack();
  await search(page).getByRole('button', { name: 'Clear', exact: true }).click();
  const history = search(page).locator('section').first().getByRole('button');
  await expect(history.first()).toHaveText('Turquoise Heishi Beads');
  await search(page).getByRole('button', { name: 'CLEAR SEARCH HISTORY' }).click();
  await expect(search(page)).not.toContainText('Turquoise Heishi Beads');
});

test('a code opens its product, a part of a word finds the whole, a strange word leads on', async ({ page, phone }) => {
  await openSearch(page);
  const box = search(page).getByRole('searchbox');
  await box.fill('GB00301');
  await page.keyboard.press('Enter');
  await expect(page.locator('page-product-detail h1')).toBeVisible();
  await phone.pressBack();
  await box.fill('quoise');
  await search(page).getByRole('button', { name: 'Search', exact: true }).click();
  await expect(found(page).first()).toContainText('Turquoise');
  await phone.pressBack();
  await box.fill('unicorn');
  await page.keyboard.press('Enter');
  await expect(page.locator('app-no-result')).toContainText('unicorn');
});

async function takePhoto(page: Page, phone: Phone, file: string): Promise<void> {
  phone.photo = readFileSync(`local-shop/data/pictures/${file}`);
  await openSearch(page);
  await search(page).getByRole('button', { name: 'Search by photo' }).click();
  const camera = page.locator('app-camera-preview');
  await expect(page.locator('body')).toHaveClass(/camera-active/);
  await camera.getByRole('button', { name: 'Take a photo' }).click();
  await camera.getByRole('button', { name: 'Confirm' }).click();
}

test('a photo finds what looks like it, then another thing in it, and what has a word', async ({ page, phone }) => {
  await takePhoto(page, phone, 'enamel-evil.webp');
  const goods = photoSearch(page).locator('app-product-card');
  await expect(goods.first()).toContainText('Evil Eye');
  const parts = photoSearch(page).getByRole('button', { name: 'Search by this part' });
  const picture = await parts.first().locator('img').getAttribute('src');
  await parts.first().click();
  await expect(photoSearch(page).locator('.zv-thumbs .on img')).toHaveAttribute('src', picture!);
  await expect(goods.first()).toBeVisible();

  await photoSearch(page).getByRole('textbox').fill('star');
  await photoSearch(page).locator('form').getByRole('button', { name: 'Search' }).click();
  await expect(goods.first()).toContainText('Star');
  await photoSearch(page).getByRole('textbox').fill('unicorn');
  await page.keyboard.press('Enter');
  await expect(photoSearch(page).getByRole('button', { name: 'Request an item' })).toBeVisible();
});

test.describe('a part cut out of a photo', () => {
  test.use({ expectedErrors: ['Upload failed'] });

  test('finds what looks like it, at the second try', async ({ page, phone, shop }) => {
    await takePhoto(page, phone, 'made-charm-bracelet.webp');
    await photoSearch(page).getByRole('button', { name: 'Crop' }).click();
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
    const done = sheet.getByRole('button', { name: 'Done' });
    await done.click();
    await expect(page.locator('ion-toast')).toContainText('The picture could not be uploaded');
    await done.click();
    await expect(sheet).toHaveCount(0);
    await expect(photoSearch(page).locator('app-product-card', { hasText: 'Evil Eye' }).first()).toBeVisible();
    expect(shop.control.requests('product/uploadSearchImg').map(({ query }) => query['cropped'])).toEqual([
      undefined,
      '1',
      '1',
    ]);
  });
});
