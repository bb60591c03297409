import { Component, inject } from '@angular/core';
import { map, Subscription } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { PaymentType } from '../../../core/records/payment';
import { PaymentRest } from '../../../core/rest/payment-rest';
import { sendReport } from '../../../core/tracking/send-report';
import { BrowserOpener } from '../../../core/util/browser-opener';
import { CommonUtils } from '../../../core/util/common-utils';
import { fromHere } from '../../../core/util/from-here';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { Change } from '../../../shared/change';
import { PaymentDesk } from '../payment-desk.service';
import { PaymentRun } from '../payment-run.service';
import { hostedPage } from '../pieces/hosted-page';
import { Word } from '../pieces/payment-notes.service';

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
      <button type="button" class="zv-btn main" [disabled]="asking.busy || run.isPaying" (click)="toPayoneer()">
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
  readonly asking = new Change();
  readonly run = inject(PaymentRun);
  showPayoneerTip = false;

  private readonly desk = inject(PaymentDesk);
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
    const isHere = fromHere();
    this.asking.run(this.rest.getPayoneerUrl(this.desk.orderId), {
      isDone: (answer) => answer != null,
      done: ({ data }) => {
        if (!data) this.wait();
        else if (isHere()) void this.pay(data);
      },
      // asking once more does no harm
      unclear: () => undefined,
    });
  }

  private wait(): void {
    this.showPayoneerTip = true;
    sendReport(this.rest.recordPayoneerLogs(this.desk.orderId));
  }

  private async pay(link: string): Promise<void> {
    if (!(await this.run.begin({ method: PaymentType.BANKTRANSFER, isWhole: false }))) return;
    const address = `${AppConfig.serverUrl}payment/payoneerUI?url=${encodeURIComponent(link)}`;
    const word = hostedPage(address, ['/mobile/closePayoneerUI']).pipe(
      map((end): Word => {
        if (!end) return 'closed';
        this.run.leave();
        openPage(this.navCtrl, '/order-detail', { orderId: this.desk.orderId });
        return 'late';
      }),
    );
    this.window = this.run.hear(word);
  }
}
