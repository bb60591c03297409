import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { HttpError } from '../../core/http/http-error';
import { IndexRest } from '../../core/rest/index-rest';
import { AppStart } from '../../core/session/app-start.service';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { AppSharedModule } from '../../shared/app-shared';
import { ZvHeaderComponent } from '../../shared/header/zv-header.component';
import { SubmitGuard } from '../../shared/request-guards';

@Component({
  selector: 'app-system-upgrade-home',
  imports: [AppSharedModule, IonContent, ZvHeaderComponent],
  template: `
    <zv-header type="system" />
    <ion-content>
      <img [src]="picture" alt="" width="1000" height="720" />
      <h1>{{ 'System Updating' | zvtranslate }}</h1>
      <button type="button" class="zv-btn main" [disabled]="reloading.isPending" (click)="reload()">
        {{ 'Reload' | zvtranslate }}
      </button>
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
    .zv-btn {
      margin: 0 auto;
      min-width: 50%;
    }
  `,
})
export class SystemUpgradeHomePage {
  readonly reloading = new SubmitGuard();

  private readonly indexRest = inject(IndexRest);
  private readonly navCtrl = inject(NavController);
  private readonly appStart = inject(AppStart);
  private readonly toasts = inject(ToastHelper);

  get picture(): string {
    return `assets/images/system/system-${ClientInfo.instance.lang}.webp`;
  }

  /**
   * If the server is available again, restarts the session and opens the home tab. Otherwise shows a toast.
   */
  reload(): void {
    this.reloading.exhaust(this.indexRest.menuState()).subscribe({
      next: () => {
        // the session could not be loaded during the upgrade
        this.appStart.begin();
        void this.navCtrl.navigateRoot('/tabs/home');
      },
      error: ({ fatal }: HttpError) => void this.toasts.show(fatal ? 'Please check the network.' : 'System Updating'),
    });
  }
}

/** Routes of the page. */
export const SystemUpgradeHomePageModule: Routes = [{ path: '', component: SystemUpgradeHomePage }];
