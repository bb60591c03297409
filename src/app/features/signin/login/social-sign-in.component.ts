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

/** The networks, with the numbers that the shop gives them. */
const NETWORKS = {
  google: { name: 'Google', type: 1 },
  facebook: { name: 'Facebook', type: 2 },
  twitter: { name: 'Twitter', type: 4 },
};
type Network = keyof typeof NETWORKS;

/** A social account that belongs to no customer yet. */
export interface SocialAccount {
  /** Name of the network. */
  thirdPlatform: string;
  /** How the shop calls the account. */
  thirdEmail: string;
  /** The shop's number of the network. */
  type: number;
}

/** State of an answer that names nobody. */
const UNKNOWN_ACCOUNT = 1000;

/** Buttons for signing in with an account at a network, where the shop and the phone can do it. */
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
  @Input({ required: true }) start!: SessionBeginOptions;
  @Output() unknownAccount = new EventEmitter<SocialAccount>();

  readonly clientInfo = ClientInfo.instance;
  /** The shop allows it. */
  isShowThird = false;
  /** The phone can do it. */
  isInitialized = false;

  private readonly customerRest = inject(CustomerRest);
  private readonly thirdLoginRest = inject(ThirdLoginRest);
  private readonly social = inject(SocialLoginService);
  private readonly signIn = inject(SignInService);
  private readonly toasts = inject(ToastHelper);
  private readonly latest = new LatestRequest();

  async ngOnInit(): Promise<void> {
    this.customerRest.getThirdLoginOpen().subscribe({
      next: (answer) => (this.isShowThird = answer?.state === 0 && !!answer.data),
      error: () => undefined,
    });
    this.isInitialized = await this.social.initialize();
  }

  clickGoogle(): void {
    this.ask('google', from(this.social.loginWithGoogle()));
  }

  clickFaceBook(): void {
    this.ask('facebook', from(this.social.loginWithFacebook()));
  }

  clickTwitter(): void {
    this.ask(
      'twitter',
      this.thirdLoginRest.doTwitterSignin().pipe(
        rejectEmpty(),
        switchMap(({ message }) => signInWithTwitter(message)),
      ),
    );
  }

  /** Only the network that was tapped last counts, and none after the modal has closed. */
  private ask(network: Network, profile: Observable<SocialLoginProfile>): void {
    this.latest.switchTo(profile).subscribe({
      next: (profile) => this.send(network, profile),
      error: (error: Error | HttpError) => {
        // what stands in a failed request's message is not for the customer
        const message = error instanceof Error ? error.message : undefined;
        if (!(error instanceof Error)) error.isHandled = true;
        console.warn(`${NETWORKS[network].name} login error:`, error.message);
        this.say(message || 'login fail!');
      },
    });
  }

  private send(network: Network, profile: SocialLoginProfile): void {
    const request = this.thirdLoginRest[`${network}Callback`](JSON.stringify(profile));
    this.signIn.signIn(request, this.start).subscribe({
      next: ({ loginInfo, responseInfo, thirdEmail = '' }) => {
        const { name: thirdPlatform, type } = NETWORKS[network];
        if (responseInfo?.state === UNKNOWN_ACCOUNT) this.unknownAccount.emit({ thirdPlatform, thirdEmail, type });
        else if (!loginInfo) this.say(`${network} login fail!`);
      },
      error: () => undefined,
    });
  }

  private say(message: string): void {
    void this.toasts.show(message);
  }
}
