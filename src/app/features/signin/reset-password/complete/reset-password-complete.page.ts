import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { BasePage } from '../../../../shared/base/base-page';
import { PAGE_IMPORTS } from '../../../../shared/page-imports';

/** The mail is on its way; or the address was wrong, or no mail comes. */
@Component({
  selector: 'app-reset-password-complete',
  imports: PAGE_IMPORTS,
  templateUrl: './reset-password-complete.page.html',
  styleUrl: './reset-password-complete.page.css',
})
export class ResetPasswordCompletePage extends BasePage {
  readonly email = inject(ActivatedRoute).snapshot.queryParamMap.get('email')?.trim();

  toResetPwdPage(): void {
    this.goOn('/reset-password');
  }

  clickContactUs(): void {
    this.goOn('/reset-password/order');
  }

  private goOn(path: string): void {
    void this.navCtrl.navigateForward(path, { queryParams: { email: this.email }, replaceUrl: true });
  }
}

export const ResetPasswordCompletePageModule: Routes = [{ path: '', component: ResetPasswordCompletePage }];
