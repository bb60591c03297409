export interface PaypalSdk {
  FUNDING: { PAYPAL: string; CARD: string };
  Buttons(options: PaypalOptions): PaypalButtons;
}

export interface PaypalOptions {
  fundingSource?: string;
  style?: {
    label?: 'paypal';
    size?: 'responsive';
    shape?: 'rect';
    color?: 'gold';
    height?: number;
    layout?: 'horizontal';
  };
  /** Called on a tap. Without this callback, PayPal covers the page before the order is created. */
  onClick(): void;
  createOrder(): Promise<string>;
  onApprove(approval: { orderID: string; payerID: string }): void;
  /** Called only after `createOrder` has settled. A declined card calls neither `onCancel` nor `onError`. */
  onCancel(): void;
  /** May be called twice for one error, also when `createOrder` fails. */
  onError(error: unknown): void;
}

export interface PaypalButtons {
  isEligible(): boolean;
  /** Renders the buttons in the element of the selector. They load in a frame, so the promise may never settle. */
  render(selector: string): Promise<void>;
  close(): Promise<void> | void;
}

declare global {
  interface Window {
    paypal?: PaypalSdk;
  }
}
