import type { Locator, Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import type { Shop } from '../local-shop/shop';
import { createOrder } from './create-order';
import { storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { navigateTo } from './network-errors';
import { expect, type Phone, test } from './phone';

/** A button with an irreversible effect, and the button that leads to it. */
interface IrreversibleAction {
  endpoint: string;
  path: string | ((shop: Shop) => string);
  previousButton: (page: Page) => Locator;
  button: (page: Page) => Locator;
}

test.use({ actionTimeout: 10_000 });

const buttonIn = (selector: string, name: string | RegExp) => (page: Page) =>
  page.locator(`${selector}:not(.ion-page-hidden)`).getByRole('button', { name, exact: true }).first();
const alertConfirmButton = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' });
const modalConfirmButton = (page: Page) => page.locator('app-global-modal').getByRole('button', { name: 'Confirm' });

async function startApp(page: Page, phone: Phone, shop: Shop): Promise<void> {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
}

function fillCart(shop: Shop): string {
  tryAddToCart(shop, TOM.id, 10010, 1);
  return '/cart';
}

const IRREVERSIBLE_ACTIONS: Record<string, IrreversibleAction> = {
  'cancelling an order from its page': {
    endpoint: 'order/cancel',
    path: '/order-detail?orderId=26050818',
    previousButton: buttonIn('app-order-detail', 'Cancel Order'),
    button: buttonIn('app-order-cancel', 'Cancel Order'),
  },
  'cancelling an order from the list': {
    endpoint: 'order/cancel',
    path: '/order-list',
    previousButton: buttonIn('app-order-list', 'Cancel'),
    button: buttonIn('app-order-cancel', 'Cancel Order'),
  },
  'placing an order': {
    endpoint: 'checkout/createOrder',
    path: fillCart,
    previousButton: buttonIn('app-cart', 'Checkout'),
    button: buttonIn('app-check-out', 'Place Order'),
  },
  'placing an order from the tab': {
    endpoint: 'checkout/createOrder',
    path: '/tabs/cart',
    previousButton: buttonIn('app-cart', 'Checkout'),
    button: buttonIn('app-check-out', 'Place Order'),
  },
  'paying with cash': {
    endpoint: 'payment/doCashAndCoupon',
    path: (shop) => {
      const tom = shop.state.byToken(TOM.token)!;
      tom.credit = 20;
      return `/order-detail?orderId=${createOrder(shop, tom, 10).id}`;
    },
    previousButton: buttonIn('app-order-detail', 'Make Payment'),
    button: buttonIn('app-payment', 'Pay Now'),
  },
  'refunding the cash balance': {
    endpoint: 'customer/refundRequest',
    path: '/tabs/myaccount',
    previousButton: (page) => page.locator('app-myaccount').getByText('Cash Account'),
    button: buttonIn('app-cash', 'Refund'),
  },
  'requesting a refund for an order': {
    endpoint: 'customer/refundRequest',
    path: '/order-list?orderStatus=2',
    previousButton: (page) =>
      page.getByRole('article').filter({ hasText: '26049948' }).getByRole('button', { name: 'View Order' }),
    button: buttonIn('app-order-detail', 'Refund'),
  },
  'removing a cart line': {
    endpoint: 'cart/removeSingle',
    path: fillCart,
    previousButton: (page) =>
      page.locator('app-cart:not(.ion-page-hidden) app-cart-line').getByRole('button', { name: 'Delete' }),
    button: alertConfirmButton,
  },
  'deleting an address': {
    endpoint: 'customer/delCustomerAddress',
    path: '/address-book',
    previousButton: buttonIn('app-address-book', 'Delete'),
    button: alertConfirmButton,
  },
  'deleting the account': {
    endpoint: 'customer/deactivateAccount',
    path: '/delete-account',
    previousButton: buttonIn('app-delete-account', 'Delete Account'),
    button: alertConfirmButton,
  },
  'confirming that an order has arrived': {
    endpoint: 'order/confirmReceive',
    path: '/order-detail?orderId=26048148',
    previousButton: buttonIn('app-order-detail', 'Confirm Order Received'),
    button: alertConfirmButton,
  },
  'waiting for missing products': {
    endpoint: 'order/keepWaiting',
    path: '/order-detail?orderId=26050248',
    previousButton: (page) =>
      page.locator('app-order-detail:not(.ion-page-hidden)').getByRole('button', { name: 'Keep Waiting' }),
    button: modalConfirmButton,
  },
  'settling an order without the missing products': {
    endpoint: 'replacement/refuseReplacement',
    path: '/replacement-refuse-details?orderId=26050248',
    previousButton: (page) => page.locator('app-settle-foot').getByRole('button', { name: /^Place Order/ }),
    button: modalConfirmButton,
  },
};

let visits = 0;

/** Opens a new instance of the page, except for tabs. */
async function openPage(page: Page, shop: Shop, path: IrreversibleAction['path']): Promise<void> {
  const address = typeof path === 'string' ? path : path(shop);
  await navigateTo(page, address.startsWith('/tabs') ? address : address.replace(/^[^?]+/, `$&;visit=${++visits}`));
}

/** The vertical position at which dialogs have their buttons if they don't avoid the last tap. */
const dialogButtonY = (page: Page) => page.viewportSize()!.height / 2 + 50;

/** Taps a button with a finger. Returns a function that taps the same spot again. */
async function tapWithFinger(page: Page, button: Locator): Promise<() => Promise<void>> {
  await button.click({ trial: true });
  // the app ignores taps on a button that has just appeared
  await page.waitForTimeout(700);
  const { x, y, width, height } = (await button.boundingBox())!;
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  await tap();
  return tap;
}

for (const [width, height] of [
  [390, 844],
  [320, 568],
]) {
  test.describe(`on a screen of ${width} x ${height}`, () => {
    test.use({ viewport: { width, height } });

    test('takes no irreversible action by a tap on the same spot as the tap before', async ({ page, phone, shop }) => {
      test.setTimeout(180_000);
      await startApp(page, phone, shop);
      for (const [name, { endpoint, path, previousButton, button }] of Object.entries(IRREVERSIBLE_ACTIONS)) {
        await openPage(page, shop, path);
        await previousButton(page).evaluate((element, targetY) => {
          const { top, height } = element.getBoundingClientRect();
          const padding = Math.max(0, targetY - top - height / 2);
          element.closest('ion-content')?.style.setProperty('--padding-top', `${padding}px`);
        }, dialogButtonY(page));
        const tapAgain = await tapWithFinger(page, previousButton(page));
        await button(page).click({ trial: true });
        await page.waitForTimeout(1000);
        await tapAgain();
        await page.waitForTimeout(500);
        expect.soft(shop.control.count(endpoint), name).toBe(0);
        await page.evaluate(async () => {
          const overlays = document.querySelectorAll<HTMLIonAlertElement>('ion-alert, ion-modal');
          for (const overlay of overlays) await overlay.dismiss();
        });
      }
    });
  });
}

test('asks for a confirmation elsewhere on the screen after a repeated tap, and cancels the order then', async ({
  page,
  phone,
  shop,
}) => {
  await startApp(page, phone, shop);
  const { endpoint, path, previousButton, button } = IRREVERSIBLE_ACTIONS['cancelling an order from its page'];
  await openPage(page, shop, path);
  const tapAgain = await tapWithFinger(page, previousButton(page));
  await button(page).click({ trial: true });
  await page.waitForTimeout(1000);
  await tapAgain();
  await tapWithFinger(page, page.locator('app-global-modal').getByRole('button', { name: 'Yes' }));
  await expect(page.getByText('Your order 26050818 has been cancelled.')).toBeVisible();
  expect(shop.control.count(endpoint)).toBe(1);
});

test('asks before a repeated tap deletes the product that has moved up in the recycle bin', async ({
  page,
  phone,
  shop,
}) => {
  const savedItems = shop.state.savedItems.of(TOM.id);
  savedItems.cartBin = [10000, 10010, 13050];
  await startApp(page, phone, shop);
  await openPage(page, shop, '/recycle-bin');
  await page.locator('app-recycle-bin').getByRole('button', { name: 'Edit' }).click();
  const tapAgain = await tapWithFinger(
    page,
    page.locator('app-product-row').getByRole('button', { name: 'Delete' }).first(),
  );
  await expect.poll(() => savedItems.cartBin).toEqual([10010, 13050]);
  await expect(page.locator('app-product-row')).toHaveCount(2);
  await page.waitForTimeout(1000);
  await tapAgain();
  await tapWithFinger(page, page.locator('app-global-modal').getByRole('button', { name: 'Yes' }));
  await expect.poll(() => savedItems.cartBin).toEqual([13050]);
});
