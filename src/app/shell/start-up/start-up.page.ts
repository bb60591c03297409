import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { ClientInfo } from '../../core/client-info';
import { StorageService } from '../../core/storage/storage.service';
import { PageType } from '../../core/tracking/codes';
import { PageLoadTracker } from '../../core/tracking/page-load-tracker';

/** What the customer sees until the home tab is there. */
@Component({
  selector: 'app-start-up',
  imports: [IonContent],
  template: `
    <ion-content [scrollY]="false">
      <img src="assets/zorva.svg" alt="" width="200" height="200" />
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--zv-green);
      text-align: center;
    }
    img {
      margin-top: 100px;
    }
  `,
})
export class StartUpPage {
  private readonly navCtrl = inject(NavController);
  private readonly storage = inject(StorageService);
  private readonly startTime = Number(inject(ActivatedRoute).snapshot.queryParams['time']);

  ionViewDidEnter(): void {
    void this.navCtrl.navigateRoot('/tabs/home', { replaceUrl: true });
  }

  async ionViewDidLeave(): Promise<void> {
    const loadTime = Date.now() - this.startTime;
    const { currencyId, appVersion, deviceModel } = ClientInfo.instance;
    PageLoadTracker.pageLoadTracking({
      customerId: await this.storage.getCustomerId(),
      loadTime,
      pageType: PageType.StartUpPage,
      currencyId,
      version: appVersion,
      model: deviceModel,
    });
  }
}

export const StartUpPageModule: Routes = [{ path: '', component: StartUpPage }];
