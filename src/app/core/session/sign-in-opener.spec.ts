import type { ModalController } from '@ionic/angular/modal-controller';
import { openSignIn, setSignInPage } from './sign-in-opener';

class LoginPage {}

it('opens one sign-in modal, however fast the taps', async () => {
  let dismiss = (): void => undefined;
  const create = vi.fn(async () => ({
    present: async () => undefined,
    onDidDismiss: () => new Promise<void>((resolve) => (dismiss = resolve)),
  }));
  const modalCtrl = { create } as unknown as ModalController;
  setSignInPage(() => Promise.reject(new Error('no network')));
  await expect(openSignIn(modalCtrl, {})).rejects.toThrow('no network');

  setSignInPage(async () => ({ LoginPage }));
  await Promise.all([openSignIn(modalCtrl, { isLogin: false }), openSignIn(modalCtrl, {})]);
  await openSignIn(modalCtrl, {});
  const opened = expect.objectContaining({ component: LoginPage, componentProps: { isLogin: false } });
  expect(create.mock.calls).toEqual([[opened]]);

  dismiss();
  await Promise.resolve();
  await openSignIn(modalCtrl, {});
  expect(create).toHaveBeenCalledTimes(2);
  dismiss();
});
