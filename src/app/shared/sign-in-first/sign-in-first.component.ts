import { Component, EventEmitter, inject, Output } from '@angular/core';
import { ModalController } from '../../core/overlay-controllers';
import { openSignIn } from '../../core/session/sign-in-opener';
import { AppSharedModule } from '../app-shared';

/** Stands in place of the customer's own things while nobody is signed in: <zv-sign-in-first (signedIn)="load()" />. */
@Component({
  selector: 'zv-sign-in-first',
  imports: [AppSharedModule],
  template: `
    <zv-icon name="person-outline" />
    <p>{{ 'Sign in for the best experience' | zvtranslate }}</p>
    <button type="button" class="zv-btn main" (click)="signIn()">{{ 'Sign In' | zvtranslate }}</button>
  `,
  host: { class: 'zv-part zv-state' },
})
export class SignInFirstComponent {
  @Output() readonly signedIn = new EventEmitter<void>();

  private readonly modalCtrl = inject(ModalController);

  signIn(): void {
    void openSignIn(this.modalCtrl, { callback: () => this.signedIn.emit() });
  }
}
