import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { type Language, LANGUAGE_NAMES } from '../../../core/languages';
import { LocaleChoice } from '../../../core/session/locale-choice.service';
import { BasePage } from '../../../shared/base/base-page';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { OptionListComponent } from './option-list.component';

const OPTIONS = Object.entries(LANGUAGE_NAMES).map(([value, name]) => ({ value: value as Language, name }));

/** Changes the language of the app, which opens the home tab. */
@Component({
  selector: 'app-language',
  imports: [...PAGE_IMPORTS, OptionListComponent],
  template: `
    <zv-header>{{ 'Language' | zvtranslate }}</zv-header>
    <ion-content>
      <app-notification />
      <app-option-list
        [options]="languages"
        [chosen]="lang"
        [attr.aria-label]="'Language' | zvtranslate"
        (chosenChange)="selectLang($event)"
      />
    </ion-content>
  `,
})
export class LanguagePage extends BasePage {
  readonly languages = OPTIONS;

  private readonly localeChoice = inject(LocaleChoice);

  get lang(): Language {
    return this.clientInfo.lang as Language;
  }

  selectLang(lang: Language): void {
    void this.localeChoice.setLanguage(lang);
  }
}

/** Routes of the page. */
export const LanguagePageModule: Routes = [{ path: '', component: LanguagePage }];
