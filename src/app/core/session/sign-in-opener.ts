import type { Type } from '@angular/core';
import type { ModalController } from '../overlay-controllers';
import { presentInTurn } from '../present-in-turn';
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

/** How the modal is closed when the customer goes on to a page for it: a new password, or the first time by a network. */
export const CONTINUES_ON_PAGE = 'goesOn';

type SignInPage = () => Promise<{ LoginPage: Type<unknown> }>;

let loadPage: SignInPage | undefined;

interface Opened {
  closed: Promise<boolean>;
  callback?: LoginModalProps['callback'];
  refused?: () => Promise<unknown>;
  /** It stands: on a slow line that takes a while. */
  isUp?: boolean;
}

/** The modal that is open. */
let opened: Opened | undefined;

/** The shell says where the sign-in page is, since this room may not name it. */
export function setSignInPage(load: SignInPage): void {
  loadPage = load;
}

/**
 * Opens the sign-in modal. However fast the taps, there is only ever one. Answers when it has closed: whether there is a
 * customer now who goes on with what was open.
 * @param refused runs before the answer when the modal was closed, and that was all
 */
export function openSignIn(
  modalCtrl: ModalController,
  props: LoginModalProps,
  refused?: () => Promise<unknown>,
): Promise<boolean> {
  if (opened) {
    // one that came by itself, because a sign-in had expired, goes on with what the customer was about to do
    opened.callback ??= props.callback;
    opened.refused ??= refused;
    return opened.closed;
  }
  const info = ClientInfo.instance;
  const { lastCustomerId } = info;
  // what one customer was about to do is no business of the next one
  const isSame = () => (lastCustomerId ?? info.customerId) === info.customerId;
  const modal: Omit<Opened, 'closed'> = { callback: props.callback, refused };
  const callback = (signedIn: boolean) => isSame() && modal.callback?.(signedIn);
  const closed = show(modalCtrl, { ...props, callback }, () => (modal.isUp = true)).then(async (role) => {
    if (!info.isLogin() && role !== CONTINUES_ON_PAGE) await modal.refused?.();
    return info.isLogin() && isSame();
  });
  opened = Object.assign(modal, { closed: closed.finally(() => (opened = undefined)) });
  return opened.closed;
}

/** After the modal was closed from outside: ends with what that has led to. */
export const whenSignInClosed = (): Promise<unknown> => Promise.allSettled([opened?.isUp && opened.closed]);

async function show(
  modalCtrl: ModalController,
  componentProps: LoginModalProps,
  isUp: () => void,
): Promise<string | undefined> {
  const { LoginPage } = await loadPage!();
  // it may come by itself, as others do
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
  isUp();
  return (await closed).role;
}
