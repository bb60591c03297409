import { settings } from '../../../../core/settings';
import type { PaypalSdk } from './paypal-sdk';

/** The address of PayPal's script for a currency and a shop account, and whatever else a page asks of it. */
export function paypalScript(currency: string, clientId: string, more: string): string {
  const query = `currency=${encodeURIComponent(currency)}&client-id=${encodeURIComponent(clientId)}`;
  return `${settings.paypalScript}?${query}&${more}`;
}

/**
 * Loads PayPal's script, which knows one currency and one shop account. The page has one such script at a time: another
 * address takes the place of the one before, whose buttons are worth nothing then. So a screen asks each time that it comes
 * into sight; the same promise means that its buttons still hold.
 */
export class PaypalSdkLoader {
  private static loaded?: { url: string; sdk: Promise<PaypalSdk> };

  static loadPaypalSDK(url: string): Promise<PaypalSdk> {
    if (this.loaded?.url === url) return this.loaded.sdk;
    // one after the other, or a slow script would replace a newer one
    const before = this.loaded?.sdk.catch(() => undefined) ?? Promise.resolve();
    const sdk = before.then(() => load(url));
    this.loaded = { url, sdk };
    sdk.catch(() => {
      // so that the next call tries again
      if (this.loaded?.sdk === sdk) this.loaded = undefined;
    });
    return sdk;
  }
}

let script: HTMLScriptElement | undefined;

function load(src: string): Promise<PaypalSdk> {
  script?.remove();
  const added = (script = Object.assign(document.createElement('script'), { src, async: true }));
  return new Promise((resolve, reject) => {
    const fail = () => reject(new Error(`PayPal JS SDK 加载失败：${src}`));
    added.addEventListener('error', fail);
    added.addEventListener('load', () => (window.paypal ? resolve(window.paypal) : fail()));
    document.body.append(added);
  });
}
