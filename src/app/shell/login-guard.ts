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

@Injectable({ providedIn: 'root' })
export class LoginGuard implements CanActivate {
  private readonly modalCtrl = inject(ModalController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly identity = inject(Identity);
  private readonly toasts = inject(ToastHelper);
  private readonly router = inject(Router);
  private readonly navCtrl = inject(NavController);

  /**
   * Lets only signed-in customers open the page. Visitors get the sign-in, which then opens the page. If they are going back,
   * only refuses the page, or after a swipe opens the home tab. If the server responds too late, refuses it with a toast.
   */
  async canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Promise<boolean> {
    const backStep = this.router.currentNavigation()?.extras.info;
    // the swipe has already uncovered the page: refusing it would leave a blank screen
    if (backStep === SWIPE_BACK && !ClientInfo.instance.isLogin()) {
      void this.navCtrl.navigateRoot('/tabs/home');
      return true;
    }
    if (!(await this.waitUntilCustomerKnown())) {
      // a slow server is no reason to sign in again
      void this.toasts.show('Network connection timeout.');
      return false;
    }
    if (ClientInfo.instance.isLogin()) {
      // if the server rejects the login later, this page needs a new sign-in
      this.identity.isProtectedPageOpen = () => this.router.url === url;
      return true;
    }
    if (backStep !== STEP_BACK) void openSignIn(this.modalCtrl, { targetPage: url });
    return false;
  }

  /** Shows a loading indicator until it is known whether a customer is signed in. Returns false after a timeout. */
  private async waitUntilCustomerKnown(): Promise<boolean> {
    const { identity } = this;
    await identity.restoreCustomer();
    const isKnown = defer(() => identity.waitUntilKnown());
    return lastValueFrom(identity.isCustomerUnknown ? withLoadingIndicator(this.loadingCtrl, isKnown) : isKnown);
  }
}
