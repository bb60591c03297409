import { expect, test } from './phone';

test.use({ expectedErrors: ['500'] });

test('opens the promotion by a link, and from there the stock-up page for the EU with its notice and lists', async ({
  page,
  phone,
  shop,
}) => {
  await page.goto('/');
  await expect.poll(() => shop.control.count('index/getDeepLinkUrl')).toBe(1);
  shop.control.override('index/promotionHome', { status: 500, times: 1 });
  shop.control.override('index/getDeepLinkToPage', { answer: { type: 0, cond: { type: 1 } } });
  await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/promotion' });

  const promotion = page.locator('app-promotion-index');
  await expect(promotion.locator('app-product-card').first()).toBeVisible();
  await promotion.getByRole('button', { name: 'Reload' }).click();
  await expect(promotion.getByRole('button', { name: 'Glass Beads', exact: true })).toBeVisible();
  for (const place of ['1 / 5', '2 / 5']) await promotion.getByRole('button', { name: place }).click();
  await promotion.getByRole('button', { name: 'Stock up for the EU' }).click();

  const stockUp = page.locator('app-eu-theme');
  await stockUp.getByRole('link', { name: 'View EU Official Announcement.' }).click();
  await expect.poll(() => phone.callOptions('InAppBrowser.openInWebView')).toHaveLength(1);
  expect(phone.callOptions('InAppBrowser.openInWebView')[0].options.closeButtonText).toBe('X');

  await stockUp.getByRole('button', { name: 'EU Stock Up Banner' }).click();
  const topPicks = stockUp.getByRole('heading', { name: 'Top Picks' });
  await expect(topPicks).toBeInViewport();
  await stockUp.getByRole('link', { name: 'Seed Beads' }).click();
  await expect(page).toHaveURL(/\/product-list\/\d+\?searchCond=/);
});
