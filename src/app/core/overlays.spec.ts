import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import type { ModalController } from './overlay-controllers';
import { openModal, Overlays } from './overlays';
import { openSignIn, setSignInPage } from './session/sign-in-opener';

class Sheet {}

it('openModal() opens only one modal while it is being presented', async () => {
  let finishPresenting!: () => void;
  const create = vi.fn(async (_options: object) => ({
    present: () => new Promise<void>((resolve) => (finishPresenting = resolve)),
    onWillDismiss: async () => ({ data: 'chosen' }),
  }));
  const modals = { create } as unknown as ModalController;
  const open = () => openModal(modals, { component: Sheet, label: 'Order' });

  const first = open();
  expect(await open()).toBeUndefined();
  finishPresenting();
  expect(await first).toBe('chosen');
  expect(create.mock.calls).toEqual([[{ component: Sheet, htmlAttributes: { 'aria-label': 'Order' } }]]);

  create.mockRejectedValueOnce(new Error('no memory'));
  await expect(open()).rejects.toThrow('no memory');
  const last = open();
  await vi.waitFor(() => expect(create).toHaveBeenCalledTimes(3));
  finishPresenting();
  await last;
});

it('presents two modals one after the other', async () => {
  const finishPresenting: (() => void)[] = [];
  const create = vi.fn(async () => ({
    present: () => new Promise<void>((resolve) => finishPresenting.push(resolve)),
    onWillDismiss: async () => ({}),
    onDidDismiss: async () => ({}),
  }));
  const modals = { create } as unknown as ModalController;
  // the sign-in opens by itself when a session has expired
  setSignInPage(async () => ({ LoginPage: class {} }));
  const both = [openModal(modals, { component: Sheet }), openSignIn(modals, {})];
  await vi.waitFor(() => expect(finishPresenting).toHaveLength(1));
  expect(create).toHaveBeenCalledTimes(1);
  finishPresenting[0]();
  await vi.waitFor(() => expect(finishPresenting).toHaveLength(2));
  finishPresenting[1]();
  await Promise.all(both);
});

it('closes overlays from the top, but not toasts and loading indicators', async () => {
  const closed: string[] = [];
  const menus = { close: async () => closed.push('menu') };
  TestBed.configureTestingModule({ providers: [{ provide: MenuController, useValue: menus }] });
  document.body.innerHTML =
    '<ion-modal></ion-modal><ion-loading></ion-loading><ion-toast></ion-toast><ion-alert></ion-alert>';
  for (const overlay of document.body.children) {
    const dismiss = async (_data: unknown, role: string) => closed.push(`${overlay.localName} ${role}`);
    Object.assign(overlay, { dismiss });
  }
  await TestBed.inject(Overlays).closeAllExceptInAppBrowser();
  expect(closed).toEqual(['menu', 'ion-alert backdrop', 'ion-modal backdrop']);
});

it('shows the page to screen readers again when the last overlay has closed', () => {
  document.body.innerHTML =
    '<ion-app><ion-router-outlet aria-hidden="true"></ion-router-outlet></ion-app><ion-modal></ion-modal><ion-alert></ion-alert>';
  const hidden = [...document.querySelectorAll('ion-modal, ion-alert')].map((overlay) => {
    overlay.dispatchEvent(new Event('didDismiss', { bubbles: true }));
    overlay.remove();
    return document.querySelector('ion-router-outlet')!.ariaHidden;
  });
  expect(hidden).toEqual(['true', null]);
});
