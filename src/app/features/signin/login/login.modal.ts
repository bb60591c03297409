import { Component, inject, Input, OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { PageArguments } from '../../../core/page-arguments';
import { SessionBeginOptions } from '../../../core/session/session-begin.service';
import { CONTINUES_ON_PAGE, LoginModalProps } from '../../../core/session/sign-in-opener';
import { CommonUtils } from '../../../core/util/common-utils';
import { AppSharedModule } from '../../../shared/app-shared';
import { ImageCode } from '../../../shared/form/image-code';
import { ImageCodeForms } from './image-code-forms';
import { RegisterFormComponent } from './register-form.component';
import { SignInFormComponent } from './sign-in-form.component';
import { SocialAccount, SocialSignInComponent } from './social-sign-in.component';
import { TermsComponent } from './terms.component';

/** Modal to sign in with a password, by registering, or with a social account. */
@Component({
  selector: 'app-login',
  imports: [AppSharedModule, RegisterFormComponent, SignInFormComponent, SocialSignInComponent, TermsComponent],
  providers: [ImageCode, ImageCodeForms],
  templateUrl: './login.modal.html',
  styleUrl: './login.modal.css',
})
export class LoginPage implements LoginModalProps, OnInit {
  /** Whether the sign-in form is shown, and not the registration form. */
  @Input() isLogin = true;
  @Input() callback?: (signedIn: boolean) => void;
  @Input() targetPage?: string;
  /** Defaults to the query parameter of the page under the modal. */
  @Input() isCheckOut?: boolean = CommonUtils.isTrue(inject(ActivatedRoute).snapshot.queryParams['isCheckOut']);

  readonly familyHint =
    "If you already have a www.zorvani.com or <span style='color:#339900'>Zorvani Family</span> websites account, you can login with the account information.";

  /** Set by Ionic. */
  modal!: HTMLIonModalElement;
  beginOptions!: SessionBeginOptions;

  private readonly imageCode = inject(ImageCode);
  private readonly navCtrl = inject(NavController);
  private readonly pageArguments = inject(PageArguments);

  /**
   * Sets what happens after a sign-in: welcome coupons may be shown, `callback` is called, `targetPage` opens, and the modal
   * closes.
   */
  ngOnInit(): void {
    this.beginOptions = {
      showsWelcome: true,
      isCheckOut: this.isCheckOut,
      onSignedIn: () => {
        this.callback?.(true);
        if (this.targetPage) void this.navCtrl.navigateForward(this.targetPage);
      },
      onFinished: () => this.close(),
    };
  }

  /** Shows the sign-in or the registration form, and clears the image code. */
  modeChange(isLogin: boolean): void {
    this.isLogin = isLogin;
    this.imageCode.verifynumber = '';
  }

  /** Closes the modal, and opens the page for a forgotten password with the typed e-mail address. */
  toRestPwd(email: string): void {
    void this.navCtrl.navigateForward('reset-password', { queryParams: { email: email.trim() } });
    void this.close(CONTINUES_ON_PAGE);
  }

  /** Closes the modal, and opens the page that links the social account to a customer. */
  async toBinding(account: SocialAccount): Promise<void> {
    await this.close(CONTINUES_ON_PAGE);
    await this.navCtrl.navigateForward('bing-your-zorvani-account', {
      queryParams: { account: this.pageArguments.store(account) },
    });
  }

  async close(role?: string): Promise<void> {
    await this.modal.dismiss({ dismissed: true }, role);
  }
}
