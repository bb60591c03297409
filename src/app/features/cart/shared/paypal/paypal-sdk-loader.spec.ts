import type { PaypalSdk } from './paypal-sdk';
import { PaypalSdkLoader } from './paypal-sdk-loader';

const scripts = () => [...document.querySelectorAll('script')];

function finishLoading(event: 'load' | 'error', sdk?: string) {
  window.paypal = sdk as unknown as PaypalSdk;
  scripts()[0].dispatchEvent(new Event(event));
}

it('replaces the script for another URL, after an error and after a reset', async () => {
  const [dollars, sameUrl, euros] = ['USD', 'USD', 'EUR'].map((url) => PaypalSdkLoader.loadPaypalSDK(url));
  expect(sameUrl).toBe(dollars);
  await expect(dollars).rejects.toThrow('USD');
  expect(scripts().map(({ src }) => src.slice(-3))).toEqual(['EUR']);
  finishLoading('load', 'for euros');
  await expect(euros).resolves.toBe('for euros');
  expect(PaypalSdkLoader.loadPaypalSDK('EUR')).toBe(euros);

  const yen = PaypalSdkLoader.loadPaypalSDK('JPY');
  finishLoading('error');
  await expect(yen).rejects.toThrow('JPY');
  const slow = PaypalSdkLoader.loadPaypalSDK('JPY');
  expect(slow).not.toBe(yen);
  PaypalSdkLoader.reset();
  await expect(slow).rejects.toThrow('JPY');
  expect(PaypalSdkLoader.loadPaypalSDK('JPY')).not.toBe(slow);
  expect(scripts()).toHaveLength(1);
});
