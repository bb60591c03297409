import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { catchError, from, map, Observable, switchMap, tap, throwError } from 'rxjs';
import { filled, HttpError, keepQuiet } from '../../../core/http/http-error';
import { LoginResult } from '../../../core/records/sign-in';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { SessionStart } from '../../../core/session/session-begin.service';
import { StorageService } from '../../../core/storage/storage.service';
import { AppSharedModule } from '../../../shared/app-shared';
import { askLater, NOT_KNOWN } from '../../../shared/change';
import { CheckFieldComponent } from '../../../shared/form/check-field.component';
import { EmailFieldComponent } from '../../../shared/form/email-field.component';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ImageCode } from '../../../shared/form/image-code';
import { ImageCodeFieldComponent } from '../../../shared/form/image-code-field.component';
import { codeCheck, emailChecks, newPasswordChecks } from '../checks';
import { NewPasswordComponent } from '../new-password.component';
import { CODE_NEEDED, NeededCodes } from './needed-codes';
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
  @Input({ required: true }) start!: SessionStart;
  /** The page has a main action already. */
  @Input() quiet = false;
  /** The shop waited too long for the image code. */
  @Output() timedOut = new EventEmitter<void>();

  regEmail = '';
  regPassword = '';
  confirmpassword = '';
  firstname = '';
  lastname = '';
  subscribe = true;

  readonly codes = inject(NeededCodes);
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
    const filledIn = this.passes([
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
          filled(),
          catchError((failure: HttpError) => this.enter(email, password, failure)),
          tap((answer) => !first && answer?.customer && this.storage.setRegisterInfo(answer.customer.email)),
        ),
      ),
    );
    this.signIn.by(request, this.start).subscribe({
      next: ({ loginInfo, responseInfo }) => loginInfo || this.explain(responseInfo),
      error: ({ message, outcome }: HttpError) => {
        if (message === 'Text too long') this.complain('firstname', 'Please use a shorter name.');
        if (outcome === 'unclear') void this.toasts.show(NOT_KNOWN);
      },
    });
  }

  /** When the answer was lost, the account may be there: then it lets the customer in. */
  private enter(email: string, password: string, failure: HttpError): Observable<LoginResult> {
    if (failure.outcome !== 'unclear') return throwError(() => failure);
    keepQuiet(failure);
    return askLater(this.customerRest.login(email, password)).pipe(
      map((answer) => {
        if (!answer || !answer.loginInfo) throw failure;
        return answer;
      }),
    );
  }

  private explain({ state, message }: Partial<LoginResult['responseInfo']> = {}): void {
    if (state === CODE_NEEDED) this.codes.regNeedCode = true;
    if (message === 'timeOut') {
      // the form goes, so that it can't say it itself
      void this.toasts.show(WRONG_CODE);
      this.timedOut.emit();
    } else if (message === 'ERROR_VERIFY_CODE') this.complain('verifynumber', WRONG_CODE);
    else this.complain('email', 'It appears that you already have an account with us.');
  }
}
