import { navigateTo } from './network-errors';
import { expect, test } from './phone';

test.describe('at the first start in Germany', () => {
  test.use({ locale: 'de-DE', expectedErrors: ['500'] });

  test('asks for the consent to cookies once, and remembers a rejection', async ({ page, phone, shop }) => {
    // if the check fails, the app asks at the next start
    shop.control.override('index/getPrivacyPolicyState', { status: 500, times: 1 });
    await page.goto('/');
    await expect.poll(() => shop.control.count('index/getPrivacyPolicyState')).toBe(1);
    await page.reload();
    const consent = page.getByRole('dialog', { name: /Cookies/ });
    await expect(consent).toContainText('Datenschutzrichtlinie.');
    await consent.getByText('Datenschutzrichtlinie.').click();
    await expect.poll(() => phone.callOptions('InAppBrowser.openInWebView')).toHaveLength(1);
    await consent.getByRole('button', { name: 'Ablehnen' }).click();
    await expect(consent).toBeHidden();
    await expect.poll(() => phone.callOptions('FirebaseAnalytics.setEnabled')).toEqual([{ enabled: false }]);

    await page.reload();
    await expect.poll(() => shop.control.count('index/getDeepLinkUrl')).toBe(3);
    await expect(page.getByRole('tab', { name: 'Start' })).toBeVisible();
    await expect(consent).toBeHidden();
    expect(shop.control.count('index/getPrivacyPolicyState')).toBe(2);
  });
});

test('goes back with the back button, and closes the app only at the second press on the home tab', async ({
  page,
  phone,
}) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Cart' }).click();
  await expect(page).toHaveURL(/tabs\/cart/);
  await phone.pressBack();
  await expect(page).toHaveURL(/tabs\/home/);
  await phone.pressBack();
  await expect(page.locator('ion-toast')).toContainText('Press back again to exit');
  expect(phone.callOptions('App.minimizeApp')).toHaveLength(0);
  await phone.pressBack();
  await expect.poll(() => phone.callOptions('App.minimizeApp')).toHaveLength(1);
});

test('pulls out the side menu by a swipe, but not under another menu', async ({ page, phone }) => {
  await page.goto('/');
  await page.locator('app-home app-product-card').first().click();
  const more = page.getByRole('dialog', { name: 'More' });
  await page.locator('zv-header').getByRole('button', { name: 'More', exact: true }).click();
  await expect(more).toBeVisible();
  const sideMenu = page.locator('ion-menu.show-menu');
  await phone.swipeBack();
  await page.waitForTimeout(500);
  await expect(sideMenu).toHaveCount(0);
  await phone.pressBack();
  await expect(more).toBeHidden();
  await phone.swipeBack();
  await expect(sideMenu).toBeVisible();
});

test('opens a product list by a link, in the language of that link', async ({ page, phone, shop }) => {
  await page.goto('/');
  await expect.poll(() => shop.control.count('index/getDeepLinkUrl')).toBe(1);
  await phone.raise('App.appUrlOpen', { url: 'https://de.zorvani.test/glass-c20101.html?currency=EUR' });
  await expect(page).toHaveURL(/product-list\/\d+\?searchCond=/);
  const [request] = shop.control.requests('index/getDeepLinkToPage');
  expect(request.headers['zv-lang']).toBe('de');
  await phone.pressBack();
  await expect(page).toHaveURL(/tabs\/home/);
});

test.describe('during maintenance', () => {
  test.use({ expectedErrors: ['410'] });

  test('shows the maintenance screen, which the back button closes', async ({ page, phone, shop }) => {
    await page.goto('/');
    await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
    shop.control.override('index/menuState', { status: 410, times: 1 });
    await page.getByRole('button', { name: 'Menu' }).click();
    await expect(page).toHaveURL(/system-upgrade-tabs\/home/);
    await phone.pressBack();
    await expect(page).toHaveURL(/tabs\/home/);
  });
});

test.describe('with animated page transitions', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('never leaves a blank screen when the customer goes forward and back quickly', async ({ page, phone }) => {
    await page.goto('/');
    const search = page.getByRole('link', { name: 'Search Zorvani' });
    await expect(search).toBeInViewport();
    // the taps don't wait for the end of a transition, but each round waits until the search page was left
    await page.evaluate(() => {
      const { dataset } = document.body;
      const countLeftPages = ({ target }: Event) => {
        if (!['app-start-up', 'app-tabs'].includes((target as Element).localName)) {
          dataset['left'] = String(Number(dataset['left'] ?? 0) + 1);
        }
      };
      document.addEventListener('ionViewDidLeave', countLeftPages, true);
    });
    for (const [round, pauseMs] of [0, 50, 100, 200, 300, 400].entries()) {
      await search.dispatchEvent('click');
      await page.waitForTimeout(pauseMs);
      await phone.pressBack();
      await expect(page.locator('body'), `back after ${pauseMs} ms`).toHaveAttribute('data-left', String(round + 1));
      await expect(page).toHaveURL(/tabs\/home/);
      await expect(search, `back after ${pauseMs} ms`).toBeInViewport();
    }
  });
});

test.describe('on a low screen', () => {
  test.use({ expectedErrors: ['500'], viewport: { width: 390, height: 420 } });

  test('shows a toast above or below the main button, not on it', async ({ page, shop }) => {
    await page.goto('/');
    await expect(page.locator('app-home')).toBeVisible();
    await navigateTo(page, '/reset-password?email=tom.becker@example.com');
    const form = page.locator('app-reset-password');
    await form.getByPlaceholder('Verification Code').fill('x');
    shop.control.override('customer/resetPassword', { status: 500 });
    const next = form.getByRole('button', { name: 'Next' });
    await next.click();
    const getBoxes = async () => [
      await next.boundingBox(),
      await page.locator('ion-toast .toast-wrapper').boundingBox(),
    ];
    await expect
      .poll(async () => {
        const [button, toast] = await getBoxes();
        return !!toast && (toast.y >= button!.y + button!.height || toast.y + toast.height <= button!.y);
      })
      .toBe(true);
  });
});
