import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastHelper } from '../../core/toast-helper';
import { minimizeApp } from '../../platform/app-events';

/** Tabs on which a second press of the phone's back button leaves the app. */
const EXIT_TABS = ['/tabs/home', '/tabs/myaccount', '/tabs/categories', '/tabs/discovery'];

/** One step back, for the header's arrow and for the phone's back button. */
@Injectable({ providedIn: 'root' })
export class BackService {
  /** Milliseconds in which a second press sends the app to the background. */
  private readonly timePeriodToExit = 2000;
  private lastTimeBackPress = -Infinity;
  private pendingBack?: Promise<void>;

  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);
  private readonly router = inject(Router);

  /** An arrow that is tapped again before its page has gone means the same step. */
  async doBack(isHardwareButton = false): Promise<void> {
    if (isHardwareButton) return this.goBack(true);
    await (this.pendingBack ??= this.goBack(false).finally(() => (this.pendingBack = undefined)));
  }

  private async goBack(isHardwareButton: boolean): Promise<void> {
    // a request covers the screen, and with it the page that asked
    if (isHardwareButton && document.querySelector('ion-loading')) return;
    if (await this.navCtrl.pop()) return;
    const [path] = this.router.url.split('?');
    if (isHardwareButton && EXIT_TABS.includes(path)) this.exitOnSecondPress();
    else await this.navCtrl.navigateRoot('/tabs/home');
  }

  private exitOnSecondPress(): void {
    const now = Date.now();
    if (now - this.lastTimeBackPress < this.timePeriodToExit) return void minimizeApp();
    this.lastTimeBackPress = now;
    void this.toasts.show('Press back button once again to exit');
  }
}
