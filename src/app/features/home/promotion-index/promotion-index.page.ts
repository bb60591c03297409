import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { ClientInfo } from '../../../core/session/client-info';
import { ZvHeaderComponent } from '../../../shared/header/zv-header.component';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';
import { PromotionIndexContentComponent } from './promotion-index-content.component';

/** The current promotion as a page of its own, opened by banners and links. */
@Component({
  selector: 'app-promotion-index',
  imports: [
    IonContent,
    IonRefresher,
    IonRefresherContent,
    NotificationComponent,
    PromotionIndexContentComponent,
    ZvHeaderComponent,
    ZvTranslatePipe,
  ],
  template: `
    <zv-header type="menu" [back]="true">{{ 'Promotion' | zvtranslate }}</zv-header>
    <ion-content>
      <ion-refresher
        slot="fixed"
        [pullFactor]="0.5"
        [pullMin]="100"
        [pullMax]="200"
        (ionRefresh)="reload($event.target)"
      >
        <ion-refresher-content pullingIcon="assets/images/new/pulling.svg" refreshingSpinner="circles" />
      </ion-refresher>
      <app-notification />
      <app-promotion-index-content (registerRefresh)="refresh = $event" />
    </ion-content>
  `,
})
export class PromotionIndexPage {
  /** Set by the content component. */
  refresh!: () => Promise<void>;

  constructor() {
    ClientInfo.instance.initToPromotionIndex = false;
  }

  async reload(refresher: HTMLIonRefresherElement): Promise<void> {
    await this.refresh();
    await refresher.complete();
  }
}

/** Routes of the page. */
export const PromotionIndexPageModule: Routes = [{ path: '', component: PromotionIndexPage }];
