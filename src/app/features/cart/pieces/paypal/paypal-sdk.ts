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
  /** The customer tapped the button: answers the token of an order made with PayPal. */
  createOrder(): Promise<string>;
  onApprove(approval: { payerID: string }): void;
  onCancel?(): void;
  onError?(error: unknown): void;
}

export interface PaypalButtons {
  /** PayPal offers this way to pay here. */
  isEligible(): boolean;
  /** Puts the buttons into the element that the selector finds. */
  render(selector: string): Promise<void>;
  close(): Promise<void> | void;
}

declare global {
  interface Window {
    paypal?: PaypalSdk;
  }
}
