import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { type Language, LANGUAGE_NAMES } from '../../../core/languages';
import { IndexRest } from '../../../core/rest/index-rest';
import { resultInTime } from '../../../core/session/result-in-time';
import { SessionEnd } from '../../../core/session/session-end.service';
import { parseUpdatePrompt } from '../../../core/session/update-prompt';
import { openUpdate } from '../../../core/util/open-update';
import { appVersion } from '../../../platform/device';
import { BasePage } from '../../../shared/base/base-page';
import { confirmSignOut } from '../../../shared/confirm/confirm-sign-out';
import { PAGE_IMPORTS } from '../../../shared/page-imports';

/** Texts after the currency code, in place of the currency's own sign. */
const SIGNS_AFTER_CODE: Record<string, string> = { AED: ' د.إ', ARS: '', BOB: '' };

@Component({
  selector: 'app-setting',
  imports: PAGE_IMPORTS,
  templateUrl: './setting.page.html',
  styleUrl: './setting.page.css',
})
export class SettingPage extends BasePage {
  appVersionNumber = '0.0.0';
  updateUrl?: string;

  private readonly indexRest = inject(IndexRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly sessionEnd = inject(SessionEnd);

  constructor() {
    super();
    void this.checkVersion();
  }

  get language(): string {
    return LANGUAGE_NAMES[this.clientInfo.lang as Language];
  }

  get currency(): string {
    const { code, sign } = this.clientInfo.currency;
    return code + (SIGNS_AFTER_CODE[code] ?? `\u00a0${sign}`);
  }

  go(path: string): void {
    void this.navCtrl.navigateForward(path);
  }

  goToUpdate(): void {
    openUpdate(this.updateUrl);
  }

  /** Signs out after a confirmation, and opens the home tab. */
  loginout(): void {
    void confirmSignOut(this.alertCtrl, () => this.sessionEnd.end('settings'));
  }

  /** Shows the version of the app and, if there is a newer one, the link to it. Does nothing in a browser. */
  private async checkVersion(): Promise<void> {
    const version = await resultInTime(appVersion());
    if (!version) return;
    this.appVersionNumber = version;
    this.updateUrl = parseUpdatePrompt(await resultInTime(this.indexRest.checkUpdate(version)))?.updateUrl;
  }
}

/** Routes of the page. */
export const SettingPageModule: Routes = [
  { path: '', component: SettingPage },
  // old links contain this path
  { path: 'currency', loadChildren: () => import('./currency.page').then((m) => m.CurrencyPageModule) },
];
