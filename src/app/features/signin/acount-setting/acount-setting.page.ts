import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { catchError, map, Observable, of, switchMap } from 'rxjs';
import { HttpError, orDefault } from '../../../core/http/http-error';
import { Customer } from '../../../core/records/session';
import { ApiResult, ResponseState } from '../../../core/response-state';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { SessionEnd } from '../../../core/session/session-end.service';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { settings } from '../../../core/settings';
import { StorageService } from '../../../core/storage/storage.service';
import { CommonUtils } from '../../../core/util/common-utils';
import { EmailFieldComponent } from '../../../shared/form/email-field.component';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ImageCode } from '../../../shared/form/image-code';
import { ImageCodeFieldComponent } from '../../../shared/form/image-code-field.component';
import { checkAfterDelay, ifServerConfirms } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { SignInPromptComponent } from '../../../shared/sign-in-prompt/sign-in-prompt.component';
import { LoadReason } from '../../../shared/stale-data-policy';
import { codeCheck, emailChecks, newPasswordChecks } from '../checks';
import { fetchCustomer } from '../fetch-customer';
import { NewPasswordComponent } from '../new-password.component';

const SITE_TIP =
  'You can use the same register information to login in any of the following sites if you have registered in one of them successfully.';
const SAVED = 'Your has been modified successfully.';

/** Forms for the customer's name, password and e-mail address. */
@Component({
  selector: 'app-acount-setting',
  imports: [
    ...PAGE_IMPORTS,
    EmailFieldComponent,
    FieldComponent,
    ImageCodeFieldComponent,
    NewPasswordComponent,
    SignInPromptComponent,
  ],
  providers: [ImageCode],
  templateUrl: './acount-setting.page.html',
  styleUrl: './acount-setting.page.css',
})
export class AcountSettingPage extends FormPage {
  readonly forms = [
    { title: 'My Profile', save: () => this.saveMyProfile() },
    { title: 'Change Password', save: () => this.savePwd() },
    { title: 'Change Email Address', save: () => this.saveEmail() },
  ];
  readonly siteTip = SITE_TIP;
  readonly sites = [new URL(CommonUtils.getSiteWeb()).host, ...settings.sisterShops].join(' | ');
  /** Index of the visible form in `forms`. */
  item = 0;

  firstName = this.clientInfo.customer?.firstName ?? '';
  lastName = this.clientInfo.customer?.lastName ?? '';
  oldPwd = '';
  newPwd = '';
  confirmNewPwd = '';
  newEmail = '';

  private readonly imageCode = inject(ImageCode);
  private readonly customerRest = inject(CustomerRest);
  readonly customer = new RecordLoader(
    () => this.customerRest.getCustomer(),
    (customer) => this.fillInNames(customer),
  );
  private readonly storage = inject(StorageService);
  private readonly sessionEnd = inject(SessionEnd);
  /** Id of the customer whose name is in the fields. */
  private namesCustomerId?: number;
  /** Name as the server knows it. If the fields contain another one, the customer has edited them. */
  private loadedFullName = this.fullName;

  constructor() {
    super();
    // if the same customer signs in again, the fields keep the edited text
    this.onSessionChange(() => {
      const isOtherCustomer = this.clientInfo.customerId !== this.namesCustomerId;
      if (this.clientInfo.isLogin() && (isOtherCustomer || this.customer.error)) this.initData('session-changed');
    });
  }

  ionViewDidEnter(): void {
    // after a sign-in the page reloads by itself
    this.checkLogin((justSignedIn) => justSignedIn || this.initData('refresh'));
  }

  /** Loads the customer's record and fills in the name. Keeps a name that this customer has edited. */
  initData(reason: LoadReason): void {
    const { customerId } = this.clientInfo;
    // another customer's names in the fields count as not edited, and are replaced
    if (customerId !== this.namesCustomerId) this.loadedFullName = this.fullName;
    this.namesCustomerId = customerId;
    this.customer.load(reason);
  }

  /** Fills in first and last name, unless the customer has edited one of them. */
  private fillInNames({ firstName = '', lastName = '' }: Customer): void {
    if (this.fullName !== this.loadedFullName) return;
    Object.assign(this, { firstName, lastName });
    this.loadedFullName = this.fullName;
  }

  /** Shows the form with this index in `forms`, and removes all errors. */
  OnItemClick(item: number): void {
    this.item = item;
    this.errors.clear();
  }

  /** Opens the page that deletes the account. */
  deactivateAccount(): void {
    void this.navCtrl.navigateForward('/delete-account');
  }

  /** Saves the first and last name, and shows whether that has worked. If one is missing, only shows an error there. */
  saveMyProfile(): void {
    const names = { firstName: this.firstName.trim(), lastName: this.lastName.trim() };
    const isValid = this.validate([
      ['firstName', !names.firstName, 'Please enter your first name.'],
      ['lastName', !names.lastName, 'Please enter your last name.'],
    ]);
    if (!isValid) return;
    this.sending.run(this.customerRest.saveMyProfile(names.firstName, names.lastName), {
      onSuccess: () => {
        Object.assign(this.clientInfo.customer ?? {}, names);
        this.loadedFullName = this.fullName;
        this.showToast(SAVED);
      },
      // the customer can simply save again
      onUnknownOutcome: () => undefined,
    });
  }

  /** Checks the fields, changes the password, and shows whether that has worked. */
  savePwd(): void {
    const oldPwd = this.oldPwd.trim();
    const isValid = this.validate([
      ['oldPwd', !oldPwd, 'Please enter your old password.'],
      ...newPasswordChecks(this.newPwd, this.confirmNewPwd),
    ]);
    if (!isValid) return;
    const newPwd = this.newPwd.trim();
    const onSaved = () => this.showToast(SAVED);
    this.sending.run(this.changePassword(oldPwd, newPwd), {
      onSuccess: onSaved,
      onRefused: () => this.showError('oldPwd', 'The old password is incorrect. Please reenter.'),
      onUnknownOutcome: () =>
        checkAfterDelay(this.verifyPassword(newPwd)).pipe(map((isCurrent) => isCurrent && onSaved)),
    });
  }

  /**
   * Changes the e-mail address, or shows errors in the form. After the change, shows a message, ends the session, and opens
   * the home tab with the sign-in.
   */
  saveEmail(): void {
    const email = this.newEmail.trim();
    const code = this.imageCode.verifynumber.trim();
    if (!this.validate([...emailChecks(email), codeCheck(code)])) return;
    const onSaved = () => void this.signInAgain(email);
    const request = this.customerRest.changeEmail(email, code).pipe(
      catchError((error: HttpError) => {
        // A web view may send the request twice by itself. The second one gets a 401, because the first has ended
        // the session.
        if (error.status === '401') error.outcome = 'unknown';
        throw error;
      }),
    );
    this.sending.run(request, {
      onSuccess: onSaved,
      onRefused: ({ state }) => {
        if (state === ResponseState.WrongVerifyCode) {
          this.showError('verifynumber', 'Incorrect verify number. Please try again.');
        } else this.showError('email', 'An account already exists for this email address.');
      },
      onUnknownOutcome: () => {
        // after an expired session, which also leads to a 401, no customer can be loaded
        if (!this.clientInfo.isLogin()) return undefined;
        return ifServerConfirms(
          fetchCustomer(this.customerRest).pipe(map((customer) => !customer || customer.email === email)),
          onSaved,
        );
      },
    });
  }

  toLogin(): void {
    void openSignIn(this.modalCtrl, { isLogin: true });
  }

  /**
   * Changes the password. A refusal counts as a success if the new password is already the current one: a web view may send
   * the request twice by itself.
   */
  private changePassword(oldPwd: string, newPwd: string): Observable<ApiResult> {
    return this.customerRest.changePassword(oldPwd, newPwd).pipe(
      switchMap((response) => {
        if (!response || response.state === ResponseState.Success) return of(response);
        return this.verifyPassword(newPwd).pipe(
          orDefault(false),
          map((isCurrent) => (isCurrent ? { state: ResponseState.Success } : response)),
        );
      }),
    );
  }

  /**
   * Emits whether this is the current password. Finds out by changing it to itself: the server only accepts that for the
   * current one.
   */
  private verifyPassword(password: string): Observable<boolean> {
    const request = this.customerRest.changePassword(password, password);
    return request.pipe(map((response) => response?.state === ResponseState.Success));
  }

  private get fullName(): string {
    return `${this.firstName} ${this.lastName}`;
  }

  /** Confirms the change, ends the session, and opens the sign-in above the home tab, with the new e-mail address. */
  private async signInAgain(email: string): Promise<void> {
    this.showToast(SAVED);
    this.storage.setEmail(email);
    await this.sessionEnd.end('emailChanged');
    this.toLogin();
  }

  private showToast(message: string): void {
    void this.toasts.show(message);
  }
}

/** Routes of the page. */
export const AcountSettingPageModule: Routes = [{ path: '', component: AcountSettingPage }];
