import type { AlertController } from '@ionic/angular/alert-controller';
import { openOnce } from '../../core/overlays';

const DELETE_QUESTION = 'Do you really want to delete the item?';

/** Callers pass translated texts. */
export class ConfirmAlertHelper {
  /** Asks whether to delete the item, or asks the question in `message`. Calls `confirm` if the customer agrees. */
  static deleteAlt(alerts: AlertController, confirm: () => void, message?: string): Promise<void> {
    return openAlert(alerts, { message: message ?? DELETE_QUESTION.zvtranslate() }, confirm);
  }

  /** Asks whether to delete the item, or asks the question in `header`. Then calls `confirm` or `cancel`. */
  static deleteAltCancelRefresh(
    alerts: AlertController,
    cancel: () => void,
    confirm: () => void,
    header?: string,
  ): Promise<void> {
    return openAlert(alerts, { header: header ?? DELETE_QUESTION.zvtranslate() }, confirm, cancel);
  }
}

/** Opens an alert with buttons that call `confirm` and `cancel`. Resolves when it is open. */
function openAlert(
  alerts: AlertController,
  text: { header?: string; message?: string },
  confirm: () => void,
  cancel?: () => void,
): Promise<void> {
  return openOnce(text.header ?? text.message, async () => {
    const alert = await alerts.create({
      ...text,
      buttons: [
        // because of its role, this handler also runs after a tap beside the alert and for the phone's back button
        { text: 'Cancel'.zvtranslate(), role: 'cancel', handler: () => void cancel?.() },
        { text: 'Confirm'.zvtranslate(), handler: () => void confirm() },
      ],
    });
    await alert.present();
  });
}
