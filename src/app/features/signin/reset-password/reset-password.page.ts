import { Component, inject } from '@angular/core';
import { ActivatedRoute, CanActivateFn, Router, Routes } from '@angular/router';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { EmailFieldComponent } from '../../../shared/form/email-field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ImageCode } from '../../../shared/form/image-code';
import { ImageCodeFieldComponent } from '../../../shared/form/image-code-field.component';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { codeCheck, emailChecks } from '../checks';

/** Field and message for each error type of the server. */
const REFUSALS: Record<string, [field: string, message: string] | undefined> = {
  CodeError: ['verifynumber', 'Incorrect verify number. Please try again.'],
  EmailNotExistError: ['email', 'Your email could not be found in our database. You may not be registered with us.'],
};

/** Form that requests a mail for customers who have forgotten their password. */
@Component({
  selector: 'app-reset-password',
  imports: [...PAGE_IMPORTS, EmailFieldComponent, ImageCodeFieldComponent],
  providers: [ImageCode],
  templateUrl: './reset-password.page.html',
})
export class ResetPasswordPage extends FormPage {
  email = inject(ActivatedRoute).snapshot.queryParamMap.get('email') ?? '';

  private readonly imageCode = inject(ImageCode);
  private readonly customerRest = inject(CustomerRest);

  /** Requests a mail for a new password and opens the page that confirms the request, or shows an error. */
  restPwd(): void {
    const email = this.email.trim();
    const code = this.imageCode.verifynumber.trim();
    if (!this.validate([...emailChecks(email), codeCheck(code)])) return;
    const isSamePage = createSamePageCheck();
    this.send(this.customerRest.resetPassword(email, code), (response) => {
      if (!isSamePage()) return;
      if (response.resetPwdErrorType) return this.showRefusal(response.resetPwdErrorType);
      const options = { queryParams: { email }, replaceUrl: true };
      void this.navCtrl.navigateForward('/reset-password/complete', options);
    });
  }

  /** Shows an error after the server has refused to send the mail. */
  private showRefusal(errorType: string): void {
    const refusal = REFUSALS[errorType];
    if (refusal) this.showError(...refusal);
    else void this.toasts.show('System error!');
  }
}

/** If the URL contains no e-mail address, opens the form for it instead. */
const requireEmail: CanActivateFn = ({ queryParamMap }) =>
  !!queryParamMap.get('email') || inject(Router).parseUrl('/reset-password');

/** Routes of the page. */
export const ResetPasswordPageModule: Routes = [
  { path: '', component: ResetPasswordPage },
  {
    path: 'complete',
    canActivate: [requireEmail],
    loadChildren: () =>
      import('./complete/reset-password-complete.page').then((m) => m.ResetPasswordCompletePageModule),
  },
  // for customers who get no mail: a proof by order data
  {
    path: 'order',
    canActivate: [requireEmail],
    loadChildren: () => import('./order/reset-password-order.page').then((m) => m.ResetPasswordOrderPageModule),
  },
  {
    path: 'order-submit',
    loadChildren: () =>
      import('./order-submit/reset-password-order-submit.page').then((m) => m.ResetPasswordOrderSubmitPageModule),
  },
  {
    path: 'order-suc',
    loadChildren: () =>
      import('./order-suc/reset-password-order-suc.page').then((m) => m.ResetPasswordOrderSucPageModule),
  },
];
