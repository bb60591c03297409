import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { formatMoney } from '../../../core/money/format-money';
import { PageArguments } from '../../../core/page-arguments';
import { Currency } from '../../../core/records/session';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { PaymentDetails } from '../payment-details.service';

/** Lets the customer select another currency if PayPal doesn't support the order's currency. */
@Component({
  selector: 'pp-nosupport-curr',
  imports: [AppSharedModule],
  template: `
    <div class="zv-tip money">
      <p [innerHTML]="'ppNoSupportCurrTip' | zvhtml: details.currency.name"></p>
    </div>
    <button type="button" class="zv-choice" (click)="selectCurrency()">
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
  private readonly pageArguments = inject(PageArguments);
  private readonly navCtrl = inject(NavController);

  get amount(): string {
    return formatMoney(this.details.paypalTerms.due, false, false, this.details.selectCurr);
  }

  /** Lets the customer select the currency for PayPal, and loads its exchange rate. */
  selectCurrency(): void {
    const { details } = this;
    openPage(this.navCtrl, '/currency', {
      currencyId: details.selectCurr.id,
      ignore: this.pageArguments.store(details.info.payPalNoSupportCurr),
      callback: this.pageArguments.store((currency: Currency) => details.selectPaypalCurrency(currency)),
    });
  }
}
