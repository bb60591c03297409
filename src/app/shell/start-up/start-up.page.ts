import { Component, inject, Injector } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { AppStart } from '../../core/session/app-start.service';
import { StorageService } from '../../core/storage/storage.service';
import { PageType } from '../../core/tracking/codes';
import { reportLoad } from '../../core/tracking/report-load';

/** What the customer sees until the home tab is there. */
@Component({
  selector: 'app-start-up',
  template: ` <img src="assets/zorva.svg" alt="" width="200" height="200" /> `,
  styles: `
    :host {
      text-align: center;
      background: var(--zv-green);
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

  constructor() {
    // while this page shows, the session starts, and the next pages and what they show come
    const start = inject(AppStart).begin();
    const injector = inject(Injector);
    void import('../../features/home/home-content.service').then((m) => injector.get(m.HomeContent).follow(start));
    void import('../tabs/tabs.page');
    void import('../../features/home/home.page');
  }

  ionViewDidEnter(): void {
    void this.navCtrl.navigateRoot('/tabs/home', { replaceUrl: true });
  }

  async ionViewDidLeave(): Promise<void> {
    const loadTime = Date.now() - this.startTime;
    reportLoad(PageType.StartUpPage, loadTime, { customerId: await this.storage.getCustomerId() });
  }
}
