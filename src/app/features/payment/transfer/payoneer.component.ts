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

/** A payment link in place of a bank account: at once, or later from customer service. */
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
      <button type="button" class="zv-btn main" [disabled]="asking.isPending || flow.isPaying" (click)="toPayoneer()">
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
  readonly asking = new Mutation();
  readonly flow = inject(PaymentFlow);
  showPayoneerTip = false;

  private readonly desk = inject(PaymentDetails);
  private readonly rest = inject(PaymentRest);
  private window?: Subscription;

  constructor() {
    super();
    this.destroy$.subscribe(() => this.window?.unsubscribe());
  }

  get getHelp(): string {
    return `${CommonUtils.getSiteWeb()}/TicketCenter/AllTickets`;
  }

  toHelp(): void {
    BrowserOpener.open(this.getHelp);
  }

  toPayoneer(): void {
    const isHere = createSamePageCheck();
    this.asking.run(this.rest.getPayoneerUrl(this.desk.orderId), {
      isSuccess: (answer) => answer != null,
      onSuccess: ({ data }) => {
        if (!data) this.wait();
        else if (isHere()) void this.pay(data);
      },
      // asking once more does no harm
      onUnknownOutcome: () => undefined,
    });
  }

  private wait(): void {
    this.showPayoneerTip = true;
    sendReport(this.rest.recordPayoneerLogs(this.desk.orderId));
  }

  private async pay(link: string): Promise<void> {
    if (!(await this.flow.tryStart({ method: PaymentType.BANKTRANSFER, isWhole: false }))) return;
    const address = `${AppConfig.serverUrl}payment/payoneerUI?url=${encodeURIComponent(link)}`;
    const word = openHostedPage(address, ['/mobile/closePayoneerUI']).pipe(
      map((end): PaymentOutcome => {
        if (!end) return 'closed';
        this.flow.onPageLeave();
        openPage(this.navCtrl, '/order-detail', { orderId: this.desk.orderId });
        return 'late';
      }),
    );
    this.window = this.flow.followWindow(word);
  }
}
