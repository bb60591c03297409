import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { map } from 'rxjs';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { SessionEnd } from '../../../core/session/session-end.service';
import { settings } from '../../../core/settings';
import { BasePage } from '../../../shared/base/base-page';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { ifServerConfirms, Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { SignInPromptComponent } from '../../../shared/sign-in-prompt/sign-in-prompt.component';
import { fetchCustomer } from '../fetch-customer';

/** Explains what the customer loses with the account, and deletes it after a confirmation. */
@Component({
  selector: 'app-delete-account',
  imports: [...PAGE_IMPORTS, SignInPromptComponent],
  templateUrl: './delete-account.page.html',
  styleUrl: './delete-account.page.css',
})
export class DeleteAccountPage extends BasePage {
  readonly sisterShops = settings.sisterShops;
  readonly signInLoss = 'You can no longer sign in with it to any website of the Zorvani Family, such as {0} and {1}.';
  readonly deleting = new Mutation();

  private readonly customerRest = inject(CustomerRest);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly alertCtrl = inject(AlertController);

  /** Deletes the account after a confirmation. */
  deactivateAccount(): void {
    const question = 'Are you sure to delete your account?'.zvtranslate();
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () => this.deleteAccount(), question);
  }

  /** Deletes the account. Then ends the session and opens the home tab, or shows an error. */
  private deleteAccount(): void {
    const onDeleted = () => void this.sessionEnd.end('accountDeleted');
    this.deleting.run(this.customerRest.deactivateAccount(), {
      onSuccess: onDeleted,
      onUnknownOutcome: () => {
        const isGone = fetchCustomer(this.customerRest).pipe(map((customer) => !customer));
        // if the account is gone, the check ends the session, but must not open the sign-in
        return ifServerConfirms(this.sessionEnd.expectEndDuring(isGone), onDeleted);
      },
    });
  }
}

/** Routes of the page. */
export const DeleteAccountPageModule: Routes = [{ path: '', component: DeleteAccountPage }];
