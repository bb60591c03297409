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

const WRONG: Refusal = ['password', 'Your account name or password is incorrect.'];
/** By the shop's own word for the reason. */
const REFUSALS: Record<string, Refusal> = {
  ERROR_CUSTOMER_LOCKED: ['email', 'Your account has been locked.'],
  ERROR_VERIFY_CODE: ['verifynumber', 'Incorrect verify number. Please try again.'],
};

/** Signs in with e-mail address and password. What stands inside the element comes above the button. */
@Component({
  selector: 'app-sign-in-form',
  imports: [AppSharedModule, EmailFieldComponent, FieldComponent, ImageCodeFieldComponent],
  templateUrl: './sign-in-form.component.html',
})
export class SignInFormComponent extends FormPage implements OnInit {
  @Input({ required: true }) start!: SessionBeginOptions;

  email = '';
  password = '';

  readonly codes = inject(ImageCodeForms);
  private readonly imageCode = inject(ImageCode);
  private readonly customerRest = inject(CustomerRest);
  private readonly signIn = inject(SignInService);
  private readonly storage = inject(StorageService);

  async ngOnInit(): Promise<void> {
    const known = await this.storage.getEmail();
    this.email ||= known ?? '';
  }

  login(): void {
    const email = this.email.trim();
    const password = this.password.trim();
    const code = this.imageCode.verifynumber.trim();
    const filled = this.validate([
      ...emailChecks(email),
      ['password', !password, 'Please enter your password.'],
      ...(this.codes.needCode ? [codeCheck(code)] : []),
    ]);
    if (!filled) return;
    this.signIn.signIn(this.customerRest.login(email, password, code), this.start).subscribe({
      next: ({ loginInfo, responseInfo }) => {
        if (loginInfo) return;
        if (responseInfo?.state === IMAGE_CODE_NEEDED) this.codes.needCode = true;
        this.showError(...(REFUSALS[responseInfo?.message ?? ''] ?? WRONG));
      },
      error: ({ message }: HttpError) => {
        // no account has so long a password
        if (message === 'Text too long') this.showError(...WRONG);
      },
    });
  }
}
