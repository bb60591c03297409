/**
 * Imitates PayPal's own script with its difficulties. It is a plain script in the app's page and can't import anything.
 */
(() => {
  type Sdk = import('../../src/app/features/cart/shared/paypal/paypal-sdk').PaypalSdk;
  type Options = import('../../src/app/features/cart/shared/paypal/paypal-sdk').PaypalOptions;
  /** A message from one of PayPal's iframes. */
  interface FrameMessage {
    /** Height of the button in pixels, sent once it is drawn. */
    height?: number;
    isTapped?: boolean;
    /** Result of a payment: approved if it has a `payerID`, failed if it has an `error`, otherwise cancelled. */
    end?: { payerID?: string; error?: string };
  }

  const { src } = document.currentScript as HTMLScriptElement;
  const currency = new URL(src).searchParams.get('currency')!;
  /** The available payment methods. The server fills in the first occurrence of the placeholder in this file. */
  const fundingSources = 'OFFERED'.split(',');
  const renderedButtons = new Set<{ close(): void }>();

  function createFrame(
    page: string,
    query: Record<string, string>,
    onMessage: (message: FrameMessage) => void,
  ): HTMLIFrameElement {
    const address = new URL(`../${page}`, src);
    address.search = String(new URLSearchParams(query));
    const frame = Object.assign(document.createElement('iframe'), { src: address.href });
    addEventListener('message', function listener({ source, data }: MessageEvent<FrameMessage>) {
      if (!frame.isConnected) removeEventListener('message', listener);
      else if (source === frame.contentWindow) onMessage(data);
    });
    return frame;
  }

  function Buttons(options: Options): ReturnType<Sdk['Buttons']> {
    const { fundingSource = 'paypal', style, createOrder, onClick, onApprove, onCancel, onError } = options;
    let button: HTMLIFrameElement | undefined;
    let cover: HTMLElement | undefined;
    let orderID = '';

    /** Covers the whole page until the payment ends. Messages of the app are hidden, too. */
    function coverPage(): void {
      cover = document.createElement('div');
      cover.style.cssText = 'position: fixed; inset: 0; z-index: 100000; background: #fff';
      document.body.append(cover);
    }

    function onPaymentEnd({ payerID, error }: NonNullable<FrameMessage['end']>): void {
      cover?.remove();
      if (payerID) onApprove({ orderID, payerID });
      else if (error) reportError(new Error(error));
      else onCancel();
    }

    /** Reports an error twice, so that the app has to handle repeated reports. */
    function reportError(error: unknown): void {
      onError(error);
      setTimeout(() => onError(error));
    }

    async function onTap(): Promise<void> {
      // with `onClick`, the page is only covered after the order was created
      if (onClick) onClick();
      else coverPage();
      try {
        orderID = await createOrder();
      } catch (error) {
        cover?.remove();
        button?.contentWindow?.postMessage({}, '*');
        return reportError(error);
      }
      // card numbers are entered below the button, in the page
      button?.contentWindow?.postMessage({ orderID }, '*');
      if (fundingSource === 'card') return;
      if (!cover?.isConnected) coverPage();
      const frame = createFrame('window', { token: orderID, currency }, ({ end }) => end && onPaymentEnd(end));
      frame.title = 'PayPal';
      frame.style.cssText = 'width: 100%; height: 100%; border: 0';
      cover!.append(frame);
    }

    const buttons = {
      isEligible: () => fundingSources.includes(fundingSource),
      render: (selector: string) =>
        new Promise<void>((resolve, reject) => {
          const place = document.querySelector(selector);
          if (!place?.clientWidth) return reject(new Error(`No room for buttons in ${selector}`));
          renderedButtons.add(buttons);
          const height = style?.height ?? 45;
          // the promise stays pending if the button doesn't load
          button = createFrame('button', { funding: fundingSource, height: `${height}` }, (message) => {
            if (message.height) button!.style.height = `${message.height}px`;
            if (message.height) resolve();
            if (message.isTapped) void onTap();
            if (message.end) onPaymentEnd(message.end);
          });
          button.title = 'PayPal button';
          button.style.cssText = `display: block; width: 100%; height: ${height}px; border: 0`;
          place.replaceChildren(button);
        }),
      close() {
        renderedButtons.delete(buttons);
        button?.remove();
        cover?.remove();
      },
    };
    return buttons;
  }

  // Only the last loaded script works. It removes the buttons of the previous one.
  dispatchEvent(new Event('paypal-replaced'));
  addEventListener('paypal-replaced', () => renderedButtons.forEach((buttons) => buttons.close()), { once: true });
  const paypal: Sdk = { FUNDING: { PAYPAL: 'paypal', CARD: 'card' }, Buttons };
  Object.assign(window, { paypal });
})();
