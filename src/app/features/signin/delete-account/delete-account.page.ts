import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { defer, filter, switchMap } from 'rxjs';
import { ResponseState } from '../../../core/response-state';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { SessionEnd } from '../../../core/session/session-end.service';
import { settings } from '../../../core/settings';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { ZvHeaderComponent } from '../../../shared/header/zv-header.component';
import { TapGuard } from '../../../shared/latest';
import { NotificationComponent } from '../../../shared/notification/notification.component';

/** Says what the customer loses with the account, asks once more, and closes it. */
@Component({
  selector: 'app-delete-account',
  imports: [AppSharedModule, IonContent, NotificationComponent, ZvHeaderComponent],
  templateUrl: './delete-account.page.html',
  styleUrl: './delete-account.page.css',
})
export class DeleteAccountPage extends BasePage {
  readonly sisterShops = settings.sisterShops;
  readonly signInLoss = 'You can no longer sign in with it to any website of the Zorvani Family, such as {0} and {1}.';
  readonly deleting = new TapGuard();

  private readonly customerRest = inject(CustomerRest);
  private readonly session = inject(SessionEnd);
  private readonly alertCtrl = inject(AlertController);

  deactivateAccount(): void {
    const deletion = defer(() => this.isSure()).pipe(
      filter((sure) => sure),
      switchMap(() => this.customerRest.deactivateAccount()),
    );
    this.deleting.once(deletion).subscribe({
      next: (answer) => {
        if (answer?.state === ResponseState.Success) void this.session.end('accountDeleted');
        else void this.toasts.show('System error!');
      },
      error: () => undefined,
    });
  }

  private async isSure(): Promise<boolean> {
    const alert = await this.alertCtrl.create({
      message: 'Are you sure to delete your account?'.zvtranslate(),
      buttons: [
        { text: 'Confirm'.zvtranslate(), role: 'confirm' },
        { text: 'Cancel'.zvtranslate(), role: 'cancel' },
      ],
    });
    await alert.present();
    const { role } = await alert.onDidDismiss();
    return role === 'confirm';
  }
}

export const DeleteAccountPageModule: Routes = [{ path: '', component: DeleteAccountPage }];
