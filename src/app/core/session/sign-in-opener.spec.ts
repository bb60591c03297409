import type { ModalController } from '@ionic/angular/modal-controller';
import { Customer } from '../records/session';
import { ClientInfo } from './client-info';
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
  const first = openSignIn(modalCtrl, { isLogin: false });
  expect(await openSignIn(modalCtrl, {})).toBe(false);
  await vi.waitFor(() => expect(create).toHaveBeenCalled());
  expect(await openSignIn(modalCtrl, {})).toBe(false);
  const opened = expect.objectContaining({ component: LoginPage, componentProps: { isLogin: false } });
  expect(create.mock.calls).toEqual([[opened]]);

  ClientInfo.instance.customer = { id: 7 } as Customer;
  await Promise.resolve();
  dismiss();
  expect(await first).toBe(true);
  void openSignIn(modalCtrl, {});
  await vi.waitFor(() => expect(create).toHaveBeenCalledTimes(2));
  dismiss();
});
