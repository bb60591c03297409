import { MARA, storeSignIn } from './customers';
import { openByLink } from './open-by-link';
import { expect, test } from './phone';

test('sends a question and a photo for a product, and lists the questions, photos and reviews of customers', async ({
  page,
  phone,
  shop,
}) => {
  await storeSignIn(page, phone, MARA.token);
  await page.goto('/');
  await openByLink(phone, shop, '/product/detail', { productId: 10002 });
  const product = page.locator('page-product-detail');
  await product.getByRole('heading', { name: 'Customer Questions' }).scrollIntoViewIfNeeded();
  await product.getByRole('button', { name: 'Ask a Question' }).click();

  const form = page.locator('app-ask-questions');
  await form.getByRole('button', { name: 'Submit' }).click();
  await expect(form.getByRole('alert')).toHaveText('Please select a category.');
  await form.getByLabel('Category').click();
  await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'How To Use' }).click();
  await form.getByLabel('Comments').fill('Do they fade in the sun?');
  await form.getByRole('button', { name: 'Submit' }).dblclick();
  await expect(form).toHaveCount(0);
  expect(shop.control.count('product/requestMoreInformation')).toBe(1);

  await product.getByRole('heading', { name: 'Customer Pictures' }).scrollIntoViewIfNeeded();
  await product.getByRole('button', { name: 'Upload Your Pictures' }).click();
  const upload = page.locator('app-upload-imgs');
  await upload.getByRole('button', { name: 'Choose File' }).click();
  await upload.getByLabel('Category').click();
  await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Bracelet' }).click();
  await upload.getByLabel('Other Materials').fill('XX99999');
  await upload.getByRole('button', { name: 'Submit' }).click();
  await expect(upload.getByRole('alert')).toContainText('XX99999');
  await upload.getByLabel('Other Materials').fill('');
  await upload.getByRole('button', { name: 'Submit' }).click();
  await expect(upload).toHaveCount(0);
  expect(shop.state.savedItems.of(1001).ownPhotos).toHaveLength(1);

  await openByLink(phone, shop, '/customer-questions-list', { productId: 10002 });
  await expect(page.locator('app-question').first()).toContainText('Do they fade in the sun?');
  await openByLink(phone, shop, '/customer-imgs-list', { productId: 10002 });
  const photo = page.locator('app-customer-imgs-list app-photo').first();
  await expect(photo).toContainText('Mara');
  await photo.getByRole('button', { name: 'Like' }).click();
  await expect(photo.getByRole('button', { name: 'Like' })).toBeDisabled();
  await openByLink(phone, shop, '/featured-reviews-list', { productId: 10002 });
  await expect(page.locator('app-featured-reviews-list app-review').first()).toBeVisible();
});
