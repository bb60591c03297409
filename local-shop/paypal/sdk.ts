/* Stands in for PayPal's own script. It runs in the page of the app, so it is no module and knows nothing of the app. */
(() => {
  type Sdk = import('../../src/app/features/cart/pieces/paypal/paypal-sdk').PaypalSdk;
  type Options = import('../../src/app/features/cart/pieces/paypal/paypal-sdk').PaypalOptions;

  const { src } = document.currentScript as HTMLScriptElement;
  const currency = new URL(src).searchParams.get('currency')!;
  const shown = new Set<HTMLElement>();

  /** Covers the page until the customer has decided. */
  function openWindow(token: string, { onApprove, onCancel, onError }: Options): void {
    const address = new URL('../window', src);
    address.search = String(new URLSearchParams({ token, currency }));
    const frame = document.createElement('iframe');
    Object.assign(frame, { src: address.href, title: 'PayPal' });
    frame.style.cssText = 'position: fixed; inset: 0; z-index: 100000; width: 100%; height: 100%; border: 0';
    addEventListener('message', function decided({ source, data }: MessageEvent) {
      if (source !== frame.contentWindow) return;
      removeEventListener('message', decided);
      frame.remove();
      if (data.payerID) onApprove({ payerID: data.payerID });
      else if (data.error) onError?.(new Error(data.error));
      else onCancel?.();
    });
    document.body.append(frame);
  }

  function buttonFor(options: Options): HTMLButtonElement {
    const button = document.createElement('button');
    const height = options.style?.height ?? 45;
    button.style.cssText = `width: 100%; height: ${height}px; border-radius: 4px; background: #ffc439; color: #003087`;
    button.innerHTML = options.fundingSource === 'card' ? '<b>Debit or Credit Card</b>' : '<b><i>PayPal</i></b>';
    button.onclick = async () => {
      button.disabled = true;
      try {
        openWindow(await options.createOrder(), options);
      } catch (error) {
        options.onError?.(error);
      }
      button.disabled = false;
    };
    return button;
  }

  const paypal: Sdk = {
    FUNDING: { PAYPAL: 'paypal', CARD: 'card' },
    Buttons: (options) => {
      let place: HTMLElement | null;
      return {
        isEligible: () => true,
        async render(selector) {
          place = document.querySelector(selector);
          if (!place?.clientWidth) throw new Error(`No room for buttons in ${selector}`);
          shown.add(place);
          place.replaceChildren(buttonFor(options));
        },
        close: () => place?.replaceChildren(),
      };
    },
  };

  // there is one script at a time: buttons of the one before are dead
  dispatchEvent(new Event('paypal-replaced'));
  addEventListener('paypal-replaced', () => shown.forEach((place) => place.replaceChildren()), { once: true });
  Object.assign(window, { paypal });
})();
