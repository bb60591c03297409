import { NavController } from '@ionic/angular/nav-controller';
import { ClientInfo } from '../../core/session/client-info';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';

/**
 * If the app has never been opened before, opens the page for new customers at the third call, and tracks that. Called once
 * on a phone, but in a browser also whenever the home tab loads.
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
