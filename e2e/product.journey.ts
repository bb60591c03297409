import type { Locator, Page } from '@playwright/test';
import type { Shop } from '../local-shop/shop';
import { CLAIRE, signIn } from './customers';
import { presetStorage } from './journey';
import { openByLink } from './open-by-link';
import { expect, type Phone, test } from './phone';

/** The visible product page. Others may be open below it. */
const visibleProduct = (page: Page) => page.locator('page-product-detail:not(.ion-page-hidden)');
const title = (product: Locator) => product.getByRole('heading', { level: 1 });
const price = (product: Locator) => product.locator('app-price-box zv-price');
const tier = (product: Locator) => product.locator('app-price-box [aria-current="true"]');
const topOf = (element: Locator) => element.evaluate((each) => each.getBoundingClientRect().top);

async function openList(page: Page, phone: Phone, shop: Shop, keyword: string) {
  await page.goto('/');
  await expect.poll(() => shop.control.count('index/getDeepLinkUrl'), { timeout: 20_000 }).toBe(1);
  shop.control.override('index/getDeepLinkToPage', { answer: { type: 0, cond: { keyword } } });
  await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/list' });
}

test('adds another variant of a product to the cart, opens a similar one, and returns to the same scroll positions', async ({
  page,
  phone,
  shop,
}) => {
  await openList(page, phone, shop, 'Czech Glass Beads, Round');
  const card = page.locator('app-product-list app-product-card').filter({ hasText: 'Amethyst, 10 mm' });
  await card.scrollIntoViewIfNeeded();
  const topInList = await topOf(card);
  await card.locator('.name').click();

  const product = visibleProduct(page);
  await expect(title(product)).toContainText('Amethyst, 10 mm');
  await product.getByRole('button', { name: 'Amber', exact: true }).click();
  await expect(title(product)).toContainText('Amber, 10 mm');
  await product.getByRole('button', { name: '8 mm', exact: true }).click();
  await expect(title(product)).toContainText('Amber, 8 mm');

  await product.getByLabel('Quantity').fill('50');
  await expect(price(product)).toContainText('US $1.57');
  await expect(tier(product)).toContainText('50-199 1.57');
  await product.getByRole('button', { name: 'Add To Cart' }).last().click();
  await expect(page.locator('app-add-cart-pop')).toContainText('Items: 1, Qty: 50, Total:US $78.50');

  await product.getByRole('heading', { name: 'Similar Items' }).scrollIntoViewIfNeeded();
  const similar = product.locator('app-recommendations app-product-card').first();
  await similar.scrollIntoViewIfNeeded();
  const topOnPage = await topOf(similar);
  const name = await similar.locator('.name > :last-child').innerText();
  await similar.locator('.name').click();
  await expect(page.locator('page-product-detail')).toHaveCount(2);
  await expect(title(product)).toHaveText(name);

  await phone.pressBack();
  await expect(page.locator('page-product-detail')).toHaveCount(1);
  await expect(title(product)).toContainText('Amber, 8 mm');
  await expect(similar).toBeInViewport();
  expect(await topOf(similar)).toBe(topOnPage);
  await expect(product.getByLabel('Quantity')).toHaveValue('50');
  await phone.pressBack();
  await expect(card).toBeInViewport();
  expect(await topOf(card)).toBe(topInList);
});

test('shows the data of the list at once while a product loads, and moves nothing when the rest arrives', async ({
  page,
  phone,
  shop,
}) => {
  await openList(page, phone, shop, 'Czech Glass Beads, Round');
  const card = page.locator('app-product-list app-product-card').filter({ hasText: 'Emerald, 8 mm' });
  await card.scrollIntoViewIfNeeded();
  shop.control.override('*', { delay: 1500 });
  await card.locator('.name').click();

  const product = visibleProduct(page);
  const parts = [product.locator('app-gallery'), title(product), price(product), tier(product)];
  await expect(price(product)).toBeVisible();
  const first = await Promise.all(parts.map(topOf));
  expect(await product.locator('app-variant-rows').count()).toBe(0);
  await expect(product.locator('app-badges .rank')).toBeVisible();
  expect(await Promise.all(parts.map(topOf))).toEqual(first);

  // wish list button and quantity apply to the newly chosen colour
  const heart = product.locator('app-product-foot').getByRole('button', { name: 'Add To Wish List' });
  await product.getByRole('button', { name: 'Amber', exact: true }).click();
  await expect(heart).toBeDisabled();
  await product.getByLabel('Quantity').fill('50');
  await expect(title(product)).toContainText('Amber');
  await expect(heart).toBeEnabled();
  await expect(product.getByLabel('Quantity')).toHaveValue('50');
});

test('lets the customer choose another colour when the chosen one is sold out', async ({ page, phone, shop }) => {
  shop.state.stock.set({ id: 10001 }, 0);
  await page.goto('/');
  await openByLink(phone, shop, '/product/detail', { productId: 10101 });
  const product = visibleProduct(page);
  await product.getByRole('button', { name: 'Emerald', exact: true }).click();
  await expect(product).toContainText('Sorry, this item is sold out.');
  await product.getByRole('button', { name: 'Amber', exact: true }).click();
  await expect(title(product)).toContainText('Amber');
  await expect(product.getByRole('button', { name: 'Add To Cart' }).last()).toBeEnabled();
});

test.describe('on an iPhone', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('stops the video of a product when another page opens, but not after a cancelled swipe back', async ({
    page,
    phone,
    shop,
  }) => {
    await page.goto('/?ionic:mode=ios');
    await openByLink(phone, shop, '/product/detail', { productId: 10000 });
    const video = page.locator('page-product-detail iframe');
    await expect(video).toBeAttached();
    // wait until the page transition has ended
    await page.waitForTimeout(1500);
    await phone.swipeBack({ isCancelled: true });
    await page.waitForTimeout(1000);
    await expect(video).toBeAttached();
    await page.locator('page-product-detail .head-cart').click();
    await expect(video).toHaveCount(0);
  });
});

test('adds a replacement to an order, but not more than is in stock', async ({ page, phone, shop }) => {
  const TWO_LEFT = 10540;
  // an order of Tom's with products that are out of stock
  const ORDER = '26050248';
  phone.secureStorage.set('loginInfo', 'token-of-tom-becker');
  await presetStorage(page, { loginInfo: 'true' });
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible({ timeout: 20_000 });
  const paramMap = { productId: TWO_LEFT, isReplaceProduct: 1, replaceOrdeId: ORDER };
  const appUrl = `/product/detail/${TWO_LEFT}`;
  shop.control.override('index/getDeepLinkToPage', { answer: { type: 3, appUrl, paramMap } });
  await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/' });

  const foot = visibleProduct(page).locator('app-product-foot');
  const toasts = page.locator('ion-toast');
  const add = foot.getByRole('button', { name: 'Add To Cart' });
  const chosenQuantity = () =>
    shop.state.orders.byNumber(ORDER)!.shortageChoices?.substitutes.find(({ productId }) => productId === TWO_LEFT)
      ?.qty;
  await foot.getByLabel('Quantity').fill('2');
  await add.click();
  await expect(toasts).toHaveText('Added to your cart');
  expect(chosenQuantity()).toBe(2);
  await expect(toasts).toHaveCount(0);
  await add.click();
  await expect(toasts).toHaveText('Sorry, we only have 2 in stock.');
  await expect(foot.getByLabel('Quantity')).toHaveValue('1');
  expect([chosenQuantity(), shop.control.count('cart/addToCart')]).toEqual([2, 0]);
});

test('requests an in-stock notice after the visitor has signed in, although the page reloads in another currency', async ({
  page,
  phone,
  shop,
}) => {
  await page.goto('/');
  await openByLink(phone, shop, '/product/detail', { productId: 10201 });
  const notice = visibleProduct(page).locator('app-product-foot').getByRole('button').last();
  await expect(notice).toBeEnabled();
  shop.control.override('product/newDetail', { delay: 1500 });
  await notice.click();
  await signIn(page, CLAIRE);
  await expect(notice).toHaveText('Alerte stock');
  await expect(notice).toBeDisabled();
});

test('sells a product without pictures, specification, questions and reviews', async ({ page, phone, shop }) => {
  const missing = { originalImges: null, productSpecification: null, productQuestions: null, featuredReviews: null };
  await page.route('**/product/newDetail*/*', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), ...missing } });
  });
  await page.goto('/');
  await openByLink(phone, shop, '/product/detail', { productId: 10000 });
  const product = visibleProduct(page);
  await expect(product.getByRole('heading', { name: 'Customer Pictures' })).toBeAttached();
  await expect(product.getByRole('button', { name: 'Add To Cart' }).last()).toBeEnabled();
});
