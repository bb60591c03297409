import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ClientInfo } from '../../core/session/client-info';
import { AppSharedModule } from '../../shared/app-shared';
import { ZvHeaderComponent } from '../../shared/header/zv-header.component';

/** Tells the customer that the shop is being upgraded. The next start or the phone's back button tries again. */
@Component({
  selector: 'app-system-upgrade-home',
  imports: [AppSharedModule, IonContent, ZvHeaderComponent],
  template: `
    <zv-header type="system" />
    <ion-content>
      <img [src]="picture" alt="" width="1000" height="720" />
      <h1>{{ 'System Updating' | zvtranslate }}</h1>
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--zv-card);
      text-align: center;
    }
    img {
      display: block;
      width: 100%;
      height: auto;
    }
    h1 {
      padding: var(--zv-8) var(--zv-4);
      font: var(--zv-display);
    }
  `,
})
export class SystemUpgradeHomePage {
  /** With its words in the customer's language. */
  get picture(): string {
    return `assets/images/system/system-${ClientInfo.instance.lang}.webp`;
  }
}

export const SystemUpgradeHomePageModule: Routes = [{ path: '', component: SystemUpgradeHomePage }];
