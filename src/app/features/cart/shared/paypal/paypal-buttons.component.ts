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

/** An order that the customer has approved at PayPal, by the names that the checkout knows it by. */
export interface PaypalApproval {
  /** Token of the order. */
  nonce: string;
  payerID: string;
}

/** Milliseconds after which the customer may call buttons anew that are still on their way. */
const LOAD_TIMEOUT_MS = 20_000;

let containers = 0;

/**
 * PayPal's own buttons. They are made when they come into sight, since PayPal measures the place that they get, and anew
 * when the address of the script has changed or another screen has loaded one of its own.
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
    /* one takes the place of the other */
    button,
    div {
      grid-area: 1 / 1;
      min-width: 0;
    }
    /* what PayPal has begun to draw lies below until it is there, and looks out at no rounder corner */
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
  /** Address of PayPal's script: `paypalScript` makes it. */
  @Input({ required: true }) scriptUrl!: string;
  @Input({ required: true }) createOrder!: () => Promise<string>;
  @Input() buttonStyle: PaypalOptions['style'];
  /** What the customer pays with at PayPal. */
  @Input() funding: keyof PaypalSdk['FUNDING'] = 'PAYPAL';
  /** The customer approved an order, which need not be the one made last. */
  @Output() readonly approve = new EventEmitter<PaypalApproval>();
  /** What was open at PayPal is closed, and nothing was approved. */
  @Output() readonly cancelled = new EventEmitter<void>();
  /** PayPal does not let this customer pay so. */
  @Output() readonly notOffered = new EventEmitter<void>();

  @ViewChild('place', { static: true }) container!: ElementRef<HTMLElement>;
  state: 'loading' | 'ready' | 'failed' | 'refused' = 'loading';

  private readonly zone = inject(NgZone);
  private readonly toasts = inject(ToastHelper);
  private readonly host: HTMLElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly sight = new ResizeObserver(() => this.zone.run(() => this.show()));
  /** The script that the buttons belong to. */
  private sdk?: Promise<PaypalSdk>;
  private buttons?: PaypalButtons;
  /** From the tap on until the customer knows how it ended: PayPal may say so twice. */
  private isOpen = false;

  ngAfterViewInit(): void {
    this.sight.observe(this.host);
  }

  ngOnChanges(): void {
    // what it ends may show elsewhere, and that has been drawn by now
    void Promise.resolve().then(() => this.show());
  }

  ngOnDestroy(): void {
    this.sight.disconnect();
    this.sdk = undefined;
    this.clear();
  }

  /** Also the script may have stuck on its way. */
  reload(): void {
    PaypalSdkLoader.reset();
    void this.show();
  }

  async show(): Promise<void> {
    if (!this.host.clientWidth) return;
    const sdk = PaypalSdkLoader.loadPaypalSDK(this.scriptUrl);
    if (sdk === this.sdk) return;
    this.clear();
    this.sdk = sdk;
    this.state = 'loading';
    const isOvertaken = () => sdk !== this.sdk;
    // over a slow line the buttons may still come
    const patience = setTimeout(() => !isOvertaken() && (this.state = 'failed'), LOAD_TIMEOUT_MS);
    try {
      const paypal = await sdk;
      if (isOvertaken()) return;
      const isOffered = await this.render(paypal);
      if (isOvertaken()) return;
      this.state = isOffered ? 'ready' : 'refused';
      if (!isOffered) this.notOffered.emit();
    } catch (error) {
      if (isOvertaken()) return;
      console.warn('PayPal render failed:', error);
      this.sdk = undefined;
      this.state = 'failed';
    } finally {
      clearTimeout(patience);
    }
  }

  private async render(paypal: PaypalSdk): Promise<boolean> {
    const container = document.createElement('div');
    container.id = `pp-container-${++containers}`;
    this.container.nativeElement.replaceChildren(container);
    this.buttons = paypal.Buttons(this.options(paypal));
    if (!this.buttons.isEligible()) return false;
    await this.buttons.render(`#${container.id}`);
    return true;
  }

  /** PayPal's script knows nothing of the app and its refreshes. */
  private options({ FUNDING }: PaypalSdk): PaypalOptions {
    return {
      style: this.buttonStyle,
      fundingSource: FUNDING[this.funding],
      onClick: () => void (this.isOpen = true),
      createOrder: () => {
        this.isOpen = true;
        const order = this.zone.run(() => this.createOrder());
        // why there is none, the customer has heard. PayPal hears it too late for zone.js, which would call it uncaught
        order.catch(() => (this.isOpen = false));
        return order;
      },
      onApprove: ({ orderID: nonce, payerID }) =>
        this.zone.run(() => {
          this.isOpen = false;
          this.approve.emit({ nonce, payerID });
        }),
      onCancel: () => this.zone.run(() => this.drop()),
      onError: () =>
        this.zone.run(() => {
          if (this.isOpen) void this.toasts.show('System error!');
          this.drop();
        }),
    };
  }

  private drop(): void {
    if (!this.isOpen) return;
    this.isOpen = false;
    this.cancelled.emit();
  }

  /** With the buttons goes whatever they have opened. */
  private clear(): void {
    this.drop();
    // may fail when another screen's script has taken the place of this one
    const { buttons } = this;
    this.buttons = undefined;
    void Promise.resolve()
      .then(() => buttons?.close())
      .catch(() => undefined);
    this.container.nativeElement.replaceChildren();
  }
}
