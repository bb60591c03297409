import type { AlertController } from '@ionic/angular/alert-controller';
import { openOnce } from '../../core/overlays';

/** Asks in an alert whether to sign out, and calls `signOut` after "Yes". Resolves when the alert is open. */
export function confirmSignOut(alerts: AlertController, signOut: () => Promise<void>): Promise<void> {
  return openOnce(confirmSignOut, async () => {
    const alert = await alerts.create({
      message: 'Are you sure you want to sign out?'.zvtranslate(),
      buttons: [
        { text: 'No'.zvtranslate(), role: 'cancel' },
        { text: 'Yes'.zvtranslate(), handler: () => void signOut() },
      ],
    });
    await alert.present();
  });
}
