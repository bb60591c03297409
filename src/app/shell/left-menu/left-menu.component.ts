/*
 * Runs the side menu: two groups of entries that open pages, plus sign-in, registration and
 * sign-out. An entry is plain data, and `go` turns it into a call of `NavController`. The three
 * actions first wait until the menu is closed, then navigate or open their overlay, so that it
 * doesn't appear over an open menu.
 */
import { Component, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { IonMenu } from '@ionic/angular/ion-menu';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../core/overlay-controllers';
import { ClientInfo } from '../../core/session/client-info';
import { SessionEnd } from '../../core/session/session-end.service';
import { openSignIn } from '../../core/session/sign-in-opener';
import { AppSharedModule } from '../../shared/app-shared';
import { confirmSignOut } from '../../shared/confirm/confirm-sign-out';

interface MenuEntry {
  label: string;
  icon: string;
  path: string;
  /**
   * Name of the `NavController` method that `go` calls, which also decides the direction of the
   * transition and what happens to the page stack.
   */
  method: 'navigateRoot' | 'navigateForward' | 'navigateBack';
  queryParams?: Record<string, unknown>;
}

// the cart passes `isSelected` on to checkout: whether the order is from the second storefront
const SHOP: MenuEntry[] = [
  { label: 'Home', icon: 'home-outline', path: 'tabs/home', method: 'navigateRoot' },
  { label: 'Categories', icon: 'grid-outline', path: 'new-category', method: 'navigateForward' },
  { label: 'My Account', icon: 'person-outline', path: 'tabs/myaccount', method: 'navigateBack' },
  { label: 'Cart', icon: 'cart-outline', path: 'cart', method: 'navigateForward', queryParams: { isSelected: false } },
  { label: 'Wish List', icon: 'heart-outline', path: 'wish-list', method: 'navigateForward' },
];
const SERVICE: MenuEntry[] = [
  { label: 'Setting', icon: 'settings-outline', path: 'setting', method: 'navigateForward' },
  { label: 'Language', icon: 'globe-outline', path: 'language', method: 'navigateForward' },
  { label: 'Delivery Fee', icon: 'airplane-outline', path: 'delivery-fee', method: 'navigateForward' },
  { label: 'Contact US', icon: 'mail-outline', path: 'contact-us', method: 'navigateForward' },
];

@Component({
  selector: 'left-menu',
  imports: [AppSharedModule, IonContent, IonMenu],
  templateUrl: './left-menu.component.html',
  styleUrl: './left-menu.component.css',
})
export class LeftMenuComponent {
  readonly groups = [SHOP, SERVICE];
  /**
   * Taken by position: an entry inserted above "My Account" in `SHOP` would change what this
   * points to.
   */
  readonly myAccount = SHOP[2];
  readonly clientInfo = ClientInfo.instance;

  private readonly navCtrl = inject(NavController);
  private readonly menuCtrl = inject(MenuController);
  private readonly modalCtrl = inject(ModalController);
  private readonly alertCtrl = inject(AlertController);
  private readonly sessionEnd = inject(SessionEnd);

  async go({ path, method, queryParams }: MenuEntry): Promise<void> {
    await this.close();
    // For "Cart" this is `navigateForward('cart', { queryParams: { isSelected: false } })`, which
    // gives `cart?isSelected=false`. The target page reads the text `'false'`, which is truthy, so
    // it has to compare strings.
    await this.navCtrl[method](path, { queryParams });
  }

  /** Opens the sign-in modal, on its registration tab when `isLogin` is false. */
  async loginPage(isLogin: boolean): Promise<void> {
    await this.close();
    await openSignIn(this.modalCtrl, { isLogin });
  }

  /** Signs out after a confirmation. */
  async loginout(): Promise<void> {
    await this.close();
    // The session end is handed over as a callback, not called here.
    await confirmSignOut(this.alertCtrl, () => this.sessionEnd.end('sideMenu'));
  }

  private close(): Promise<boolean> {
    // The id must match that of the menu in the template. Callers ignore the boolean result and
    // carry on even if no menu was closed.
    return this.menuCtrl.close('leftMenu');
  }
}
