import { NavController } from '@ionic/angular/nav-controller';
import { ClientInfo } from '../../core/session/client-info';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';

/**
 * At the third call, opens the page for new customers and tracks that, if the app has never been opened before. On a phone
 * there is only one call, so the page opens only in browsers.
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
