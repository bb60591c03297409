import type { Type } from '@angular/core';
import type { ModalController } from '@ionic/angular/modal-controller';
import { ClientInfo } from './client-info';

export interface LoginModalProps {
  /** False opens the registration tab. */
  isLogin?: boolean;
  /** Called with true after a sign-in, before the modal closes and the page in sight loads anew. */
  callback?: (signedIn: boolean) => void;
  /** Opened on the way to paying: the page in sight stays as it is. */
  isCheckOut?: boolean;
  /** Address to go to after the sign-in. */
  targetPage?: string;
}

type SignInPage = () => Promise<{ LoginPage: Type<unknown> }>;

let loadPage: SignInPage | undefined;
let open = false;

/** The shell says where the sign-in page is, since this room may not name it. */
export function setSignInPage(load: SignInPage): void {
  loadPage = load;
}

/**
 * Opens the sign-in modal. However fast the taps, there is only ever one. Answers when it has closed: whether there is a
 * customer now.
 */
export async function openSignIn(modalCtrl: ModalController, props: LoginModalProps): Promise<boolean> {
  if (!loadPage || open) return false;
  open = true;
  try {
    const { LoginPage } = await loadPage();
    const modal = await modalCtrl.create({
      component: LoginPage,
      componentProps: { ...props },
      cssClass: 'custom-modal',
      htmlAttributes: { 'aria-label': 'Zorvani' },
    });
    const closed = modal.onDidDismiss();
    await modal.present();
    await closed;
    return ClientInfo.instance.isLogin();
  } finally {
    open = false;
  }
}
