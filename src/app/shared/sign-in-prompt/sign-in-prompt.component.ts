import { Component, inject } from '@angular/core';
import { ModalController } from '../../core/overlay-controllers';
import { openSignIn } from '../../core/session/sign-in-opener';
import { AppSharedModule } from '../app-shared';

/** Shown to visitors in place of data that needs a sign-in. The page loads the data in `onSessionChange()`. */
@Component({
  selector: 'zv-sign-in-prompt',
  imports: [AppSharedModule],
  template: `
    <zv-icon name="person-outline" />
    <p>{{ 'Sign in for the best experience' | zvtranslate }}</p>
    <button type="button" class="zv-btn main" (click)="signIn()">{{ 'Sign In' | zvtranslate }}</button>
  `,
  host: { class: 'zv-part zv-state' },
})
export class SignInPromptComponent {
  private readonly modalCtrl = inject(ModalController);

  signIn(): void {
    void openSignIn(this.modalCtrl, {});
  }
}
