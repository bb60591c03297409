import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { BasePage } from '../../../../shared/base/base-page';
import { PAGE_IMPORTS } from '../../../../shared/page-imports';

/** Confirms that the new password is set. */
@Component({
  selector: 'app-reset-password-order-suc',
  imports: PAGE_IMPORTS,
  templateUrl: './reset-password-order-suc.page.html',
  styleUrl: './reset-password-order-suc.page.css',
})
export class ResetPasswordOrderSucPage extends BasePage {
  toHome(): void {
    void this.navCtrl.navigateForward('/tabs/home', { replaceUrl: true });
  }

  /** Opens the account tab. For visitors, `LoginGuard` opens the sign-in modal first, above this page. */
  toMyAccount(): void {
    void this.navCtrl.navigateForward('/tabs/myaccount', { replaceUrl: true });
  }
}

/** Routes of the page. */
export const ResetPasswordOrderSucPageModule: Routes = [{ path: '', component: ResetPasswordOrderSucPage }];
