import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { HandOver } from '../../../core/hand-over';
import { Currency } from '../../../core/records/session';
import { SettingRest } from '../../../core/rest/setting-rest';
import { SessionChoice } from '../../../core/session/session-choice.service';
import { BasePage } from '../../../shared/base/base-page';
import { Loaded } from '../../../shared/loaded';
import { BackService } from '../../../shared/navigation/back.service';
import { PAGE } from '../../../shared/page';
import { Option, OptionListComponent } from './option-list.component';

/**
 * Chooses the currency of the app, or one for the page that asks: that page hands over what shall happen with it
 * (`callback`) and the codes that it can't use (`ignore`).
 */
@Component({
  selector: 'app-currency',
  imports: [...PAGE, OptionListComponent],
  template: `
    <zv-header>{{ 'Currency' | zvtranslate }}</zv-header>
    <ion-content>
      <app-notification />
      @if (currencies.failure) {
        <zv-failed (again)="currencies.load('asked')" />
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
  readonly currencies = new Loaded<Currency[]>(
    () => this.settingRest.getCurrencies(),
    (currencies) => this.take(currencies),
  );
  options: Option<number>[] = [];
  currencyId: number;

  private readonly settingRest = inject(SettingRest);
  private readonly choice = inject(SessionChoice);
  private readonly back = inject(BackService);
  private readonly handOver = inject(HandOver);
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;

  constructor() {
    super();
    this.currencyId = Number(this.query['currencyId'] ?? this.clientInfo.currencyId);
    this.currencies.load('asked');
  }

  selectCurrency(id: number): void {
    const currency = this.currencies.value!.find((known) => known.id === id)!;
    this.currencyId = id;
    if (!this.query['callback']) return void this.choice.setCurrency(currency);
    // after a restart there is nobody left to tell, but the app's own currency is still not what was asked for
    this.handOver.take<(chosen: Currency) => void>(this.query['callback'])?.(currency);
    void this.back.doBack();
  }

  private take(currencies: Currency[]): void {
    const ignore = this.handOver.take<string[]>(this.query['ignore']) ?? [];
    this.options = currencies.filter(({ code }) => !ignore.includes(code)).map(({ id, name }) => ({ value: id, name }));
  }
}

export const CurrencyPageModule: Routes = [{ path: '', component: CurrencyPage }];
