import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivate, RouterStateSnapshot } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { AppStart } from '../core/session/app-start.service';
import { ClientInfo } from '../core/session/client-info';
import { openSignIn } from '../core/session/sign-in-opener';

/** Opens the sign-in modal in place of a page that needs a customer; after a sign-in the modal goes on to the page. */
@Injectable({ providedIn: 'root' })
export class LoginGuard implements CanActivate {
  private readonly modalCtrl = inject(ModalController);
  private readonly start = inject(AppStart);

  async canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Promise<boolean> {
    await this.start.settle();
    if (ClientInfo.instance.isLogin()) return true;
    void openSignIn(this.modalCtrl, { targetPage: url });
    return false;
  }
}
