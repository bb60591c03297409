/*
 * Shows a notice that sign-in isn't ready, with a button that closes the surrounding modal.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalController } from '@ionic/angular/modal-controller';
import { AppSharedModule } from '../../shared/app-shared';

/** Stands for the sign-in modal until it is there. */
@Component({
  selector: 'app-login',
  imports: [AppSharedModule, IonContent],
  template: `
    <ion-content>
      <div class="zv-state">
        <zv-icon name="construct-outline" />
        <h3>{{ 'Sign In' | zvtranslate }}</h3>
        <p>{{ 'This page is not ready yet.' | zvtranslate }}</p>
        <button type="button" class="zv-btn" (click)="close()">{{ 'Back' | zvtranslate }}</button>
      </div>
    </ion-content>
  `,
})
export class LoginPage {
  private readonly modalCtrl = inject(ModalController);

  close(): void {
    // Whoever opened the modal receives `{ dismissed: true }` as the `data` of its dismissal. The
    // promise isn't awaited, as nothing follows here.
    void this.modalCtrl.dismiss({ dismissed: true });
  }
}
