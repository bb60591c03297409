import { navigateTo } from './network-errors';
import { expect, test } from './phone';

test.describe('first start in Germany', () => {
  test.use({ locale: 'de-DE', expectedErrors: ['500'] });

  test('asks about cookies once, and a rejection holds', async ({ page, phone, shop }) => {
    // who could not be asked is asked at the next start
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

test('the back button steps back, then asks, then leaves', async ({ page, phone }) => {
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

test('links into the app open lists, products and what needs a sign-in', async ({ page, phone, shop }) => {
  await page.goto('/');
  await expect.poll(() => shop.control.count('index/getDeepLinkUrl')).toBe(1);
  await phone.raise('App.appUrlOpen', { url: 'https://de.zorvani.test/glass-c20101.html?currency=EUR' });
  await expect(page).toHaveURL(/product-list\/\d+\?searchCond=/);
  const [asked] = shop.control.requests('index/getDeepLinkToPage');
  expect(asked.headers['zv-lang']).toBe('de');
  await phone.pressBack();
  await expect(page).toHaveURL(/tabs\/home/);
});

test.describe('maintenance', () => {
  test.use({ expectedErrors: ['410'] });

  test('an upgrade of the shop leads to the maintenance screen, and the back button out of it', async ({
    page,
    phone,
    shop,
  }) => {
    await page.goto('/');
    await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
    shop.control.override('index/menuState', { status: 410, times: 1 });
    await page.getByRole('button', { name: 'Menu' }).click();
    await expect(page).toHaveURL(/system-upgrade-tabs\/home/);
    await phone.pressBack();
    await expect(page).toHaveURL(/tabs\/home/);
  });
});

test.describe('while pages slide', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('forward and back in quick succession never leave a blank screen', async ({ page, phone }) => {
    await page.goto('/');
    const search = page.getByRole('link', { name: 'Search Zorvani' });
    await expect(search).toBeInViewport();
    // a tap doesn't wait for the screen to stand still, but the next round waits until the search page has gone
    await page.evaluate(() => {
      const { dataset } = document.body;
      const left = ({ target }: Event) => {
        if (!['app-start-up', 'app-tabs'].includes((target as Element).localName)) {
          dataset['left'] = String(Number(dataset['left'] ?? 0) + 1);
        }
      };
      document.addEventListener('ionViewDidLeave', left, true);
    });
    for (const [round, pause] of [0, 50, 100, 200, 300, 400].entries()) {
      await search.dispatchEvent('click');
      await page.waitForTimeout(pause);
      await phone.pressBack();
      await expect(page.locator('body'), `back after ${pause} ms`).toHaveAttribute('data-left', String(round + 1));
      await expect(page).toHaveURL(/tabs\/home/);
      await expect(search, `back after ${pause} ms`).toBeInViewport();
    }
  });
});

test.describe('where a toast would lie on the way on', () => {
  test.use({ expectedErrors: ['500'], viewport: { width: 390, height: 420 } });

  test('it steps aside', async ({ page, shop }) => {
    await page.goto('/');
    await expect(page.locator('app-home')).toBeVisible();
    await navigateTo(page, '/reset-password?email=tom.becker@example.com');
    const form = page.locator('app-reset-password');
    await form.getByPlaceholder('Verification Code').fill('x');
    shop.control.override('customer/resetPassword', { status: 500 });
    const next = form.getByRole('button', { name: 'Next' });
    await next.click();
    const boxes = async () => [await next.boundingBox(), await page.locator('ion-toast .toast-wrapper').boundingBox()];
    await expect
      .poll(async () => {
        const [button, toast] = await boxes();
        return !!toast && (toast.y >= button!.y + button!.height || toast.y + toast.height <= button!.y);
      })
      .toBe(true);
  });
});
