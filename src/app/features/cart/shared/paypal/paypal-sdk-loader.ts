import { settings } from '../../../../core/settings';
import type { PaypalSdk } from './paypal-sdk';

export function paypalScriptUrl(currency: string, clientId: string, moreQuery: string): string {
  const query = `currency=${encodeURIComponent(currency)}&client-id=${encodeURIComponent(clientId)}`;
  return `${settings.paypalScript}?${query}&${moreQuery}`;
}

/**
 * Loads PayPal's script, which works for one currency and one shop account. Loading another URL stops the old buttons, so
 * call `loadPaypalSDK()` each time buttons become visible. They still work if it returns the same promise as before.
 */
export class PaypalSdkLoader {
  private static loaded?: { url: string; sdk: Promise<PaypalSdk> };
  private static script?: HTMLScriptElement;

  /** Loads PayPal's script, in place of one with another URL. If this URL is loaded or loading, returns the same promise. */
  static loadPaypalSDK(url: string): Promise<PaypalSdk> {
    if (this.loaded?.url === url) return this.loaded.sdk;
    this.reset();
    const script = (this.script = Object.assign(document.createElement('script'), { src: url, async: true }));
    const sdk = addScript(script);
    this.loaded = { url, sdk };
    sdk.catch(() => {
      // lets the next call retry
      if (this.loaded?.sdk === sdk) this.loaded = undefined;
    });
    return sdk;
  }

  /** Makes the next `loadPaypalSDK()` load the script again. The promise of a pending load rejects. */
  static reset(): void {
    const { script } = this;
    this.loaded = this.script = undefined;
    if (!script) return;
    // in an inert document the script never runs, so it can't replace a newer one
    document.implementation.createHTMLDocument().adoptNode(script);
    script.dispatchEvent(new Event('error'));
  }
}

/** Adds the script to the document, and returns PayPal's object when it has run. */
function addScript(script: HTMLScriptElement): Promise<PaypalSdk> {
  return new Promise((resolve, reject) => {
    // "failed to load"
    const fail = () => reject(new Error(`PayPal JS SDK 加载失败：${script.src}`));
    script.addEventListener('error', fail);
    script.addEventListener('load', () => (window.paypal ? resolve(window.paypal) : fail()));
    document.body.append(script);
  });
}
