import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastHelper } from '../../core/toast-helper';
import { minimizeApp } from '../../platform/app-events';

/** Tabs on which a second press of the phone's back button leaves the app. */
const LAST_STOPS = ['/tabs/home', '/tabs/myaccount', '/tabs/categories', '/tabs/discovery'];

/** One step back, for the header's arrow and for the phone's back button. */
@Injectable({ providedIn: 'root' })
export class BackService {
  /** Milliseconds in which a second press sends the app to the background. */
  private readonly timePeriodToExit = 2000;
  private lastTimeBackPress = -Infinity;
  private arrow?: Promise<void>;

  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);
  private readonly router = inject(Router);

  /** An arrow that is tapped again before its page has gone means the same step. */
  async doBack(hardware = false): Promise<void> {
    if (hardware) return this.step(true);
    await (this.arrow ??= this.step(false).finally(() => (this.arrow = undefined)));
  }

  private async step(hardware: boolean): Promise<void> {
    // a request covers the screen, and with it the page that asked
    if (hardware && document.querySelector('ion-loading')) return;
    if (await this.navCtrl.pop()) return;
    const [address] = this.router.url.split('?');
    if (hardware && LAST_STOPS.includes(address)) this.leave();
    else await this.navCtrl.navigateRoot('/tabs/home');
  }

  private leave(): void {
    const now = Date.now();
    if (now - this.lastTimeBackPress < this.timePeriodToExit) return void minimizeApp();
    this.lastTimeBackPress = now;
    void this.toasts.show('Press back button once again to exit');
  }
}
