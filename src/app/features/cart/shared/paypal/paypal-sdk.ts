/** What the app uses of PayPal's own script. */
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
  /** The customer tapped the button. Without it PayPal covers the page before there is an order, with it afterwards. */
  onClick(): void;
  /** Answers the token of an order made with PayPal. */
  createOrder(): Promise<string>;
  onApprove(approval: { orderID: string; payerID: string }): void;
  /** Comes only once `createOrder` has ended. A card that was declined is no cancel, and no error either. */
  onCancel(): void;
  /** Perhaps twice for one fault, also when `createOrder` fails. */
  onError(error: unknown): void;
}

export interface PaypalButtons {
  /** PayPal offers this way to pay here. */
  isEligible(): boolean;
  /** Puts the buttons into the element that the selector finds. They come in a frame, so this may never end. */
  render(selector: string): Promise<void>;
  close(): Promise<void> | void;
}

declare global {
  interface Window {
    paypal?: PaypalSdk;
  }
}
