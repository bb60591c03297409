import { Component, inject, Input, OnInit } from '@angular/core';
import { HttpError } from '../../../core/http/http-error';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { SessionBeginOptions } from '../../../core/session/session-begin.service';
import { StorageService } from '../../../core/storage/storage.service';
import { AppSharedModule } from '../../../shared/app-shared';
import { EmailFieldComponent } from '../../../shared/form/email-field.component';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ImageCode } from '../../../shared/form/image-code';
import { ImageCodeFieldComponent } from '../../../shared/form/image-code-field.component';
import { codeCheck, emailChecks } from '../checks';
import { IMAGE_CODE_NEEDED, ImageCodeForms } from './image-code-forms';
import { SignInService } from './sign-in.service';

type Refusal = [field: string, message: string];

const WRONG_PASSWORD: Refusal = ['password', 'Your account name or password is incorrect.'];
/** Errors by the server's code. All others count as a wrong password. */
const REFUSALS: Record<string, Refusal> = {
  ERROR_CUSTOMER_LOCKED: ['email', 'Your account has been locked.'],
  ERROR_VERIFY_CODE: ['verifynumber', 'Incorrect verify number. Please try again.'],
};

/** Form for the sign-in with e-mail address and password. Projected content is shown below the button. */
@Component({
  selector: 'app-sign-in-form',
  imports: [AppSharedModule, EmailFieldComponent, FieldComponent, ImageCodeFieldComponent],
  templateUrl: './sign-in-form.component.html',
})
export class SignInFormComponent extends FormPage implements OnInit {
  @Input({ required: true }) beginOptions!: SessionBeginOptions;

  email = '';
  password = '';

  readonly imageCodeForms = inject(ImageCodeForms);
  private readonly imageCode = inject(ImageCode);
  private readonly customerRest = inject(CustomerRest);
  private readonly signInService = inject(SignInService);
  private readonly storage = inject(StorageService);

  /** Fills in the stored e-mail address, unless the customer has already typed one. */
  async ngOnInit(): Promise<void> {
    const storedEmail = await this.storage.getEmail();
    this.email ||= storedEmail ?? '';
  }

  /** Signs in, or shows errors in the form and, if the server requires it, an image code. */
  login(): void {
    const email = this.email.trim();
    const password = this.password.trim();
    const code = this.imageCode.verifynumber.trim();
    const isValid = this.validate([
      ...emailChecks(email),
      ['password', !password, 'Please enter your password.'],
      ...(this.imageCodeForms.needCode ? [codeCheck(code)] : []),
    ]);
    if (!isValid) return;
    this.signInService.signIn(this.customerRest.login(email, password, code), this.beginOptions).subscribe({
      next: ({ loginInfo, responseInfo }) => {
        if (loginInfo) return;
        if (responseInfo?.state === IMAGE_CODE_NEEDED) this.imageCodeForms.needCode = true;
        this.showError(...(REFUSALS[responseInfo?.message ?? ''] ?? WRONG_PASSWORD));
      },
      error: ({ message }: HttpError) => {
        // no password of an account is that long
        if (message === 'Text too long') this.showError(...WRONG_PASSWORD);
      },
    });
  }
}
