import type { AlertController } from '@ionic/angular/alert-controller';
import { ConfirmAlertHelper } from './confirm-alert-helper';

it('ConfirmAlertHelper runs the chosen callback, and closes the alert even if that returns false', async () => {
  const create = vi.fn(async (_alert: { buttons: { handler: () => unknown }[] }) => ({
    present: async () => undefined,
  }));
  const alerts = { create } as unknown as AlertController;
  const [cancel, confirm] = [vi.fn(() => false), vi.fn(() => false)];
  await ConfirmAlertHelper.deleteAltCancelRefresh(alerts, cancel, confirm);
  await ConfirmAlertHelper.deleteAlt(alerts, confirm, 'Delete this list?');

  const [withCancel, withoutCancel] = create.mock.calls.map(([alert]) => alert);
  expect(withCancel).toMatchObject({ header: 'Do you really want to delete the item?' });
  expect(withoutCancel).toMatchObject({ message: 'Delete this list?' });
  const responses = [...withCancel.buttons, ...withoutCancel.buttons].map(({ handler }) => handler());
  expect(responses).not.toContain(false);
  expect([cancel.mock.calls.length, confirm.mock.calls.length]).toEqual([1, 2]);
});
