import type { Type } from '@angular/core';
import type { ModalController } from '../overlay-controllers';
import { presentInTurn } from '../present-in-turn';
import { ClientInfo } from './client-info';

export interface LoginModalProps {
  /** Whether the modal opens on its sign-in tab, which is the default. False opens the registration tab. */
  isLogin?: boolean;
  /** Called after a sign-in, before the modal closes and the current page reloads. `signedIn` is always true. */
  callback?: (signedIn: boolean) => void;
  /** Whether the customer continues to the checkout. Then the current page doesn't reload. */
  isCheckOut?: boolean;
  /** URL that opens after the sign-in. */
  targetPage?: string;
}

/** Dismissal role if the sign-in continues on a separate page, such as the one for a new password. */
export const CONTINUES_ON_PAGE = 'goesOn';

type LoadSignInPage = () => Promise<{ LoginPage: Type<unknown> }>;

let loadPage: LoadSignInPage | undefined;

interface SignInState {
  /** Promise that `openSignIn()` returns. */
  result: Promise<boolean>;
  callback?: LoginModalProps['callback'];
  onCancel?: () => Promise<unknown>;
  /** False while the modal is being loaded. */
  isPresented?: boolean;
}

let opened: SignInState | undefined;

/** Called by the shell, since `core` must not import the page. */
export function setSignInPage(load: LoadSignInPage): void {
  loadPage = load;
}

/**
 * Opens the sign-in modal, or waits for the one that is already open. Resolves when it has closed: to true if
 * the customer has signed in, to false if they have not, or if the previous session belonged to another customer.
 * @param onCancel called before the promise resolves, if the customer has given up signing in
 */
export function openSignIn(
  modalCtrl: ModalController,
  props: LoginModalProps,
  onCancel?: () => Promise<unknown>,
): Promise<boolean> {
  if (opened) {
    // a modal that was opened after an expired session has no callback yet
    opened.callback ??= props.callback;
    opened.onCancel ??= onCancel;
    return opened.result;
  }
  const info = ClientInfo.instance;
  const { lastCustomerId } = info;
  // don't continue the action of an expired session for another customer
  const isSameCustomer = () => (lastCustomerId ?? info.customerId) === info.customerId;
  const state: Omit<SignInState, 'result'> = { callback: props.callback, onCancel };
  const callback = (signedIn: boolean) => isSameCustomer() && state.callback?.(signedIn);
  const closed = showModal(modalCtrl, { ...props, callback }, () => (state.isPresented = true)).then(async (role) => {
    if (!info.isLogin() && role !== CONTINUES_ON_PAGE) await state.onCancel?.();
    return info.isLogin() && isSameCustomer();
  });
  opened = Object.assign(state, { result: closed.finally(() => (opened = undefined)) });
  return opened.result;
}

/** Resolves when the callbacks of the sign-in have finished, or at once if the modal isn't visible. */
export const whenSignInClosed = (): Promise<unknown> => Promise.allSettled([opened?.isPresented && opened.result]);

/**
 * Opens the sign-in modal, and calls `onPresented` when it is visible. Returns the role of its dismissal, such as
 * `CONTINUES_ON_PAGE`.
 */
async function showModal(
  modalCtrl: ModalController,
  componentProps: LoginModalProps,
  onPresented: () => void,
): Promise<string | undefined> {
  const { LoginPage } = await loadPage!();
  // an expired session opens the sign-in without a tap, perhaps while another modal is being presented
  const { closed } = await presentInTurn(async () => {
    const modal = await modalCtrl.create({
      component: LoginPage,
      componentProps: { ...componentProps },
      cssClass: 'custom-modal',
      htmlAttributes: { 'aria-label': 'Zorvani' },
    });
    const closed = modal.onDidDismiss();
    await modal.present();
    return { closed };
  });
  onPresented();
  return (await closed).role;
}
