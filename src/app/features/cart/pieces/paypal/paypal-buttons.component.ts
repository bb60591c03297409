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

let containers = 0;

/**
 * PayPal's own buttons. They are made when they come into sight, since PayPal measures the place that they get, and anew
 * when the address of the script has changed or another screen has loaded one of its own.
 */
@Component({
  selector: 'app-paypal-buttons',
  imports: [AppSharedModule],
  template: `
    @if (state !== 'ready') {
      <button type="button" class="zv-btn small" [disabled]="state === 'loading'" (click)="show()">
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
  `,
})
export class PaypalButtonsComponent implements AfterViewInit, OnChanges, OnDestroy {
  /** Address of PayPal's script: `paypalScript` makes it. */
  @Input({ required: true }) script!: string;
  @Input({ required: true }) createOrder!: () => Promise<string>;
  @Input() look: PaypalOptions['style'];
  /** What the customer pays with at PayPal. */
  @Input() funding: keyof PaypalSdk['FUNDING'] = 'PAYPAL';
  /** The customer approved the order made last, with this payer id. */
  @Output() readonly approve = new EventEmitter<string>();
  /** PayPal's window is closed, and nothing was approved. */
  @Output() readonly dropped = new EventEmitter<void>();

  @ViewChild('place', { static: true }) place!: ElementRef<HTMLElement>;
  state: 'loading' | 'ready' | 'failed' = 'loading';

  private readonly zone = inject(NgZone);
  private readonly toasts = inject(ToastHelper);
  private readonly host: HTMLElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly sight = new ResizeObserver(() => this.zone.run(() => this.show()));
  /** The script that the buttons belong to. */
  private sdk?: Promise<PaypalSdk>;
  private buttons?: PaypalButtons;

  ngAfterViewInit(): void {
    this.sight.observe(this.host);
  }

  ngOnChanges(): void {
    void this.show();
  }

  ngOnDestroy(): void {
    this.sight.disconnect();
    this.sdk = undefined;
    this.clear();
  }

  async show(): Promise<void> {
    if (!this.host.clientWidth) return;
    const sdk = PaypalSdkLoader.loadPaypalSDK(this.script);
    if (sdk === this.sdk) return;
    this.clear();
    this.sdk = sdk;
    this.state = 'loading';
    const isOvertaken = () => sdk !== this.sdk;
    try {
      const paypal = await sdk;
      if (isOvertaken()) return;
      await this.render(paypal);
      if (!isOvertaken()) this.state = 'ready';
    } catch (error) {
      if (isOvertaken()) return;
      console.warn('PayPal render failed:', error);
      this.sdk = undefined;
      this.state = 'failed';
    }
  }

  private async render(paypal: PaypalSdk): Promise<void> {
    const container = document.createElement('div');
    container.id = `pp-container-${++containers}`;
    this.place.nativeElement.replaceChildren(container);
    this.buttons = paypal.Buttons(this.options(paypal));
    if (!this.buttons.isEligible()) throw new Error(`${this.funding} is not on offer here`);
    await this.buttons.render(`#${container.id}`);
  }

  /** PayPal's script knows nothing of the app and its refreshes. */
  private options({ FUNDING }: PaypalSdk): PaypalOptions {
    let isRefused = false;
    return {
      style: this.look,
      fundingSource: FUNDING[this.funding],
      createOrder: () => {
        const order = this.zone.run(async () => {
          isRefused = true;
          const token = await this.createOrder();
          isRefused = false;
          return token;
        });
        // PayPal hears of a refusal, but too late for zone.js, which would call it uncaught
        order.catch(() => undefined);
        return order;
      },
      onApprove: ({ payerID }) => this.zone.run(() => this.approve.emit(payerID)),
      onCancel: () => this.zone.run(() => this.dropped.emit()),
      onError: () =>
        this.zone.run(() => {
          // why there was no order, the customer has heard already
          if (isRefused) return;
          void this.toasts.show('System error!');
          this.dropped.emit();
        }),
    };
  }

  private clear(): void {
    // may fail when another screen's script has taken the place of this one
    const { buttons } = this;
    this.buttons = undefined;
    void Promise.resolve()
      .then(() => buttons?.close())
      .catch(() => undefined);
    this.place.nativeElement.replaceChildren();
  }
}
