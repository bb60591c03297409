import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { defer, filter, map, switchMap } from 'rxjs';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { SessionEnd } from '../../../core/session/session-end.service';
import { settings } from '../../../core/settings';
import { BasePage } from '../../../shared/base/base-page';
import { Change, whenDone } from '../../../shared/change';
import { PAGE } from '../../../shared/page';
import { SignInFirstComponent } from '../../../shared/sign-in-first/sign-in-first.component';
import { knownCustomer } from '../known-customer';

/** Says what the customer loses with the account, asks once more, and closes it. */
@Component({
  selector: 'app-delete-account',
  imports: [...PAGE, SignInFirstComponent],
  templateUrl: './delete-account.page.html',
  styleUrl: './delete-account.page.css',
})
export class DeleteAccountPage extends BasePage {
  readonly sisterShops = settings.sisterShops;
  readonly signInLoss = 'You can no longer sign in with it to any website of the Zorvani Family, such as {0} and {1}.';
  readonly deleting = new Change();
  /** The customer is sure. Until then the button keeps the focus. */
  isConfirmed = false;

  private readonly customerRest = inject(CustomerRest);
  private readonly session = inject(SessionEnd);
  private readonly alertCtrl = inject(AlertController);

  deactivateAccount(): void {
    this.isConfirmed = false;
    const deletion = defer(() => this.isSure()).pipe(
      filter((sure) => (this.isConfirmed = sure)),
      switchMap(() => this.customerRest.deactivateAccount()),
    );
    const done = () => void this.session.end('accountDeleted');
    this.deleting.run(deletion, {
      done,
      unclear: () => {
        const isGone = knownCustomer(this.customerRest).pipe(map((customer) => !customer));
        return whenDone(this.session.expecting(isGone), done);
      },
    });
  }

  private async isSure(): Promise<boolean> {
    const alert = await this.alertCtrl.create({
      message: 'Are you sure to delete your account?'.zvtranslate(),
      buttons: [
        { text: 'Cancel'.zvtranslate(), role: 'cancel' },
        { text: 'Confirm'.zvtranslate(), role: 'confirm' },
      ],
    });
    await alert.present();
    const { role } = await alert.onDidDismiss();
    return role === 'confirm';
  }
}

export const DeleteAccountPageModule: Routes = [{ path: '', component: DeleteAccountPage }];
