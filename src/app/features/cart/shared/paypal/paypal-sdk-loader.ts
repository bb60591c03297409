import { settings } from '../../../../core/settings';
import type { PaypalSdk } from './paypal-sdk';

/** The address of PayPal's script for a currency and a shop account, and whatever else a page asks of it. */
export function paypalScriptUrl(currency: string, clientId: string, more: string): string {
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
  private static script?: HTMLScriptElement;

  static loadPaypalSDK(url: string): Promise<PaypalSdk> {
    if (this.loaded?.url === url) return this.loaded.sdk;
    this.reset();
    const script = (this.script = Object.assign(document.createElement('script'), { src: url, async: true }));
    const sdk = loadedBy(script);
    this.loaded = { url, sdk };
    sdk.catch(() => {
      // so that the next call tries again
      if (this.loaded?.sdk === sdk) this.loaded = undefined;
    });
    return sdk;
  }

  /** The next call loads the script anew. One that is still on its way fails, for whoever waits for it. */
  static reset(): void {
    const { script } = this;
    this.loaded = this.script = undefined;
    if (!script) return;
    // in a document that nobody sees it never runs: however late it comes, it takes no newer one's place
    document.implementation.createHTMLDocument().adoptNode(script);
    script.dispatchEvent(new Event('error'));
  }
}

function loadedBy(script: HTMLScriptElement): Promise<PaypalSdk> {
  return new Promise((resolve, reject) => {
    const fail = () => reject(new Error(`PayPal JS SDK 加载失败：${script.src}`));
    script.addEventListener('error', fail);
    script.addEventListener('load', () => (window.paypal ? resolve(window.paypal) : fail()));
    document.body.append(script);
  });
}
