import {
  AfterViewInit,
  Component,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  NgZone,
  OnChanges,
  OnDestroy,
  Output,
  ViewChild,
} from '@angular/core';
import { ToastHelper } from '../../../../core/toast-helper';
import { AppSharedModule } from '../../../../shared/app-shared';
import type { PaypalButtons, PaypalOptions, PaypalSdk } from './paypal-sdk';
import { PaypalSdkLoader } from './paypal-sdk-loader';

/** An order that the customer has approved at PayPal. The fields are query parameters of the checkout. */
export interface PaypalApproval {
  /** Token of the order. */
  nonce: string;
  payerID: string;
}

/** Delay before a button to reload appears. */
const LOAD_TIMEOUT_MS = 20_000;

let containerCount = 0;

/**
 * Renders PayPal's buttons when the component is visible, because PayPal measures it. Renders them again when `scriptUrl` has
 * changed or another screen has replaced the script.
 */
@Component({
  selector: 'app-paypal-buttons',
  imports: [AppSharedModule],
  template: `
    @if (state === 'refused') {
      <p class="zv-note">
        {{ 'PayPal does not offer this way to pay here. Please choose another one.' | zvtranslate }}
      </p>
    } @else if (state !== 'ready') {
      <button type="button" class="zv-btn small" [disabled]="state === 'loading'" (click)="reload()">
        @if (state === 'loading') {
          {{ 'Loading PayPal...' | zvtranslate }}
        } @else {
          <zv-icon class="s" name="logo-paypal" /> {{ 'Reload' | zvtranslate }}
        }
      </button>
    }
    <div #place></div>
  `,
  styles: `
    :host {
      display: grid;
    }
    :host([inert]) {
      opacity: 0.4;
    }
    /* the app's own button covers PayPal's until these are loaded */
    button,
    div {
      grid-area: 1 / 1;
      min-width: 0;
    }
    /* covers buttons that are not completely rendered, so its corners must not be rounder than theirs */
    .zv-btn.small {
      z-index: 1;
      border-radius: var(--zv-round-s);
    }
    div {
      isolation: isolate;
    }
  `,
})
export class PaypalButtonsComponent implements AfterViewInit, OnChanges, OnDestroy {
  /** URL of PayPal's script, from `paypalScriptUrl()`. */
  @Input({ required: true }) scriptUrl!: string;
  /** Returns the token of a new order at PayPal. */
  @Input({ required: true }) createOrder!: () => Promise<string>;
  @Input() buttonStyle: PaypalOptions['style'];
  /** The only payment method at PayPal to show a button for. By default there is a button for each suitable one. */
  @Input() funding?: keyof PaypalSdk['FUNDING'];
  /** Emits when the customer has approved an order. It need not be the one that was created last. */
  @Output() readonly approve = new EventEmitter<PaypalApproval>();
  /** Emits when a payment has begun, and ends without an approval. */
  @Output() readonly cancelled = new EventEmitter<void>();
  @Output() readonly notOffered = new EventEmitter<void>();

  @ViewChild('place', { static: true }) container!: ElementRef<HTMLElement>;
  /** `failed`: the customer can retry. `refused`: PayPal doesn't offer the payment method. */
  state: 'loading' | 'ready' | 'failed' | 'refused' = 'loading';

  private readonly zone = inject(NgZone);
  private readonly toasts = inject(ToastHelper);
  private readonly host: HTMLElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly resizeObserver = new ResizeObserver(() => this.zone.run(() => this.renderIfNeeded()));
  /** The last attempt to render the buttons, with its script. */
  private attempt?: { sdk: Promise<PaypalSdk> };
  private buttons?: PaypalButtons;
  /** True from a tap until the payment ends. PayPal may report the end twice. */
  private isPaying = false;
  /** Tokens of all created orders, the newest last. */
  private readonly tokens: string[] = [];

  ngAfterViewInit(): void {
    this.resizeObserver.observe(this.host);
  }

  ngOnChanges(): void {
    // wait until change detection has ended, because outputs may change components that were already checked
    void Promise.resolve().then(() => this.renderIfNeeded());
  }

  /** Removes the buttons. Emits `cancelled` if a payment is in progress. */
  ngOnDestroy(): void {
    this.resizeObserver.disconnect();
    this.attempt = undefined;
    this.clear();
  }

  /** Renders the buttons again, with a newly loaded script. The download of the old one may have stalled. */
  reload(): void {
    PaypalSdkLoader.reset();
    void this.renderIfNeeded();
  }

  /**
   * Loads and renders PayPal's buttons, unless the component is hidden or already shows them. If that fails, lets the
   * customer reload them. If PayPal doesn't offer the payment method, shows a message and emits `notOffered`.
   */
  async renderIfNeeded(): Promise<void> {
    if (!this.host.clientWidth) {
      // buttons that were hidden while loading may never appear, so render them again when the component is visible
      if (this.state === 'loading') this.attempt = undefined;
      return;
    }
    const sdk = PaypalSdkLoader.loadPaypalSDK(this.scriptUrl);
    if (sdk === this.attempt?.sdk) return;
    this.clear();
    const attempt = (this.attempt = { sdk });
    this.state = 'loading';
    const isOutdated = () => attempt !== this.attempt;
    // with a slow connection the buttons may still appear later
    const loadTimeout = setTimeout(() => !isOutdated() && (this.state = 'failed'), LOAD_TIMEOUT_MS);
    try {
      const paypal = await sdk;
      if (isOutdated()) return;
      const isOffered = await this.render(paypal);
      if (isOutdated()) return;
      this.state = isOffered ? 'ready' : 'refused';
      if (!isOffered) this.notOffered.emit();
    } catch (error) {
      if (isOutdated()) return;
      console.warn('PayPal render failed:', error);
      this.attempt = undefined;
      this.state = 'failed';
    } finally {
      clearTimeout(loadTimeout);
    }
  }

  /** Renders the buttons. Returns false if PayPal doesn't offer the payment method. */
  private async render(paypal: PaypalSdk): Promise<boolean> {
    const container = document.createElement('div');
    container.id = `pp-container-${++containerCount}`;
    this.container.nativeElement.replaceChildren(container);
    this.buttons = paypal.Buttons(this.options(paypal));
    if (!this.buttons.isEligible()) return false;
    await this.buttons.render(`#${container.id}`);
    return true;
  }

  /**
   * Returns the options for PayPal's buttons. The callbacks create an order, and emit `approve` or, also after an error at
   * PayPal, `cancelled`. They show an error only during a payment. PayPal calls them outside of Angular's zone.
   */
  private options({ FUNDING }: PaypalSdk): PaypalOptions {
    return {
      style: this.buttonStyle,
      fundingSource: this.funding && FUNDING[this.funding],
      onClick: () => void (this.isPaying = true),
      createOrder: () => {
        this.isPaying = true;
        const order = this.zone.run(() => this.createOrder());
        order.then(
          (token) => this.tokens.push(token),
          // the error was already shown. PayPal handles it so late that zone.js would report it as uncaught
          () => (this.isPaying = false),
        );
        return order;
      },
      onApprove: ({ orderID, payerID }) =>
        this.zone.run(() => {
          this.isPaying = false;
          // the server needs its own token. PayPal may leave out the prefix "EC-", or the whole id
          const nonce = this.tokens.findLast((token) => token.endsWith(orderID)) ?? this.tokens.at(-1) ?? orderID;
          this.approve.emit({ nonce, payerID });
        }),
      onCancel: () => this.zone.run(() => this.cancel()),
      onError: () =>
        this.zone.run(() => {
          if (this.isPaying) void this.toasts.show('System error!');
          this.cancel();
        }),
    };
  }

  /** Emits `cancelled` if a payment is in progress. */
  private cancel(): void {
    if (!this.isPaying) return;
    this.isPaying = false;
    this.cancelled.emit();
  }

  /** Removes the buttons. Emits `cancelled` if a payment is in progress. */
  private clear(): void {
    this.cancel();
    // `close()` may fail if another screen has replaced the script
    const { buttons } = this;
    this.buttons = undefined;
    void Promise.resolve()
      .then(() => buttons?.close())
      .catch(() => undefined);
    this.container.nativeElement.replaceChildren();
  }
}
