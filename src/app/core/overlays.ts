import { inject, Injectable } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import type { BackButtonEvent } from '@ionic/core';
import { closeInAppBrowser } from '../platform/browser';
import { createTaskQueue } from '../platform/task-queue';
import { lastTapPosition, SAME_PLACE_PX } from './double-taps';
import { translate } from './i18n/translate';
import type { ModalController } from './overlay-controllers';
import { presentInTurn } from './present-in-turn';
import { whenSignInClosed } from './session/sign-in-opener';

/** `label` is for screen readers. Default: the first heading of the modal. */
type ModalOptions = Parameters<ModalController['create']>[0] & { label?: string };

/** Toasts and loading indicators are missing because they close by themselves. */
const CLOSABLE_OVERLAYS = 'ion-modal, ion-popover, ion-alert, ion-action-sheet';

interface PresentedModal {
  modal: HTMLIonModalElement;
  /** Resolves when the modal begins to close, perhaps while it is still being presented. */
  willDismiss: Promise<{ data?: unknown }>;
}

const pendingOverlays = new Map<unknown, Promise<unknown>>();

/** Opens an overlay with `open`. While its promise is pending, further calls with the same key return that promise. */
export function openOnce<T>(key: unknown, open: () => Promise<T>): Promise<T> {
  const pending = pendingOverlays.get(key) as Promise<T> | undefined;
  if (pending) return pending;
  const opening = open().finally(() => pendingOverlays.delete(key));
  pendingOverlays.set(key, opening);
  return opening;
}

/** Opens a modal and returns the data that it is closed with. Does nothing if a modal with this component is being opened. */
export async function openModal<Result>(modals: ModalController, options: ModalOptions): Promise<Result | undefined> {
  const { component } = options;
  if (pendingOverlays.has(component)) return undefined;
  const { willDismiss } = await openOnce(component, () => presentModal(modals, options));
  return (await willDismiss).data as Result | undefined;
}

/** Opens a modal, after any other that is being opened. Resolves when it is visible. */
export const presentModal = (modals: ModalController, options: ModalOptions): Promise<PresentedModal> =>
  presentInTurn(() => createAndPresent(modals, options));

async function createAndPresent(
  modals: ModalController,
  { label: ariaLabel, ...options }: ModalOptions,
): Promise<PresentedModal> {
  const modal = await modals.create({ ...options, htmlAttributes: { 'aria-label': ariaLabel } });
  const willDismiss = modal.onWillDismiss();
  await modal.present();
  return { modal, willDismiss };
}

// If a modal has no label, its first heading becomes the label, right before the modal gets the focus.
document.addEventListener('ionModalDidPresent', ({ target }) => {
  const modal = target as HTMLIonModalElement;
  const dialog = modal.shadowRoot?.querySelector('[role=dialog]:not([aria-label])');
  const heading = modal.querySelector('h1, h2')?.textContent?.trim();
  if (heading) dialog?.setAttribute('aria-label', heading);
  const handle = modal.shadowRoot?.querySelector('.modal-handle');
  if (!handle) return;
  const isResizable = modal.breakpoints!.length > 2;
  handle.setAttribute('aria-label', translate(isResizable ? 'Size' : 'Close'));
  // the framework ignores taps on the handle if there is only one height
  if (!isResizable) handle.addEventListener('click', () => void modal.dismiss(undefined, 'backdrop'));
});

// use the message as the label of an alert without a heading
document.addEventListener('ionAlertWillPresent', ({ target }) => {
  const dialog = (target as Element).querySelector('[role=alertdialog]:not([aria-labelledby])');
  dialog?.setAttribute('aria-labelledby', dialog.getAttribute('aria-describedby') ?? '');
});

// move the buttons of a new dialog away from the last tap, so that a second tap can't hit them
document.addEventListener('willPresent', ({ target }) => {
  const tap = lastTapPosition();
  // in the next frame, the dialog has its size, but is not visible yet
  if (tap) requestAnimationFrame(() => moveButtonsAwayFrom(target as Element, tap.y));
});

// a swipe from the left edge must not pull out the side menu below an overlay. The framework only takes care of modals
document.addEventListener('willPresent', ({ target }) => {
  if (!(target as Element).matches('ion-toast')) allowMenuSwipes(false);
});

// without this, the framework ignores the Enter key on the buttons of an alert with checkboxes
document.addEventListener(
  'keydown',
  (event) => event.key === 'Enter' && (event.target as Element).matches('.alert-button') && event.stopPropagation(),
  true,
);

/** Returns the overlays that are open, except toasts. The topmost is the last one. */
const openOverlays = () => [
  ...document.querySelectorAll<HTMLIonModalElement>(`:is(${CLOSABLE_OVERLAYS}, ion-loading):not(.overlay-hidden)`),
];

// While a toast is visible, the framework takes it for the topmost overlay, and the back button would close the page below.
// This has the priority of the framework's own handler, above those of the pages.
document.addEventListener('ionBackButton', (event) => {
  const overlay = openOverlays().at(-1);
  if (!overlay?.backdropDismiss) return;
  (event as BackButtonEvent).detail.register(100, () => void overlay.dismiss(undefined, 'backdrop'));
});

// The framework hides the page from screen readers while an overlay is open. If two overlays close at once, it doesn't show
// the page again.
document.addEventListener('didDismiss', ({ target }) => {
  if (openOverlays().some((overlay) => overlay !== target)) return;
  document.querySelector('ion-app ion-router-outlet')?.removeAttribute('aria-hidden');
  document.body.classList.remove('backdrop-no-scroll');
  allowMenuSwipes(true);
});

function allowMenuSwipes(isAllowed: boolean): void {
  const menu = document.querySelector<HTMLIonMenuElement>('ion-menu');
  if (menu) menu.swipeGesture = isAllowed;
}

/** Moves a centred dialog up or down if its buttons are at `tapY`. */
function moveButtonsAwayFrom(dialog: Element, tapY: number): void {
  const box = dialog.querySelector<HTMLElement>('.alert-wrapper, .pop-content');
  const buttons = box?.querySelector<HTMLElement>('.alert-button-group, .modal-footer');
  if (!box || !buttons) return;
  const bottom = (innerHeight + box.offsetHeight) / 2;
  const distanceUp = bottom - (tapY - SAME_PLACE_PX);
  const distanceDown = tapY + SAME_PLACE_PX - (bottom - buttons.offsetHeight);
  if (distanceUp > 0 && distanceDown > 0)
    box.style.translate = `0 ${distanceUp < distanceDown ? -distanceUp : distanceDown}px`;
}

/** Closes everything that would hide a newly opened page. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly menus = inject(MenuController);

  /** Closes one after the other, even if one has failed. */
  private readonly enqueue = createTaskQueue();

  /** Closes the side menu, all overlays and the in-app browser. Also waits until no loading indicator is visible. */
  async closeAll(): Promise<void> {
    await this.enqueue(async () => {
      await closeInAppBrowser();
      await this.closeOverlays();
    });
    // after an expired session, closing the sign-in opens the home tab: wait for that
    await whenSignInClosed();
    // requests with a loading indicator may open a page when they end: wait, or that page would replace the caller's
    while (document.querySelector('ion-loading:not(.overlay-hidden)')) await new Promise((end) => setTimeout(end, 100));
  }

  /** Closes the side menu and all overlays, but not the in-app browser: the customer may be paying there. */
  closeAllExceptInAppBrowser(): Promise<void> {
    return this.enqueue(() => this.closeOverlays());
  }

  /** Closes the side menu and all `CLOSABLE_OVERLAYS`. */
  private async closeOverlays(): Promise<void> {
    // overlays that are being opened can only be closed afterwards
    await Promise.allSettled(pendingOverlays.values());
    await this.menus.close();
    // from the top, because each overlay returns the focus to the one below it
    for (const overlay of [...document.querySelectorAll<HTMLIonModalElement>(CLOSABLE_OVERLAYS)].reverse()) {
      await overlay.dismiss(undefined, 'backdrop');
    }
  }
}
