import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastHelper } from '../../core/toast-helper';
import { minimizeApp } from '../../platform/app-events';

/** Tabs on which two presses of the phone's back button leave the app. */
const EXIT_TABS = ['/tabs/home', '/tabs/myaccount', '/tabs/categories', '/tabs/discovery'];

@Injectable({ providedIn: 'root' })
export class BackService {
  /** Longest time between the two presses that leave the app, in milliseconds. */
  private readonly timePeriodToExit = 2000;
  private lastTimeBackPress = -Infinity;
  private pendingBack?: Promise<void>;

  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);
  private readonly router = inject(Router);

  /** Goes back: see `goBack()`. Ignores further taps on the header's button until the page has closed. */
  async doBack(isHardwareButton = false): Promise<void> {
    if (isHardwareButton) return this.goBack(true);
    await (this.pendingBack ??= this.goBack(false).finally(() => (this.pendingBack = undefined)));
  }

  /**
   * Goes back one page, or to the home tab if there is no page below. On most tabs, the phone's button minimizes the app
   * instead, if it is pressed twice.
   */
  private async goBack(isHardwareButton: boolean): Promise<void> {
    // a loading indicator covers the page, which must not be left during its request
    if (isHardwareButton && document.querySelector('ion-loading')) return;
    if (await this.navCtrl.pop()) return;
    const [path] = this.router.url.split('?');
    if (isHardwareButton && EXIT_TABS.includes(path)) this.minimizeOnSecondPress();
    else await this.navCtrl.navigateRoot('/tabs/home');
  }

  /** Minimizes the app at the second of two quick presses. The first one shows a hint. */
  private minimizeOnSecondPress(): void {
    const now = Date.now();
    if (now - this.lastTimeBackPress < this.timePeriodToExit) return void minimizeApp();
    this.lastTimeBackPress = now;
    void this.toasts.show('Press back button once again to exit');
  }
}
