import { Component, inject } from '@angular/core';
import { map, Subscription } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { PaymentType } from '../../../core/records/payment';
import { PaymentRest } from '../../../core/rest/payment-rest';
import { sendReport } from '../../../core/tracking/send-report';
import { BrowserOpener } from '../../../core/util/browser-opener';
import { CommonUtils } from '../../../core/util/common-utils';
import { openPage } from '../../../core/util/open-page';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { Mutation } from '../../../shared/mutation';
import { PaymentDetails } from '../payment-details.service';
import { PaymentFlow } from '../payment-flow.service';
import { openHostedPage } from '../shared/hosted-page';
import { PaymentOutcome } from '../shared/pending-payments.service';

@Component({
  selector: 'app-payoneer',
  imports: [AppSharedModule],
  template: `
    <p>{{ 'You can pay with echeck,local bank account.' | zvtranslate }}</p>
    @if (showPayoneerTip) {
      <p>
        {{ 'Our customer service will send you a payment link via your website ticket later.' | zvtranslate }}
        {{ 'You can check the payment link at:' | zvtranslate }}
      </p>
      <button type="button" class="zv-link" (click)="toHelp()">{{ getHelp }}</button>
      <p>{{ 'Customer Service Hours:' | zvtranslate }} <i>12:30 AM ~ 9:45 AM GMT</i></p>
    } @else {
      <button
        type="button"
        class="zv-btn main"
        [disabled]="linkRequest.isPending || flow.isPaying"
        (click)="toPayoneer()"
      >
        {{ 'Request Payment Link' | zvtranslate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--zv-3);
    }
    .zv-link {
      min-height: var(--zv-touch);
      text-align: left;
      overflow-wrap: anywhere;
    }
  `,
})
export class PayoneerComponent extends BasePage {
  readonly linkRequest = new Mutation();
  readonly flow = inject(PaymentFlow);
  /** Whether customer service sends the link later. */
  showPayoneerTip = false;

  private readonly details = inject(PaymentDetails);
  private readonly rest = inject(PaymentRest);
  private windowSubscription?: Subscription;

  constructor() {
    super();
    this.destroy$.subscribe(() => this.windowSubscription?.unsubscribe());
  }

  /** URL of the customer's tickets on the web site, where the link will appear. */
  get getHelp(): string {
    return `${CommonUtils.getSiteWeb()}/TicketCenter/AllTickets`;
  }

  toHelp(): void {
    BrowserOpener.open(this.getHelp);
  }

  /**
   * Requests the payment link, and opens it in a window. If there is no link yet, shows that customer service will send it
   * later, and records that on the server.
   */
  toPayoneer(): void {
    const isSamePage = createSamePageCheck();
    this.linkRequest.run(this.rest.getPayoneerUrl(this.details.orderId), {
      isSuccess: (response) => response != null,
      onSuccess: ({ data }) => {
        if (!data) this.showLinkComesLater();
        else if (isSamePage()) void this.openPaymentWindow(data);
      },
      // requesting the link again is harmless
      onUnknownOutcome: () => undefined,
    });
  }

  private showLinkComesLater(): void {
    this.showPayoneerTip = true;
    sendReport(this.rest.recordPayoneerLogs(this.details.orderId));
  }

  /**
   * Opens the payment link in a window. When the customer has finished there, opens the order. If they have closed the
   * window, finds out whether they have paid.
   */
  private async openPaymentWindow(link: string): Promise<void> {
    if (!(await this.flow.tryStart({ method: PaymentType.BANKTRANSFER, isWhole: false }))) return;
    // the server may have encoded the link already. Otherwise encode only what would change it
    const param = link.includes('://') ? link.replace(/[%&#+]/g, encodeURIComponent) : link;
    const url = `${AppConfig.serverUrl}payment/payoneerUI?url=${param}`;
    const outcome = openHostedPage(url, ['/mobile/closePayoneerUI']).pipe(
      map((endUrl): PaymentOutcome => {
        if (!endUrl) return 'closed';
        // the outcome must not open another page above the order
        this.flow.onPageLeave();
        openPage(this.navCtrl, '/order-detail', { orderId: this.details.orderId });
        return 'late';
      }),
    );
    this.windowSubscription = this.flow.followWindow(outcome);
  }
}
