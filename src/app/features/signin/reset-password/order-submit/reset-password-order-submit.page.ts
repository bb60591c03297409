import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { CustomerRest } from '../../../../core/rest/customer-rest';
import { createSamePageCheck } from '../../../../core/util/same-page-check';
import { FormPage } from '../../../../shared/form/form-page';
import { PAGE_IMPORTS } from '../../../../shared/page-imports';
import { newPasswordChecks } from '../../checks';
import { NewPasswordComponent } from '../../new-password.component';

const MAY_BE_SET = 'Your new password may be set already. Please try to sign in with it.';

/** Form for a new password, opened after the customer has proved by order data that the account is theirs. */
@Component({
  selector: 'app-reset-password-order-submit',
  imports: [...PAGE_IMPORTS, NewPasswordComponent],
  templateUrl: './reset-password-order-submit.page.html',
})
export class ResetPasswordOrderSubmitPage extends FormPage {
  newPwd = '';
  repNewpwd = '';

  /** Id of the accepted proof. The server accepts one new password for it. */
  private readonly requestId = inject(ActivatedRoute).snapshot.queryParamMap.get('requestId') ?? undefined;
  private readonly customerRest = inject(CustomerRest);
  /** Whether a response was lost. If its request has set the password, the server refuses all further requests. */
  private isOutcomeUnknown = false;

  /** Sets the new password and opens the confirmation, or shows an error in the form. */
  newPwdSubmit(): void {
    if (!this.validate(newPasswordChecks(this.newPwd, this.repNewpwd))) return;
    // the sign-in form trims the password, too, so untrimmed it would never match
    const password = this.newPwd.trim();
    const request = this.customerRest.doResetPwd(password, password, this.requestId);
    const isSamePage = createSamePageCheck();
    this.sending.run(request, {
      onSuccess: () =>
        isSamePage() && void this.navCtrl.navigateForward('/reset-password/order-suc', { replaceUrl: true }),
      onRefused: () => this.showError('newPwd', this.isOutcomeUnknown ? MAY_BE_SET : 'reset password error!'),
      onUnknownOutcome: () => void (this.isOutcomeUnknown = true),
    });
  }
}

/** Routes of the page. */
export const ResetPasswordOrderSubmitPageModule: Routes = [{ path: '', component: ResetPasswordOrderSubmitPage }];
