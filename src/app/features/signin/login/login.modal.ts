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

/** The one door to a customer's account, a sheet over the page that needs it: signing in, registering, social accounts. */
@Component({
  selector: 'app-login',
  imports: [AppSharedModule, RegisterFormComponent, SignInFormComponent, SocialSignInComponent, TermsComponent],
  providers: [ImageCode, ImageCodeForms],
  templateUrl: './login.modal.html',
  styleUrl: './login.modal.css',
})
export class LoginPage implements LoginModalProps, OnInit {
  @Input() isLogin = true;
  @Input() callback?: (signedIn: boolean) => void;
  @Input() targetPage?: string;
  /** Unless the opener says so, the address under the modal does. */
  @Input() isCheckOut?: boolean = CommonUtils.isTrue(inject(ActivatedRoute).snapshot.queryParams['isCheckOut']);

  /** Accounts of the shop's sister sites are good here, too. */
  readonly familyHint =
    "If you already have a www.zorvani.com or <span style='color:#339900'>Zorvani Family</span> websites account, you can login with the account information.";

  /** Set by the framework. */
  modal!: HTMLIonModalElement;
  start!: SessionBeginOptions;

  private readonly imageCode = inject(ImageCode);
  private readonly navCtrl = inject(NavController);
  private readonly handOver = inject(PageArguments);

  ngOnInit(): void {
    this.start = {
      showsWelcome: true,
      isCheckOut: this.isCheckOut,
      onSignedIn: () => {
        this.callback?.(true);
        if (this.targetPage) void this.navCtrl.navigateForward(this.targetPage);
      },
      onFinished: () => this.close(),
    };
  }

  modeChange(isLogin: boolean): void {
    this.isLogin = isLogin;
    this.imageCode.verifynumber = '';
  }

  toRestPwd(email: string): void {
    void this.navCtrl.navigateForward('reset-password', { queryParams: { email: email.trim() } });
    void this.close(CONTINUES_ON_PAGE);
  }

  /** Binds the account to a customer's. It goes there live: an address could name anybody's. */
  async toBinding(account: SocialAccount): Promise<void> {
    await this.close(CONTINUES_ON_PAGE);
    await this.navCtrl.navigateForward('bing-your-zorvani-account', {
      queryParams: { account: this.handOver.store(account) },
    });
  }

  async close(role?: string): Promise<void> {
    await this.modal.dismiss({ dismissed: true }, role);
  }
}
