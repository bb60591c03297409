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
import { checkAfterDelay, ifConfirmed } from '../../../shared/mutation';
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

/** Name, password and e-mail address of the customer, and the way to delete the account. */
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
  /** Web sites on which the same account signs in. */
  readonly sites = [new URL(CommonUtils.getSiteWeb()).host, ...settings.sisterShops].join(' | ');
  /** The form that shows, by its place in the list. */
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
    (customer) => this.takeNames(customer),
  );
  private readonly storage = inject(StorageService);
  private readonly session = inject(SessionEnd);
  /** The customer whose names stand in the fields, and how the shop has them: any others have been typed. */
  private owner?: number;
  private known = this.fullName;

  constructor() {
    super();
    // whoever signs in again finds what they typed
    this.onSessionChange(() => {
      const isOther = this.clientInfo.customerId !== this.owner;
      if (this.clientInfo.isLogin() && (isOther || this.customer.error)) this.initData('session-changed');
    });
  }

  ionViewDidEnter(): void {
    // who has just signed in finds the page loaded anew
    this.checkLogin((justSignedIn) => justSignedIn || this.initData('refresh'));
  }

  initData(why: LoadReason): void {
    const { customerId } = this.clientInfo;
    // what somebody else has typed goes
    if (customerId !== this.owner) this.known = this.fullName;
    this.owner = customerId;
    this.customer.load(why);
  }

  /** No answer takes away what was typed. */
  private takeNames({ firstName = '', lastName = '' }: Customer): void {
    if (this.fullName !== this.known) return;
    Object.assign(this, { firstName, lastName });
    this.known = this.fullName;
  }

  OnItemClick(item: number): void {
    this.item = item;
    this.errors.clear();
  }

  deactivateAccount(): void {
    void this.navCtrl.navigateForward('/delete-account');
  }

  saveMyProfile(): void {
    const names = { firstName: this.firstName.trim(), lastName: this.lastName.trim() };
    const filledIn = this.validate([
      ['firstName', !names.firstName, 'Please enter your first name.'],
      ['lastName', !names.lastName, 'Please enter your last name.'],
    ]);
    if (!filledIn) return;
    const done = () => {
      // the menu greets the customer by name
      Object.assign(this.clientInfo.customer ?? {}, names);
      this.known = this.fullName;
      this.tell(SAVED);
    };
    const { firstName, lastName } = names;
    this.sending.run(this.customerRest.saveMyProfile(firstName, lastName), {
      onSuccess: done,
      onUnknownOutcome: () =>
        ifConfirmed(
          fetchCustomer(this.customerRest).pipe(
            map((now) => now?.firstName === firstName && now.lastName === lastName),
          ),
          done,
        ),
    });
  }

  savePwd(): void {
    const oldPwd = this.oldPwd.trim();
    const filledIn = this.validate([
      ['oldPwd', !oldPwd, 'Please enter your old password.'],
      ...newPasswordChecks(this.newPwd, this.confirmNewPwd),
    ]);
    if (!filledIn) return;
    const newPwd = this.newPwd.trim();
    const done = () => this.tell(SAVED);
    this.sending.run(this.changePassword(oldPwd, newPwd), {
      onSuccess: done,
      onRefused: () => this.showError('oldPwd', 'The old password is incorrect. Please reenter.'),
      onUnknownOutcome: () => checkAfterDelay(this.isPassword(newPwd)).pipe(map((isDone) => isDone && done)),
    });
  }

  saveEmail(): void {
    const email = this.newEmail.trim();
    const code = this.imageCode.verifynumber.trim();
    if (!this.validate([...emailChecks(email), codeCheck(code)])) return;
    const done = () => void this.signInAgain(email);
    const request = this.customerRest.changeEmail(email, code).pipe(
      catchError((failure: HttpError) => {
        // a web view may send it twice by itself: the second time the sign-in has ended with the old address
        if (failure.status === '401') failure.outcome = 'unknown';
        throw failure;
      }),
    );
    this.sending.run(request, {
      onSuccess: done,
      onRefused: ({ state }) => {
        if (state === ResponseState.WrongVerifyCode) {
          this.showError('verifynumber', 'Incorrect verify number. Please try again.');
        } else this.showError('email', 'An account already exists for this email address.');
      },
      onUnknownOutcome: () => {
        // it may have expired as well
        if (!this.clientInfo.isLogin()) return undefined;
        return ifConfirmed(fetchCustomer(this.customerRest).pipe(map((now) => !now || now.email === email)), done);
      },
    });
  }

  toLogin(): void {
    void openSignIn(this.modalCtrl, { isLogin: true });
  }

  /** A web view may send it twice by itself: the second time the old password is no longer right, and the new one counts. */
  private changePassword(oldPwd: string, newPwd: string): Observable<ApiResult> {
    return this.customerRest.changePassword(oldPwd, newPwd).pipe(
      switchMap((answer) => {
        if (!answer || answer.state === ResponseState.Success) return of(answer);
        return this.isPassword(newPwd).pipe(
          orDefault(false),
          map((isDone) => (isDone ? { state: ResponseState.Success } : answer)),
        );
      }),
    );
  }

  /** Only the password that counts can be replaced, also by itself. */
  private isPassword(password: string): Observable<boolean> {
    const request = this.customerRest.changePassword(password, password);
    return request.pipe(map((answer) => answer?.state === ResponseState.Success));
  }

  private get fullName(): string {
    return `${this.firstName} ${this.lastName}`;
  }

  /** The shop knows the customer by the new address now, and the sign-in offers it. */
  private async signInAgain(email: string): Promise<void> {
    this.tell(SAVED);
    this.storage.setEmail(email);
    await this.session.end('emailChanged');
    this.toLogin();
  }

  private tell(message: string): void {
    void this.toasts.show(message);
  }
}

export const AcountSettingPageModule: Routes = [{ path: '', component: AcountSettingPage }];
