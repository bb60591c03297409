import { navigateTo } from './network-errors';
import { expect, test } from './phone';

test.use({ expectedErrors: ['ERR_FAILED', 'uncaught'] });

test('reports each uncaught error to the server once, with the phone model and app version', async ({ page, shop }) => {
  await page.goto('/', { waitUntil: 'networkidle' });
  // one error inside of Angular, and one outside
  await page.route('**/*.js', (route) => route.abort());
  await navigateTo(page, '/cancel-mail');
  await page.evaluate(() => {
    const listener = () => {
      throw new Error('Listener broke');
    };
    [0, 0, 50].forEach((wait) => setTimeout(listener, wait));
  });
  await expect.poll(() => shop.control.count('index/jslogs')).toBe(2);
  const reports = shop.control.requests('index/jslogs').map(({ body }) => body);
  const device = { platformType: 'Testphone 7', version: '3.2.1' };
  expect(reports).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ ...device, message: expect.stringContaining('imported module') }),
      expect.objectContaining({ ...device, message: 'Listener broke' }),
    ]),
  );
});

test('records plugin calls and raises events on the simulated phone', async ({ page, phone }) => {
  await page.goto('/');
  await page.evaluate(async () => {
    const { registerPlugin } = (window as unknown as { Capacitor: typeof import('@capacitor/core') }).Capacitor;
    const app = registerPlugin<typeof import('@capacitor/app').App>('App');
    const sheet = registerPlugin<typeof import('@capacitor/share').Share>('Share');
    await app.addListener('appStateChange', ({ isActive }) => void sheet.share({ text: `active: ${isActive}` }));
  });
  await phone.raise('App.appStateChange', { isActive: false });
  await expect.poll(() => phone.callOptions('Share.share')).toEqual([{ text: 'active: false' }]);
});
