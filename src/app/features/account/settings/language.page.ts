import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import type { Language } from '../../../core/languages';
import { SessionChoice } from '../../../core/session/session-choice.service';
import { BasePage } from '../../../shared/base/base-page';
import { PAGE } from '../../../shared/page';
import { Option, OptionListComponent } from './option-list.component';

/** Each in its own words, so that everybody finds theirs. */
const LANGUAGES: Option<Language>[] = [
  { value: 'en', name: 'English' },
  { value: 'fr', name: 'Français' },
  { value: 'ru', name: 'Русский' },
  { value: 'de', name: 'Deutsch' },
  { value: 'es', name: 'Español' },
  { value: 'jp', name: '日本語' },
  { value: 'it', name: 'Italiano' },
];

@Component({
  selector: 'app-language',
  imports: [...PAGE, OptionListComponent],
  template: `
    <zv-header>{{ 'Language' | zvtranslate }}</zv-header>
    <ion-content>
      <app-notification />
      <app-option-list
        [options]="languages"
        [chosen]="lang"
        [attr.aria-label]="'Language' | zvtranslate"
        (choose)="selectLang($event)"
      />
    </ion-content>
  `,
})
export class LanguagePage extends BasePage {
  readonly languages = LANGUAGES;

  private readonly choice = inject(SessionChoice);

  get lang(): Language {
    return this.clientInfo.lang as Language;
  }

  selectLang(lang: Language): void {
    void this.choice.setLanguage(lang);
  }
}

export const LanguagePageModule: Routes = [{ path: '', component: LanguagePage }];
