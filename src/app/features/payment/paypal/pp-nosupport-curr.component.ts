import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { formatMoney } from '../../../core/money/format-money';
import { PageArguments } from '../../../core/page-arguments';
import { Currency } from '../../../core/records/session';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { PaymentDetails } from '../payment-details.service';

/** PayPal doesn't take the order's currency: the customer pays in another one. */
@Component({
  selector: 'pp-nosupport-curr',
  imports: [AppSharedModule],
  template: `
    <div class="zv-tip money">
      <p [innerHTML]="'ppNoSupportCurrTip' | zvhtml: details.currency.name"></p>
    </div>
    <button type="button" class="zv-choice" (click)="choose()">
      <span>{{ 'Amount' | zvlabel }} {{ amount }}</span>
      <b>{{ details.selectCurr.code }}</b>
      <zv-icon name="chevron-forward" />
    </button>
  `,
  styles: `
    .zv-choice {
      padding-inline: 0;
    }
  `,
})
export class PpNosupportCurrPage {
  readonly details = inject(PaymentDetails);
  private readonly handOver = inject(PageArguments);
  private readonly navCtrl = inject(NavController);

  get amount(): string {
    return formatMoney(this.details.paypalTerms.due, false, false, this.details.selectCurr);
  }

  /** The page of currencies calls back and leads back here. */
  choose(): void {
    const { details: desk } = this;
    openPage(this.navCtrl, '/currency', {
      currencyId: desk.selectCurr.id,
      ignore: this.handOver.store(desk.info.payPalNoSupportCurr),
      callback: this.handOver.store((chosen: Currency) => desk.setCurrency(chosen)),
    });
  }
}
