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
 * Changes the currency of the app, or selects one for another page. That page passes two `PageArguments`: `callback`, and
 * `ignore`, the codes of currencies to leave out.
 */
@Component({
  selector: 'app-currency',
  imports: [...PAGE_IMPORTS, OptionListComponent],
  template: `
    <zv-header>{{ 'Currency' | zvtranslate }}</zv-header>
    <ion-content>
      <app-notification />
      @if (currencies.error) {
        <zv-load-error (retry)="currencies.load('first-load')" />
      } @else if (currencies.value) {
        <app-option-list
          [options]="options"
          [chosen]="currencyId"
          [attr.aria-label]="'Currency' | zvtranslate"
          (chosenChange)="selectCurrency($event)"
        />
      }
    </ion-content>
  `,
})
export class CurrencyPage extends BasePage {
  readonly currencies = new RecordLoader<Currency[]>(
    () => this.settingRest.getCurrencies(),
    (currencies) => this.setOptions(currencies),
  );
  options: Option<number>[] = [];
  currencyId: number;

  private readonly settingRest = inject(SettingRest);
  private readonly localeChoice = inject(LocaleChoice);
  private readonly backService = inject(BackService);
  private readonly pageArguments = inject(PageArguments);
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;

  constructor() {
    super();
    this.currencyId = Number(this.query['currencyId'] ?? this.clientInfo.currencyId);
    this.currencies.load('first-load');
  }

  /**
   * Changes the currency of the app, which opens the home tab. If another page needs a currency, passes the `Currency` to its
   * callback instead, and goes back.
   */
  selectCurrency(id: number): void {
    const currency = this.currencies.value!.find((currency) => currency.id === id)!;
    this.currencyId = id;
    if (!this.query['callback']) return void this.localeChoice.setCurrency(currency);
    // after a restart of the app the callback is lost; the currency of the app must not change even then
    this.pageArguments.find<(chosen: Currency) => void>(this.query['callback'])?.(currency);
    void this.backService.doBack();
  }

  private setOptions(currencies: Currency[]): void {
    const ignore = this.pageArguments.find<string[]>(this.query['ignore']) ?? [];
    this.options = currencies.filter(({ code }) => !ignore.includes(code)).map(({ id, name }) => ({ value: id, name }));
  }
}

/** Routes of the page. */
export const CurrencyPageModule: Routes = [{ path: '', component: CurrencyPage }];
