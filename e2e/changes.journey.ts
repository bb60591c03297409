import type { Page } from '@playwright/test';
import { ResponseState } from '../src/app/core/response-state';
import { AreaType } from '../src/app/core/search/area-type';
import { type Change, listen, remember, tryChange } from './bad-line';
import { expect, test } from './phone';

test.use({ expectedErrors: ['status of', 'ERR_'] });

const TOM = 'token-of-tom-becker';
const SIMILAR = '/similar?isSearch=0&img=/server/pictures/glass-round-emerald.webp';
const SUPPLIER = `/product-list?searchCond=${JSON.stringify({ areaType: AreaType.BrandsQuorbel, supplierName: 'Fernlight Glassworks' })}`;

const card = (page: Page, i: number) => page.locator('app-similar app-product-card').nth(i);
const sheet = (page: Page) => page.locator('app-add-wishlist-pop');

async function openWishSheet(page: Page, i: number): Promise<void> {
  if (!(await sheet(page).isVisible())) await card(page, i).getByRole('button', { name: 'Add To Wish List' }).click();
}

const ofCustomers: Record<string, Change> = {
  'a coupon is claimed': {
    endpoint: 'coupon/bandFacebookCoupon',
    button: (page) => page.locator('app-coupon-ads').getByRole('button').first(),
    done: (page) => page.locator('app-coupon-ads button:disabled').first(),
  },
  'a product goes into the cart': {
    endpoint: 'cart/addToCart',
    path: SIMILAR,
    refusal: { res: { state: ResponseState.ProductOffShelf } },
    button: (page) => card(page, 0).getByRole('button', { name: 'Add To Cart' }),
    done: (page) => page.getByText('You have 1 of this product in your shopping cart.'),
  },
  'a product goes on a wish list': {
    endpoint: 'wishlist/addToWishListApp',
    prepare: (page) => openWishSheet(page, 0),
    button: (page) => sheet(page).getByRole('button', { name: 'Add Now' }),
    done: (page) => card(page, 0).getByRole('button', { name: 'Wish List', exact: true }),
  },
  'a wish list is made': {
    endpoint: 'wishlist/addToWishListApp',
    prepare: async (page) => {
      await openWishSheet(page, 1);
      await sheet(page).getByPlaceholder('Create a new wish list').fill('For Anna');
    },
    button: (page) => sheet(page).getByRole('button', { name: 'Create a new wish list' }),
    done: (page) => sheet(page).getByRole('radio', { name: 'For Anna', checked: true }),
  },
  'a supplier becomes a favourite': {
    endpoint: 'product/addToBrandsFavorite',
    path: SUPPLIER,
    mayBeEmpty: true,
    button: (page) => page.getByRole('button', { name: 'Add to Favorites' }),
    done: (page) => page.locator('app-feed-head zv-icon.on'),
  },
};

test('changes of a customer end in the truth', async ({ page, phone, shop }) => {
  await listen(page);
  await remember(page, phone, TOM);
  shop.state.byToken(TOM)!.isNew = true;
  await page.goto('/');
  // asked for whoever is known
  await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
  for (const [name, change] of Object.entries(ofCustomers)) await tryChange(name, change, page, shop);
});
