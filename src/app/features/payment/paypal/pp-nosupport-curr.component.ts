import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { HandOver } from '../../../core/hand-over';
import { moneyText } from '../../../core/money/money-text';
import { Currency } from '../../../core/records/session';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { PaymentDesk } from '../payment-desk.service';

/** PayPal doesn't take the order's currency: the customer pays in another one. */
@Component({
  selector: 'pp-nosupport-curr',
  imports: [AppSharedModule],
  template: `
    <div class="zv-tip money">
      <p [innerHTML]="'ppNoSupportCurrTip' | zvhtml: desk.currency.name"></p>
    </div>
    <button type="button" class="zv-choice" (click)="choose()">
      <span>{{ 'Amount' | zvlabel }} {{ amount }}</span>
      <b>{{ desk.selectCurr.code }}</b>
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
  readonly desk = inject(PaymentDesk);
  private readonly handOver = inject(HandOver);
  private readonly navCtrl = inject(NavController);

  get amount(): string {
    return moneyText(this.desk.paypalTerms.due, false, false, this.desk.selectCurr);
  }

  /** The page of currencies calls back and leads back here. */
  choose(): void {
    const { desk } = this;
    openPage(this.navCtrl, '/currency', {
      currencyId: desk.selectCurr.id,
      ignore: this.handOver.give(desk.info.payPalNoSupportCurr),
      callback: this.handOver.give((chosen: Currency) => desk.payIn(chosen)),
    });
  }
}
