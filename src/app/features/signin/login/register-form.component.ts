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

/** Opens an account and signs in to it. */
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
  @Input({ required: true }) start!: SessionBeginOptions;
  /** The page has a main action already. */
  @Input() isSecondary = false;
  /** The shop waited too long for the image code. */
  @Output() timedOut = new EventEmitter<void>();

  regEmail = '';
  regPassword = '';
  confirmpassword = '';
  firstname = '';
  lastname = '';
  subscribe = true;

  readonly codes = inject(ImageCodeForms);
  private readonly imageCode = inject(ImageCode);
  private readonly customerRest = inject(CustomerRest);
  private readonly signIn = inject(SignInService);
  private readonly storage = inject(StorageService);

  register(): void {
    const email = this.regEmail.trim();
    const password = this.regPassword.trim();
    const firstName = this.firstname.trim();
    const lastName = this.lastname.trim();
    const code = this.imageCode.verifynumber.trim();
    const filledIn = this.validate([
      ...emailChecks(email),
      ...newPasswordChecks(password, this.confirmpassword.trim()),
      ['firstname', !firstName, 'Please enter your first name.'],
      ['lastname', !lastName, 'Please enter your last name.'],
      ...(this.codes.regNeedCode ? [codeCheck(code)] : []),
    ]);
    if (!filledIn) return;
    const request = from(this.storage.getRegisterInfo()).pipe(
      switchMap((first) =>
        this.customerRest.register(email, password, firstName, lastName, this.subscribe, code, first).pipe(
          rejectEmpty(),
          catchError((failure: HttpError) => this.enter(email, password, failure)),
          tap((answer) => !first && answer?.customer && this.storage.setRegisterInfo(answer.customer.email)),
        ),
      ),
    );
    this.signIn.signIn(request, this.start).subscribe({
      next: ({ loginInfo, responseInfo }) => loginInfo || this.explain(responseInfo),
      error: ({ message, outcome }: HttpError) => {
        if (message === 'Text too long') this.showError('firstname', 'Please use a shorter name.');
        if (outcome === 'unknown') void this.toasts.show(UNKNOWN_OUTCOME);
      },
    });
  }

  /** When the answer was lost, the account may be there: then it lets the customer in. */
  private enter(email: string, password: string, failure: HttpError): Observable<LoginResult> {
    if (failure.outcome !== 'unknown') return throwError(() => failure);
    suppressErrorToast(failure);
    return checkAfterDelay(this.customerRest.login(email, password)).pipe(
      map((answer) => {
        if (!answer || !answer.loginInfo) throw failure;
        return answer;
      }),
    );
  }

  private explain({ state, message }: Partial<LoginResult['responseInfo']> = {}): void {
    if (state === IMAGE_CODE_NEEDED) this.codes.regNeedCode = true;
    if (message === 'timeOut') {
      // the form goes, so that it can't say it itself
      void this.toasts.show(WRONG_CODE);
      this.timedOut.emit();
    } else if (message === 'ERROR_VERIFY_CODE') this.showError('verifynumber', WRONG_CODE);
    else this.showError('email', 'It appears that you already have an account with us.');
  }
}
