import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import type { ModalController } from './overlay-controllers';
import { openModal, Overlays } from './overlays';
import { openSignIn, setSignInPage } from './session/sign-in-opener';

class Sheet {}

it('one wish opens one modal, however long it is on its way', async () => {
  let stand!: () => void;
  const create = vi.fn(async (_options: object) => ({
    present: () => new Promise<void>((resolve) => (stand = resolve)),
    onWillDismiss: async () => ({ data: 'chosen' }),
  }));
  const modals = { create } as unknown as ModalController;
  const open = () => openModal(modals, { component: Sheet, label: 'Order' });

  const first = open();
  expect(await open()).toBeUndefined();
  stand();
  expect(await first).toBe('chosen');
  expect(create.mock.calls).toEqual([[{ component: Sheet, htmlAttributes: { 'aria-label': 'Order' } }]]);

  create.mockRejectedValueOnce(new Error('no memory'));
  await expect(open()).rejects.toThrow('no memory');
  const last = open();
  await vi.waitFor(() => expect(create).toHaveBeenCalledTimes(3));
  stand();
  await last;
});

it('of two modals at once the second comes up when the first one stands', async () => {
  const stand: (() => void)[] = [];
  const create = vi.fn(async () => ({
    present: () => new Promise<void>((resolve) => stand.push(resolve)),
    onWillDismiss: async () => ({}),
    onDidDismiss: async () => ({}),
  }));
  const modals = { create } as unknown as ModalController;
  // the sign-in comes by itself when the last one has expired
  setSignInPage(async () => ({ LoginPage: class {} }));
  const both = [openModal(modals, { component: Sheet }), openSignIn(modals, {})];
  await vi.waitFor(() => expect(stand).toHaveLength(1));
  expect(create).toHaveBeenCalledTimes(1);
  stand[0]();
  await vi.waitFor(() => expect(stand).toHaveLength(2));
  stand[1]();
  await Promise.all(both);
});

it('closes what lies over the page from the top, as the phone would, and leaves toasts and running requests', async () => {
  const closed: string[] = [];
  const menus = { close: async () => closed.push('menu') };
  TestBed.configureTestingModule({ providers: [{ provide: MenuController, useValue: menus }] });
  document.body.innerHTML =
    '<ion-modal></ion-modal><ion-loading></ion-loading><ion-toast></ion-toast><ion-alert></ion-alert>';
  for (const overlay of document.body.children) {
    const dismiss = async (_data: unknown, role: string) => closed.push(`${overlay.localName} ${role}`);
    Object.assign(overlay, { dismiss });
  }
  await TestBed.inject(Overlays).closeAllExceptWebPage();
  expect(closed).toEqual(['menu', 'ion-alert backdrop', 'ion-modal backdrop']);
});

it('the page is read out again when the last of several overlays has gone', () => {
  document.body.innerHTML =
    '<ion-app><ion-router-outlet aria-hidden="true"></ion-router-outlet></ion-app><ion-modal></ion-modal><ion-alert></ion-alert>';
  const hidden = [...document.querySelectorAll('ion-modal, ion-alert')].map((overlay) => {
    overlay.dispatchEvent(new Event('didDismiss', { bubbles: true }));
    overlay.remove();
    return document.querySelector('ion-router-outlet')!.ariaHidden;
  });
  expect(hidden).toEqual(['true', null]);
});
