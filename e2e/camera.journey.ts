import type { Page } from '@playwright/test';
import { expect, test } from './phone';

const RESULTS = /\/img-search-list\/\d+\?key=[^&]+$/;

async function searchByPhoto(page: Page) {
  await page.goto('/');
  await page.getByRole('button', { name: 'Search by photo' }).click();
  return page.locator('app-camera-preview');
}

test('finds similar products by a photo that was taken again with the other camera', async ({ page, phone, shop }) => {
  const camera = await searchByPhoto(page);
  await expect(page.locator('body')).toHaveClass(/camera-active/);
  await camera.getByRole('button', { name: 'Take a photo' }).click();
  await camera.getByRole('button', { name: 'Take another photo' }).click();
  await expect(page.locator('body')).toHaveClass(/camera-active/);
  await camera.getByRole('button', { name: 'Switch camera' }).click();
  await camera.getByRole('button', { name: 'Take a photo' }).click();
  await camera.getByRole('button', { name: 'Confirm' }).click();

  await expect(page).toHaveURL(RESULTS);
  await expect(page.locator('app-img-search-list app-product-card').first()).toContainText('Agate');
  await expect(camera).toBeHidden();
  await expect(page.locator('body')).not.toHaveClass(/camera-active/);
  expect(phone.callOptions('CameraPreview.capture')).toHaveLength(2);
  expect(shop.control.count('product/uploadSearchImg')).toBe(1);
});

test("finds similar products by a photo of the phone's library", async ({ page }) => {
  const camera = await searchByPhoto(page);
  await camera.getByRole('button', { name: 'Photos on this phone' }).click();
  await expect(page).toHaveURL(RESULTS);
});

test('stays on the home tab when the customer denies access to the camera', async ({ page, phone }) => {
  Object.assign(phone.permissions, { camera: 'denied', photos: 'denied' });
  const camera = await searchByPhoto(page);
  await expect.poll(() => phone.callOptions('Camera.requestPermissions')).toHaveLength(1);
  await expect(camera).toBeHidden();
  await expect(page.getByRole('button', { name: 'Search by photo' })).toBeVisible();
  expect(phone.callOptions('CameraPreview.start')).toHaveLength(0);
});

test.describe('without permission to upload files', () => {
  test.use({ expectedErrors: ['Upload failed'] });

  test('shows an error instead of sending the photo', async ({ page, phone }) => {
    phone.permissions.publicStorage = 'denied';
    const camera = await searchByPhoto(page);
    await camera.getByRole('button', { name: 'Photos on this phone' }).click();
    await expect(page.locator('ion-toast')).toContainText('could not be uploaded');
  });
});
