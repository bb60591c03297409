import { settings } from '../../../core/settings';
import type { PaypalSdk } from './paypal-sdk';

/** The address of PayPal's script for a currency and a shop account, and whatever else a page asks of it. */
export function paypalScript(currency: string, clientId: string, more: string): string {
  const query = `currency=${encodeURIComponent(currency)}&client-id=${encodeURIComponent(clientId)}`;
  return `${settings.paypalScript}?${query}&${more}`;
}

/**
 * Loads PayPal's script, which knows one currency and one shop account. The page has one such script at a time: another
 * address takes the place of the one before, and buttons made by that one are worth nothing any more. So a screen asks
 * each time that it comes into sight; the same promise means that its buttons still hold.
 */
export class PaypalSdkLoader {
  private static loaded?: { url: string; script: HTMLScriptElement; sdk: Promise<PaypalSdk> };

  static loadPaypalSDK(url: string): Promise<PaypalSdk> {
    if (this.loaded?.url === url) return this.loaded.sdk;
    this.loaded?.script.remove();
    const script = document.createElement('script');
    const sdk = new Promise<PaypalSdk>((resolve, reject) => {
      const fail = () => {
        // so that the next call tries again
        if (this.loaded?.script === script) this.loaded = undefined;
        script.remove();
        reject(new Error(`PayPal JS SDK 加载失败：${url}`));
      };
      // taken at once, before another script can put its own in the same place
      script.onload = () => (window.paypal ? resolve(window.paypal) : fail());
      script.onerror = fail;
    });
    this.loaded = { url, script, sdk };
    Object.assign(script, { src: url, async: true });
    document.body.append(script);
    return sdk;
  }
}
