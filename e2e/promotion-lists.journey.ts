import type { Page } from '@playwright/test';
import type { Shop } from '../local-shop/shop';
import { MARA, signIn, storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { openByLink } from './open-by-link';
import { expect, type Phone, test } from './phone';

test.use({ expectedErrors: ['status of 404'] });

const rows = (page: Page) => page.locator('app-product-row');
const cards = (page: Page) => page.locator('app-you-may-also-like app-product-card');

/** Opens a page by a link to the shop's web site. */
async function open(path: string, { page, phone, shop }: { page: Page; phone: Phone; shop: Shop }) {
  await page.goto('/');
  await openByLink(phone, shop, path);
}

async function search(page: Page, text: string) {
  await page.getByRole('textbox', { name: 'Item Code / Name' }).fill(text);
  await page.keyboard.press('Enter');
}

/** Scrolls to the end of a list. Reloads list pages that failed to load. */
async function loadAll(page: Page, items: ReturnType<typeof rows>) {
  const reload = page.getByRole('button', { name: 'Reload' });
  await expect(async () => {
    await items.last().scrollIntoViewIfNeeded();
    if (await reload.isVisible()) await reload.click();
    await expect(page.getByText('No more products.')).toBeVisible({ timeout: 300 });
  }).toPass();
}

test('filters bargains by name and category, and loads all of them after a failure', async ({ page, phone, shop }) => {
  const expectCount = async (number: number) => {
    await expect(page.getByRole('heading', { name: `Special Bargains for You(${number})` })).toBeVisible();
    await expect(rows(page)).toHaveCount(Math.min(number, 20));
  };
  await open('/spec-barg', { page, phone, shop });
  await signIn(page, MARA);
  await expectCount(46);

  await search(page, 'silver');
  await expectCount(7);
  await page.getByRole('button', { name: 'All Categories' }).click();
  await page.locator('app-cat-filter').getByRole('button', { name: 'Charms & Pendants' }).click();
  await expectCount(2);

  await search(page, '');
  await expectCount(12);
  await page.getByRole('button', { name: 'Charms & Pendants' }).click();
  await page.locator('app-cat-filter').getByRole('button', { name: 'All Categories' }).click();
  await expectCount(46);
  shop.control.override('myAccount/specialBargainsForYou', { status: 404, times: 2 });
  await loadAll(page, rows(page));
  await expect(rows(page)).toHaveCount(46);
});

test('adds a personal offer to the cart in its minimum quantity', async ({ page, phone, shop }) => {
  await open('/only-for-you', { page, phone, shop });
  await signIn(page, TOM);
  await rows(page).first().getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.locator('ion-toast').first()).toContainText('Added to your cart');
  expect(shop.state.cart(TOM.id)).toMatchObject([{ qty: 2 }]);

  await search(page, 'no such thing');
  await expect(page.getByText('Sorry, there are no products here')).toBeVisible();
  await search(page, '');
  await loadAll(page, rows(page));
  await expect(rows(page)).toHaveCount(34);
});

test('shows the shipping discounts of a customer, and returns to the home tab', async ({ page, phone, shop }) => {
  shop.control.override('myAccount/shippingDiscountOnlyForYou', { status: 404, times: 2 });
  await open('/shipping-discount-only-for-you', { page, phone, shop });
  await signIn(page, TOM);
  await page.getByRole('button', { name: 'Reload' }).click();
  await expect(page.getByRole('heading', { name: '30% Shipping Discount' })).toBeVisible();
  await page.getByRole('button', { name: 'Continue Shopping' }).click();
  await expect(page).toHaveURL(/tabs\/home/);
});

test('scrolls the recommendations to their top for another category, even if it failed to load first', async ({
  page,
  phone,
  shop,
}) => {
  await open('/you-may-also-like', { page, phone, shop });
  await expect(async () => {
    await cards(page).last().scrollIntoViewIfNeeded();
    await expect(cards(page).nth(20)).toBeAttached({ timeout: 300 });
  }).toPass();
  shop.control.override('product/loadHomeAlsolike', { status: 404 });
  await page.locator('app-you-may-also-like').getByRole('button', { name: 'Pearls' }).click();
  await expect(page.getByRole('button', { name: 'Reload' })).toBeVisible();
  shop.control.reset();
  await page.getByRole('button', { name: 'Reload' }).click();
  await expect(cards(page).first()).toBeInViewport();
  await expect(cards(page).first()).toContainText('Pearl');
  await loadAll(page, cards(page));
});

const namedRow = (id: number) => ({ id, customerName: `No. ${id}`, name: `No. ${id}`, imageName: '', likeCount: 0 });

/** Lists in which new rows appear at the top. */
const GROWING: [path: string, endpoint: string, row: (id: number) => object, rows: string][] = [
  ['/customer-imgs-list?productId=10002', 'product/getImageList', namedRow, 'app-photo'],
  [
    '/customer-questions-list?productId=10002',
    'product/getQuestionList',
    (id) => ({ question: `No. ${id}` }),
    'app-question',
  ],
  [
    '/wish-list',
    'wishlist/wishListDirHome',
    (id) => ({ wishListDir: namedRow(id), productCount: 1 }),
    'app-wish-list article',
  ],
];

test('shows a row once that a new one has moved to the next list page', async ({ page, phone }) => {
  await storeSignIn(page, phone, MARA.token);
  await page.goto('/');
  for (const [path, endpoint, row, rows] of GROWING) {
    await page.route(`**/${endpoint}**`, (route) => {
      const current = /currentPage=2|\/2$/.test(route.request().url()) ? 2 : 1;
      const datas = Array.from({ length: 10 }, (_, i) => row(current === 2 ? i + 10 : i + 1));
      return route.fulfill({ json: { datas, page: current, size: 10, total: 20 } });
    });
    await navigateTo(page, path);
    await expect(page.locator(rows).last()).toContainText('No. 19');
    await expect(page.locator(rows)).toHaveCount(19);
  }
});
