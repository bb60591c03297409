import { NavController } from '@ionic/angular/nav-controller';
import { ClientInfo } from '../../core/session/client-info';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';

/**
 * Opens and tracks the page for new customers on the first start of the app. Each step of the start calls this; only the
 * third call (`latch`) opens the page.
 */
export function newUserSkipCountDown(navCtrl: NavController): void {
  const info = ClientInfo.instance;
  if (--info.latch >= 1 || !info.isFirstOpenApp) return;
  info.isFirstOpenApp = false;
  AppTracker.uploadTrackInfo({
    customerId: info.cookieCustomerId,
    position: TrackPosition.EnterIntoNUser,
    type: TrackType.None,
  });
  void navCtrl.navigateForward('/new-user');
}
