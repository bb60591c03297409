import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonTabs } from '@ionic/angular/ion-tabs';
import { AppSharedModule } from '../../shared/app-shared';
import { TABS } from '../tabs/tabs.page';

/** Tab bar while the server is being upgraded. All tabs are disabled. */
@Component({
  selector: 'app-system-upgrade-tabs',
  imports: [AppSharedModule, IonTabBar, IonTabButton, IonTabs],
  template: `
    <ion-tabs>
      <ion-tab-bar slot="bottom" inert>
        @for (tab of tabs; track tab.name) {
          <ion-tab-button [tab]="tab.name">
            <zv-icon [name]="tab.name === 'home' ? tab.icon : tab.icon + '-outline'" />
            <span class="label">{{ tab.label | zvtranslate }}</span>
          </ion-tab-button>
        }
      </ion-tab-bar>
    </ion-tabs>
  `,
  styleUrl: '../tabs/tabs.page.css',
})
export class SystemUpgradeTabsPage {
  readonly tabs = TABS;
}

/** Routes of the page. */
export const SystemUpgradeTabsPageModule: Routes = [
  {
    path: '',
    component: SystemUpgradeTabsPage,
    children: [
      {
        path: 'home',
        loadChildren: () => import('./system-upgrade-home.page').then((m) => m.SystemUpgradeHomePageModule),
      },
    ],
  },
];
