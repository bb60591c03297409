import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { PageArguments } from '../../../core/page-arguments';
import { Currency } from '../../../core/records/session';
import { SettingRest } from '../../../core/rest/setting-rest';
import { LocaleChoice } from '../../../core/session/locale-choice.service';
import { BasePage } from '../../../shared/base/base-page';
import { BackService } from '../../../shared/navigation/back.service';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { Option, OptionListComponent } from './option-list.component';

/**
 * Chooses the currency of the app, or one for the page that asks: that page hands over what shall happen with it
 * (`callback`) and the codes that it can't use (`ignore`).
 */
@Component({
  selector: 'app-currency',
  imports: [...PAGE_IMPORTS, OptionListComponent],
  template: `
    <zv-header>{{ 'Currency' | zvtranslate }}</zv-header>
    <ion-content>
      <app-notification />
      @if (currencies.error) {
        <zv-load-error (retry)="currencies.load('replace')" />
      } @else if (currencies.value) {
        <app-option-list
          [options]="options"
          [chosen]="currencyId"
          [attr.aria-label]="'Currency' | zvtranslate"
          (choose)="selectCurrency($event)"
        />
      }
    </ion-content>
  `,
})
export class CurrencyPage extends BasePage {
  readonly currencies = new RecordLoader<Currency[]>(
    () => this.settingRest.getCurrencies(),
    (currencies) => this.take(currencies),
  );
  options: Option<number>[] = [];
  currencyId: number;

  private readonly settingRest = inject(SettingRest);
  private readonly choice = inject(LocaleChoice);
  private readonly back = inject(BackService);
  private readonly handOver = inject(PageArguments);
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;

  constructor() {
    super();
    this.currencyId = Number(this.query['currencyId'] ?? this.clientInfo.currencyId);
    this.currencies.load('replace');
  }

  selectCurrency(id: number): void {
    const currency = this.currencies.value!.find((known) => known.id === id)!;
    this.currencyId = id;
    if (!this.query['callback']) return void this.choice.setCurrency(currency);
    // after a restart there is nobody left to tell, but the app's own currency is still not what was asked for
    this.handOver.find<(chosen: Currency) => void>(this.query['callback'])?.(currency);
    void this.back.doBack();
  }

  private take(currencies: Currency[]): void {
    const ignore = this.handOver.find<string[]>(this.query['ignore']) ?? [];
    this.options = currencies.filter(({ code }) => !ignore.includes(code)).map(({ id, name }) => ({ value: id, name }));
  }
}

export const CurrencyPageModule: Routes = [{ path: '', component: CurrencyPage }];
