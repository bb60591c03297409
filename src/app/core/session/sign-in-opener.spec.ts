import type { ModalController } from '../overlay-controllers';
import { Customer } from '../records/session';
import { ClientInfo } from './client-info';
import { LoginModalProps, openSignIn, setSignInPage } from './sign-in-opener';

class LoginPage {}

it('opens only one sign-in modal after several taps', async () => {
  let dismiss = (): void => undefined;
  const create = vi.fn(async (_options: { componentProps: LoginModalProps }) => ({
    present: async () => undefined,
    onDidDismiss: () => new Promise((resolve) => (dismiss = () => resolve({}))),
  }));
  const modalCtrl = { create } as unknown as ModalController;
  setSignInPage(() => Promise.reject(new Error('no network')));
  await expect(openSignIn(modalCtrl, {})).rejects.toThrow('no network');

  setSignInPage(async () => ({ LoginPage }));
  const [first, second] = [vi.fn(), vi.fn()];
  const signedIn = openSignIn(modalCtrl, { isLogin: false });
  void openSignIn(modalCtrl, { callback: first });
  await vi.waitFor(() => expect(create).toHaveBeenCalled());
  void openSignIn(modalCtrl, { callback: second });
  const componentProps = { isLogin: false, callback: expect.any(Function) };
  expect(create.mock.calls).toEqual([[expect.objectContaining({ component: LoginPage, componentProps })]]);
  create.mock.calls[0][0].componentProps.callback!(true);
  expect([first.mock.calls, second.mock.calls]).toEqual([[[true]], []]);

  ClientInfo.instance.customer = { id: 7 } as Customer;
  await Promise.resolve();
  dismiss();
  expect(await signedIn).toBe(true);
  void openSignIn(modalCtrl, {});
  await vi.waitFor(() => expect(create).toHaveBeenCalledTimes(2));
  dismiss();
});
