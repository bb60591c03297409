import type { Type } from '@angular/core';
import type { ModalController } from '@ionic/angular/modal-controller';

export interface LoginModalProps {
  /** False opens the registration tab. */
  isLogin?: boolean;
  /** Called with true after a sign-in, before the modal closes. */
  callback?: (signedIn: boolean) => void;
  /** Opened from checkout: the cart stays as it is. */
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

/** Opens the sign-in modal. However fast the taps, there is only ever one. */
export async function openSignIn(modalCtrl: ModalController, props: LoginModalProps): Promise<void> {
  if (!loadPage || open) return;
  open = true;
  try {
    const { LoginPage } = await loadPage();
    const modal = await modalCtrl.create({
      component: LoginPage,
      componentProps: { ...props },
      cssClass: 'custom-modal',
      htmlAttributes: { 'aria-label': 'Zorvani' },
    });
    void modal.onDidDismiss().then(() => (open = false));
    await modal.present();
  } catch (error) {
    open = false;
    throw error;
  }
}
