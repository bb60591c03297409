import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivate, RouterStateSnapshot } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { ClientInfo } from '../core/client-info';
import { openSignIn } from '../core/sign-in-opener';

/** Opens the sign-in modal in place of a page that needs a customer; after a sign-in the modal goes on to the page. */
@Injectable({ providedIn: 'root' })
export class LoginGuard implements CanActivate {
  private readonly modalCtrl = inject(ModalController);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): boolean {
    if (ClientInfo.instance.isLogin()) return true;
    void openSignIn(this.modalCtrl, { targetPage: url });
    return false;
  }
}
