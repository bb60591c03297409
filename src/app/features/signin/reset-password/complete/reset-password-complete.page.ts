import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { BasePage } from '../../../../shared/base/base-page';
import { PAGE_IMPORTS } from '../../../../shared/page-imports';

/** Confirms that the mail was sent, and offers other ways if it doesn't arrive. */
@Component({
  selector: 'app-reset-password-complete',
  imports: PAGE_IMPORTS,
  templateUrl: './reset-password-complete.page.html',
  styleUrl: './reset-password-complete.page.css',
})
export class ResetPasswordCompletePage extends BasePage {
  readonly email = inject(ActivatedRoute).snapshot.queryParamMap.get('email')?.trim();

  toResetPwdPage(): void {
    this.replacePage('/reset-password');
  }

  /** Opens the form that resets the password by order data. */
  clickContactUs(): void {
    this.replacePage('/reset-password/order');
  }

  private replacePage(path: string): void {
    void this.navCtrl.navigateForward(path, { queryParams: { email: this.email }, replaceUrl: true });
  }
}

/** Routes of the page. */
export const ResetPasswordCompletePageModule: Routes = [{ path: '', component: ResetPasswordCompletePage }];
