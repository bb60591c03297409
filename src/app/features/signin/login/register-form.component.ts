import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { catchError, from, map, Observable, switchMap, tap, throwError } from 'rxjs';
import { HttpError, rejectEmpty, suppressErrorToast } from '../../../core/http/http-error';
import { LoginResult } from '../../../core/records/sign-in';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { SessionBeginOptions } from '../../../core/session/session-begin.service';
import { StorageService } from '../../../core/storage/storage.service';
import { AppSharedModule } from '../../../shared/app-shared';
import { CheckFieldComponent } from '../../../shared/form/check-field.component';
import { EmailFieldComponent } from '../../../shared/form/email-field.component';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ImageCode } from '../../../shared/form/image-code';
import { ImageCodeFieldComponent } from '../../../shared/form/image-code-field.component';
import { checkAfterDelay, UNKNOWN_OUTCOME } from '../../../shared/mutation';
import { codeCheck, emailChecks, newPasswordChecks } from '../checks';
import { NewPasswordComponent } from '../new-password.component';
import { IMAGE_CODE_NEEDED, ImageCodeForms } from './image-code-forms';
import { SignInService } from './sign-in.service';

const WRONG_CODE = 'Incorrect verify number. Please try again.';

@Component({
  selector: 'app-register-form',
  imports: [
    AppSharedModule,
    CheckFieldComponent,
    EmailFieldComponent,
    FieldComponent,
    ImageCodeFieldComponent,
    NewPasswordComponent,
  ],
  templateUrl: './register-form.component.html',
  styleUrl: './register-form.component.css',
})
export class RegisterFormComponent extends FormPage {
  @Input({ required: true }) beginOptions!: SessionBeginOptions;
  /** Whether the button gets the secondary style. */
  @Input() isSecondary = false;
  /** Emits if the image code has expired. */
  @Output() timedOut = new EventEmitter<void>();

  regEmail = '';
  regPassword = '';
  confirmpassword = '';
  firstname = '';
  lastname = '';
  /** Whether the customer wants the newsletter. */
  subscribe = true;

  readonly imageCodeForms = inject(ImageCodeForms);
  private readonly imageCode = inject(ImageCode);
  private readonly customerRest = inject(CustomerRest);
  private readonly signInService = inject(SignInService);
  private readonly storage = inject(StorageService);

  /**
   * Creates the account and signs in to it, or shows errors in the form and, if the server requires it, an image code. If the
   * code has expired, shows a toast and emits `timedOut`.
   */
  register(): void {
    const email = this.regEmail.trim();
    const password = this.regPassword.trim();
    const firstName = this.firstname.trim();
    const lastName = this.lastname.trim();
    const code = this.imageCode.verifynumber.trim();
    const isValid = this.validate([
      ...emailChecks(email),
      ...newPasswordChecks(password, this.confirmpassword.trim()),
      ['firstname', !firstName, 'Please enter your first name.'],
      ['lastname', !lastName, 'Please enter your last name.'],
      ...(this.imageCodeForms.regNeedCode ? [codeCheck(code)] : []),
    ]);
    if (!isValid) return;
    const request = from(this.storage.getRegisterInfo()).pipe(
      switchMap((firstRegisteredEmail) =>
        this.customerRest
          .register(email, password, firstName, lastName, this.subscribe, code, firstRegisteredEmail)
          .pipe(
            rejectEmpty(),
            catchError((error: HttpError) => this.signInAfterLostResponse(email, password, error)),
            // later registrations send along the first e-mail address that was registered on this phone
            tap(
              (result) =>
                !firstRegisteredEmail && result?.customer && this.storage.setRegisterInfo(result.customer.email),
            ),
          ),
      ),
    );
    this.signInService.signIn(request, this.beginOptions).subscribe({
      next: ({ loginInfo, responseInfo }) => loginInfo || this.showRefusal(responseInfo),
      error: ({ message, outcome }: HttpError) => {
        if (message === 'Text too long') this.showError('firstname', 'Please use a shorter name.');
        if (outcome === 'unknown') void this.toasts.show(UNKNOWN_OUTCOME);
      },
    });
  }

  /** Signs in to the account if it was created although the response was lost. Otherwise fails with `error`. */
  private signInAfterLostResponse(email: string, password: string, error: HttpError): Observable<LoginResult> {
    if (error.outcome !== 'unknown') return throwError(() => error);
    suppressErrorToast(error);
    return checkAfterDelay(this.customerRest.login(email, password)).pipe(
      map((result) => {
        if (!result || !result.loginInfo) throw error;
        return result;
      }),
    );
  }

  /**
   * Shows that the image code is wrong, or by default that the account exists already. Shows the code if it is needed now.
   * Emits `timedOut` if it has expired.
   */
  private showRefusal({ state, message }: Partial<LoginResult['responseInfo']> = {}): void {
    if (state === IMAGE_CODE_NEEDED) this.imageCodeForms.regNeedCode = true;
    if (message === 'timeOut') {
      // a toast, because the modal with the form closes
      void this.toasts.show(WRONG_CODE);
      this.timedOut.emit();
    } else if (message === 'ERROR_VERIFY_CODE') this.showError('verifynumber', WRONG_CODE);
    else this.showError('email', 'It appears that you already have an account with us.');
  }
}
