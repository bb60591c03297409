import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { CustomerRest } from '../../../../core/rest/customer-rest';
import { createSamePageCheck } from '../../../../core/util/same-page-check';
import { FormPage } from '../../../../shared/form/form-page';
import { PAGE_IMPORTS } from '../../../../shared/page-imports';
import { newPasswordChecks } from '../../checks';
import { NewPasswordComponent } from '../../new-password.component';

const MAY_BE_SET = 'Your new password may be set already. Please try to sign in with it.';

/** Takes the new password of somebody who has proved by an order whose account it is. */
@Component({
  selector: 'app-reset-password-order-submit',
  imports: [...PAGE_IMPORTS, NewPasswordComponent],
  templateUrl: './reset-password-order-submit.page.html',
})
export class ResetPasswordOrderSubmitPage extends FormPage {
  newPwd = '';
  repNewpwd = '';

  /** The proof, good for one new password. */
  private readonly requestId = inject(ActivatedRoute).snapshot.queryParamMap.get('requestId') ?? undefined;
  private readonly customerRest = inject(CustomerRest);
  /** An answer was lost: if the shop set the password, it has used up the proof. */
  private isUnclear = false;

  newPwdSubmit(): void {
    if (!this.validate(newPasswordChecks(this.newPwd, this.repNewpwd))) return;
    // signing in trims the password: one with blanks around it would lock the customer out
    const password = this.newPwd.trim();
    const request = this.customerRest.doResetPwd(password, password, this.requestId);
    const isHere = createSamePageCheck();
    this.sending.run(request, {
      onSuccess: () => isHere() && void this.navCtrl.navigateForward('/reset-password/order-suc', { replaceUrl: true }),
      onRefused: () => this.showError('newPwd', this.isUnclear ? MAY_BE_SET : 'reset password error!'),
      onUnknownOutcome: () => void (this.isUnclear = true),
    });
  }
}

export const ResetPasswordOrderSubmitPageModule: Routes = [{ path: '', component: ResetPasswordOrderSubmitPage }];
