/*
 * Stands in for PayPal's own script, and is as hard to live with. It runs in the page of the app, so it is no module and
 * knows nothing of the app.
 */
(() => {
  type Sdk = import('../../src/app/features/cart/pieces/paypal/paypal-sdk').PaypalSdk;
  type Options = import('../../src/app/features/cart/pieces/paypal/paypal-sdk').PaypalOptions;
  /** What a frame of PayPal's says. */
  interface FrameMessage {
    /** Pixels that it needs, once it has drawn its button. */
    height?: number;
    isTapped?: boolean;
    /** The end of a payment: approved by somebody, failed, or neither. */
    end?: { payerID?: string; error?: string };
  }

  const { src } = document.currentScript as HTMLScriptElement;
  const currency = new URL(src).searchParams.get('currency')!;
  /** The server writes here what it lets this customer pay with. */
  const fundingSources = 'OFFERED'.split(',');
  const renderedButtons = new Set<{ close(): void }>();

  function createFrame(
    page: string,
    query: Record<string, string>,
    onMessage: (said: FrameMessage) => void,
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

    /** From now on nobody can tap on the page, whatever it has to say. */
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

    function reportError(error: unknown): void {
      onError(error);
      setTimeout(() => onError(error));
    }

    async function onTap(): Promise<void> {
      // who has something to do at a tap sees the page until there is an order
      if (onClick) onClick();
      else coverPage();
      try {
        orderID = await createOrder();
      } catch (error) {
        cover?.remove();
        button?.contentWindow?.postMessage({}, '*');
        return reportError(error);
      }
      // a card is asked for below the button, in the page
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
          // when it doesn't come, nobody hears of that
          button = createFrame('button', { funding: fundingSource, height: `${height}` }, (said) => {
            if (said.height) button!.style.height = `${said.height}px`;
            if (said.height) resolve();
            if (said.isTapped) void onTap();
            if (said.end) onPaymentEnd(said.end);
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

  // there is one script at a time: it takes the buttons of the one before away
  dispatchEvent(new Event('paypal-replaced'));
  addEventListener('paypal-replaced', () => renderedButtons.forEach((buttons) => buttons.close()), { once: true });
  const paypal: Sdk = { FUNDING: { PAYPAL: 'paypal', CARD: 'card' }, Buttons };
  Object.assign(window, { paypal });
})();
