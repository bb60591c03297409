import type { AlertController } from '@ionic/angular/alert-controller';
import { openOnce } from '../../core/overlays';

const DELETE = 'Do you really want to delete the item?';

/** Asks before something is done. Callers pass their own texts translated. */
export class ConfirmAlertHelper {
  static deleteAlt(alerts: AlertController, confirm: () => void, message?: string): Promise<void> {
    return ask(alerts, { message: message ?? DELETE.zvtranslate() }, confirm);
  }

  /** For a change that is already on screen and must be taken back. */
  static deleteAltCancelRefresh(
    alerts: AlertController,
    cancel: () => void,
    confirm: () => void,
    header?: string,
  ): Promise<void> {
    return ask(alerts, { header: header ?? DELETE.zvtranslate() }, confirm, cancel);
  }
}

function ask(
  alerts: AlertController,
  question: { header?: string; message?: string },
  confirm: () => void,
  cancel?: () => void,
): Promise<void> {
  return openOnce(question.header ?? question.message, async () => {
    const alert = await alerts.create({
      ...question,
      buttons: [
        // by its role a tap beside the alert and the phone's back button run it too
        { text: 'Cancel'.zvtranslate(), role: 'cancel', handler: () => void cancel?.() },
        { text: 'Confirm'.zvtranslate(), handler: () => void confirm() },
      ],
    });
    await alert.present();
  });
}
