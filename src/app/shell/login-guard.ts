import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivate, Router, RouterStateSnapshot } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, lastValueFrom } from 'rxjs';
import { ModalController } from '../core/overlay-controllers';
import { ClientInfo } from '../core/session/client-info';
import { Identity } from '../core/session/identity.service';
import { openSignIn } from '../core/session/sign-in-opener';
import { ToastHelper } from '../core/toast-helper';
import { withLoadingIndicator } from '../shared/with-loading-indicator';
import { STEP_BACK, SWIPE_BACK } from './queued-nav-controller';

/** Opens the sign-in modal in place of a page that needs a customer; after a sign-in the modal goes on to the page. */
@Injectable({ providedIn: 'root' })
export class LoginGuard implements CanActivate {
  private readonly modalCtrl = inject(ModalController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly identity = inject(Identity);
  private readonly toasts = inject(ToastHelper);
  private readonly router = inject(Router);
  private readonly navCtrl = inject(NavController);

  async canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Promise<boolean> {
    const step = this.router.currentNavigation()?.extras.info;
    // whoever only goes back goes on to the home tab. To refuse a page that a swipe has uncovered would leave a blank screen
    if (step === SWIPE_BACK && !ClientInfo.instance.isLogin()) {
      void this.navCtrl.navigateRoot('/tabs/home');
      return true;
    }
    if (!(await this.isSettled())) {
      // whoever has signed in need not do it again because the shop is slow
      void this.toasts.show('Network connection timeout.');
      return false;
    }
    if (ClientInfo.instance.isLogin()) {
      this.identity.isPageOpenedUnverified = () => this.router.url === url;
      return true;
    }
    if (step !== STEP_BACK) void openSignIn(this.modalCtrl, { targetPage: url });
    return false;
  }

  /** The tap must not seem to have missed while the shop is slow. */
  private async isSettled(): Promise<boolean> {
    const { identity } = this;
    await identity.restoreCustomer();
    const settled = defer(() => identity.waitUntilKnown());
    return lastValueFrom(identity.isCustomerUnknown ? withLoadingIndicator(this.loadingCtrl, settled) : settled);
  }
}
