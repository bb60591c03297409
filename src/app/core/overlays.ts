import { inject, Injectable } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { closeInAppBrowser } from '../platform/browser';
import { lastTapPosition, SAME_PLACE_PX } from './double-taps';
import { translate } from './i18n/translate';
import type { ModalController } from './overlay-controllers';
import { presentInTurn } from './present-in-turn';
import { whenSignInClosed } from './session/sign-in-opener';

/** What a modal is made of, and how a screen reader calls it: else by its first heading. */
type ModalOptions = Parameters<ModalController['create']>[0] & { label?: string };

/** A toast and the sign of a request under way go by themselves. */
const CLOSED_FROM_OUTSIDE = 'ion-modal, ion-popover, ion-alert, ion-action-sheet';

interface PresentedModal {
  modal: HTMLIonModalElement;
  /** What it is closed with, also when that was before it stood still. */
  willDismiss: Promise<{ data?: unknown }>;
}

/** What was asked for and doesn't stand yet, by the wish behind it. */
const onTheirWay = new Map<unknown, Promise<unknown>>();

/** Until it stands, another wish for the same is the same wish, and gets the same: however slow the phone. */
export function openOnce<T>(wish: unknown, open: () => Promise<T>): Promise<T> {
  const known = onTheirWay.get(wish) as Promise<T> | undefined;
  if (known) return known;
  const opening = open().finally(() => onTheirWay.delete(wish));
  onTheirWay.set(wish, opening);
  return opening;
}

/**
 * Opens a modal and answers what it was closed with. Until it stands, another wish for it opens nothing, and its answer is
 * that of a modal that was closed without a choice.
 */
export async function openModal<Result>(modals: ModalController, options: ModalOptions): Promise<Result | undefined> {
  const { component } = options;
  if (onTheirWay.has(component)) return undefined;
  const { willDismiss: closing } = await openOnce(component, () => presentModal(modals, options));
  return (await closing).data as Result | undefined;
}

/** Opens a modal and answers the modal itself, for whoever has more to do with it. */
export const presentModal = (modals: ModalController, options: ModalOptions): Promise<PresentedModal> =>
  presentInTurn(() => stand(modals, options));

async function stand(modals: ModalController, { label, ...options }: ModalOptions): Promise<PresentedModal> {
  const modal = await modals.create({ ...options, htmlAttributes: { 'aria-label': label } });
  const closing = modal.onWillDismiss();
  await modal.present();
  return { modal, willDismiss: closing };
}

// whoever names no label has a heading; the modal takes the focus right after this
document.addEventListener('ionModalDidPresent', ({ target }) => {
  const modal = target as HTMLIonModalElement;
  const dialog = modal.shadowRoot?.querySelector('[role=dialog]:not([aria-label])');
  const heading = modal.querySelector('h1, h2')?.textContent?.trim();
  if (heading) dialog?.setAttribute('aria-label', heading);
  const handle = modal.shadowRoot?.querySelector('.modal-handle');
  if (!handle) return;
  const hasHeights = modal.breakpoints!.length > 2;
  handle.setAttribute('aria-label', translate(hasHeights ? 'Size' : 'Close'));
  // by itself it does nothing where there is only one height
  if (!hasHeights) handle.addEventListener('click', () => void modal.dismiss(undefined, 'backdrop'));
});

// an alert without a heading is named by its question
document.addEventListener('ionAlertWillPresent', ({ target }) => {
  const dialog = (target as Element).querySelector('[role=alertdialog]:not([aria-labelledby])');
  dialog?.setAttribute('aria-labelledby', dialog.getAttribute('aria-describedby') ?? '');
});

// a second tap hits no button of a dialog, however late it comes
document.addEventListener('willPresent', ({ target }) => {
  const finger = lastTapPosition();
  // once it has its size, and before it is seen
  if (finger) requestAnimationFrame(() => keepClear(target as Element, finger.y));
});

// the framework keeps Enter from the buttons of an alert that has something to tick
document.addEventListener(
  'keydown',
  (press) => press.key === 'Enter' && (press.target as Element).matches('.alert-button') && press.stopPropagation(),
  true,
);

// while one is open the page is hidden from screen readers: of two that leave at once neither gives it back
document.addEventListener('didDismiss', ({ target }) => {
  const open = document.querySelectorAll(`:is(${CLOSED_FROM_OUTSIDE}, ion-loading):not(.overlay-hidden)`);
  if ([...open].some((overlay) => overlay !== target)) return;
  document.querySelector('ion-app ion-router-outlet')?.removeAttribute('aria-hidden');
  document.body.classList.remove('backdrop-no-scroll');
});

/** Moves a dialog, which stands in the middle of the screen, up or down until its buttons are free of the finger. */
function keepClear(dialog: Element, finger: number): void {
  const box = dialog.querySelector<HTMLElement>('.alert-wrapper, .pop-content');
  const buttons = box?.querySelector<HTMLElement>('.alert-button-group, .modal-footer');
  if (!box || !buttons) return;
  const bottom = (innerHeight + box.offsetHeight) / 2;
  const up = bottom - (finger - SAME_PLACE_PX);
  const down = finger + SAME_PLACE_PX - (bottom - buttons.offsetHeight);
  if (up > 0 && down > 0) box.style.translate = `0 ${up < down ? -up : down}px`;
}

/** All that can lie over the pages, where what comes from outside would not be seen. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly menus = inject(MenuController);

  /** Ends with the last closing that was asked for: what came first also goes on first. */
  private closing: Promise<unknown> = Promise.resolve();

  /** For a link or a message, which the customer has chosen over the web page that is open. */
  async closeAll(): Promise<void> {
    await this.inTurn(async () => {
      await closeInAppBrowser();
      await this.closeOverPages();
    });
    // whoever is signed out by that goes home before she goes on
    await whenSignInClosed();
    // a change under way may lead on, and would take the place of what comes now
    while (document.querySelector('ion-loading:not(.overlay-hidden)')) await new Promise((end) => setTimeout(end, 100));
  }

  /** A web page stays: the customer may be paying there. */
  closeAllExceptWebPage(): Promise<void> {
    return this.inTurn(() => this.closeOverPages());
  }

  private async closeOverPages(): Promise<void> {
    await Promise.allSettled(onTheirWay.values());
    await this.menus.close();
    // each gives the focus back to the one below it
    for (const overlay of [...document.querySelectorAll<HTMLIonModalElement>(CLOSED_FROM_OUTSIDE)].reverse()) {
      await overlay.dismiss(undefined, 'backdrop');
    }
  }

  private inTurn(close: () => Promise<void>): Promise<void> {
    const turn = this.closing.then(close);
    this.closing = turn.catch(() => undefined);
    return turn;
  }
}
