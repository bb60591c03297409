/*
 * Checks that the loader has one script in the page at a time, returns the same promise for a
 * repeated address and drops a failed one. `end` plays the browser: it sets `window.paypal`, then
 * fires the script's event by hand.
 */
import type { PaypalSdk } from './paypal-sdk';
import { PaypalSdkLoader } from './paypal-sdk-loader';

const scripts = () => [...document.querySelectorAll('script')].map(({ src }) => src.slice(-3));

async function end(event: 'load' | 'error', sdk?: string) {
  await vi.waitFor(() => expect(scripts()).toHaveLength(1));
  window.paypal = sdk as unknown as PaypalSdk;
  document.querySelector('script')!.dispatchEvent(new Event(event));
}

it('loads a script for each address, one after the other, and again after a failure', async () => {
  const [dollars, again, euros] = ['USD', 'USD', 'EUR'].map((url) => PaypalSdkLoader.loadPaypalSDK(url));
  expect(again).toBe(dollars);
  await end('load', 'for dollars');
  await expect(dollars).resolves.toBe('for dollars');
  // The dollar script stays until the next load removes it, and `end` accepts any single script,
  // so without this wait it could fire on the old one.
  await vi.waitFor(() => expect(scripts()).toEqual(['EUR']));
  await end('load', 'for euros');
  await expect(euros).resolves.toBe('for euros');
  expect(PaypalSdkLoader.loadPaypalSDK('EUR')).toBe(euros);

  const yen = PaypalSdkLoader.loadPaypalSDK('JPY');
  await vi.waitFor(() => expect(scripts()).toEqual(['JPY']));
  await end('error');
  await expect(yen).rejects.toThrow('JPY');
  expect(PaypalSdkLoader.loadPaypalSDK('JPY')).not.toBe(yen);
});
