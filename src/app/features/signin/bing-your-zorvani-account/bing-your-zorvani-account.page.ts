import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { map } from 'rxjs';
import { PageArguments } from '../../../core/page-arguments';
import { ThirdLoginRest } from '../../../core/rest/third-login-rest';
import { SessionBeginOptions } from '../../../core/session/session-begin.service';
import { openHelpPage } from '../../../core/util/help-page';
import { BasePage } from '../../../shared/base/base-page';
import { ImageCode } from '../../../shared/form/image-code';
import { checkAfterDelay, Mutation, wasNotRefused } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { ImageCodeForms } from '../login/image-code-forms';
import { RegisterFormComponent } from '../login/register-form.component';
import { SignInFormComponent } from '../login/sign-in-form.component';
import { SocialAccount } from '../login/social-sign-in.component';

/**
 * Links ("binds") a social account to the customer who signs in or registers here. The sign-in modal passes the account in
 * memory, so that opening a URL never links one.
 */
@Component({
  selector: 'app-bing-your-zorvani-account',
  imports: [...PAGE_IMPORTS, RegisterFormComponent, SignInFormComponent],
  providers: [ImageCode, ImageCodeForms],
  templateUrl: './bing-your-zorvani-account.page.html',
  styleUrl: './bing-your-zorvani-account.page.css',
})
export class BingYourZorvaniAccountPage extends BasePage {
  /** Undefined if the page was opened by a URL. */
  readonly account = inject(PageArguments).find<SocialAccount>(inject(ActivatedRoute).snapshot.queryParams['account']);
  readonly familyHint =
    "You can link your {0} account to any account that you have at www.zorvani.com or at another website of the <span style='color:#339900'>Zorvani Family</span>.";
  readonly beginOptions: SessionBeginOptions = { onSignedIn: () => this.bind(), onFinished: () => this.goBack() };

  private readonly thirdLoginRest = inject(ThirdLoginRest);
  private readonly binding = new Mutation();
  /** Whether the page is visible, so that going back closes this page and not another one. */
  private canBack = false;

  ionViewDidEnter(): void {
    this.canBack = true;
  }

  ionViewWillLeave(): void {
    this.canBack = false;
  }

  /** Closes the page, if necessary after a sign-in. */
  closeWhenSignedIn(): void {
    this.checkLogin(() => void this.goBack());
  }

  toBingHelp(): void {
    openHelpPage(this.clientInfo.lang === 'it' ? 'oneAccountInItaly' : 'oneAccount');
  }

  /** Closes the page, unless the customer has left it already. */
  private async goBack(): Promise<void> {
    if (this.canBack) await this.navCtrl.pop();
  }

  /** Links the social account to the customer who has just signed in or registered. Shows a message only if that fails. */
  private bind(): void {
    const { thirdEmail: accountId, type: networkId } = this.account!;
    const request = this.thirdLoginRest.bindToCustomer(accountId, networkId);
    this.binding.run(request, {
      isSuccess: wasNotRefused,
      onSuccess: () => undefined,
      // the check repeats the request: linking an account a second time changes nothing
      onUnknownOutcome: () =>
        checkAfterDelay(request).pipe(map((response) => response !== false && wasNotRefused(response))),
    });
  }
}

/** Routes of the page. */
export const BingYourZorvaniAccountPageModule: Routes = [{ path: '', component: BingYourZorvaniAccountPage }];
