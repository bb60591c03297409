import { Component, EventEmitter, inject, Input, OnInit, Output } from '@angular/core';
import { from, Observable, switchMap } from 'rxjs';
import { HttpError, rejectEmpty } from '../../../core/http/http-error';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { ThirdLoginRest } from '../../../core/rest/third-login-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { SessionBeginOptions } from '../../../core/session/session-begin.service';
import { ToastHelper } from '../../../core/toast-helper';
import { signInWithTwitter } from '../../../platform/social-sign-in';
import { LatestRequest } from '../../../shared/request-guards';
import { SignInService } from './sign-in.service';
import { SocialLoginProfile, SocialLoginService } from './social-login.service';

/** `type` is the server's id of the network. */
const NETWORKS = {
  google: { name: 'Google', type: 1 },
  facebook: { name: 'Facebook', type: 2 },
  twitter: { name: 'Twitter', type: 4 },
};
type Network = keyof typeof NETWORKS;

/** A social account that is not linked to a customer yet. */
export interface SocialAccount {
  /** Name of the network. */
  thirdPlatform: string;
  /** The server's id of the account, in spite of the name. */
  thirdEmail: string;
  type: number;
}

/** State of the response if the social account is not linked to a customer. */
const UNKNOWN_ACCOUNT = 1000;

@Component({
  selector: 'app-social-sign-in',
  template: `
    @if (isShowThird && isInitialized) {
      <button type="button" aria-label="Google" (click)="clickGoogle()">
        <img src="assets/images/login/google-login.svg" alt="" />
      </button>
      @if (clientInfo.lang !== 'ru') {
        <button type="button" aria-label="Facebook" (click)="clickFaceBook()">
          <img src="assets/images/login/facebook-login.svg" alt="" />
        </button>
        <button type="button" aria-label="Twitter" (click)="clickTwitter()">
          <img src="assets/images/login/twitter-login.svg" alt="" />
        </button>
      }
    }
  `,
  styleUrl: './social-sign-in.component.css',
})
export class SocialSignInComponent implements OnInit {
  @Input({ required: true }) beginOptions!: SessionBeginOptions;
  @Output() unknownAccount = new EventEmitter<SocialAccount>();

  readonly clientInfo = ClientInfo.instance;
  /** Whether the server allows social sign-ins. */
  isShowThird = false;
  /** Whether social sign-ins are ready for use on this phone. */
  isInitialized = false;

  private readonly customerRest = inject(CustomerRest);
  private readonly thirdLoginRest = inject(ThirdLoginRest);
  private readonly socialLogin = inject(SocialLoginService);
  private readonly signInService = inject(SignInService);
  private readonly toasts = inject(ToastHelper);
  private readonly latestRequest = new LatestRequest();

  /** Shows the buttons if both the server and the phone support social sign-ins. */
  async ngOnInit(): Promise<void> {
    this.customerRest.getThirdLoginOpen().subscribe({
      next: (response) => (this.isShowThird = response?.state === 0 && !!response.data),
      error: () => undefined,
    });
    this.isInitialized = await this.socialLogin.initialize();
  }

  clickGoogle(): void {
    this.signInWithNetwork('google', from(this.socialLogin.loginWithGoogle()));
  }

  clickFaceBook(): void {
    this.signInWithNetwork('facebook', from(this.socialLogin.loginWithFacebook()));
  }

  /** Signs in with the profile from Twitter's web page, whose URL the server sends. */
  clickTwitter(): void {
    this.signInWithNetwork(
      'twitter',
      this.thirdLoginRest.doTwitterSignin().pipe(
        rejectEmpty(),
        switchMap(({ message }) => signInWithTwitter(message)),
      ),
    );
  }

  /**
   * Signs in with the profile that the social network returns, or shows an error. If no customer is linked to the profile,
   * emits `unknownAccount`.
   */
  private signInWithNetwork(network: Network, profile: Observable<SocialLoginProfile>): void {
    this.latestRequest.switchTo(profile).subscribe({
      next: (profile) => this.signInWithProfile(network, profile),
      error: (error: Error | HttpError) => {
        // the message of an `HttpError` is not meant for customers
        const message = error instanceof Error ? error.message : undefined;
        if (!(error instanceof Error)) error.isHandled = true;
        console.warn(`${NETWORKS[network].name} login error:`, error.message);
        this.showToast(message || 'login fail!');
      },
    });
  }

  /** Signs in with the profile, or shows an error. If no customer is linked to it, emits `unknownAccount`. */
  private signInWithProfile(network: Network, profile: SocialLoginProfile): void {
    const request = this.thirdLoginRest[`${network}Callback`](JSON.stringify(profile));
    this.signInService.signIn(request, this.beginOptions).subscribe({
      next: ({ loginInfo, responseInfo, thirdEmail = '' }) => {
        const { name: thirdPlatform, type } = NETWORKS[network];
        if (responseInfo?.state === UNKNOWN_ACCOUNT) this.unknownAccount.emit({ thirdPlatform, thirdEmail, type });
        else if (!loginInfo) this.showToast(`${network} login fail!`);
      },
      error: () => undefined,
    });
  }

  private showToast(message: string): void {
    void this.toasts.show(message);
  }
}
