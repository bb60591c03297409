import { TrackInfo } from '../records/reports';
import { AppTrackRest } from '../rest/app-track-rest';
import { TrackPosition } from './codes';
import { sendReport } from './send-report';

export class AppTracker {
  /** Set by the root component. */
  static appTrackRest?: AppTrackRest;

  /**
   * Reports an action of a signed-in customer. Pages call it for all actions, but only the daily sign-in for points is sent.
   * Sets a missing `position` to `None`.
   */
  static uploadTrackInfo(info: TrackInfo | null | undefined): void {
    if (!info?.customerId) return;
    if (typeof info.position !== 'number') info.position = TrackPosition.None;
    if (info.position === TrackPosition.AppSingIn) sendReport(this.appTrackRest?.uploadAppTrackInfo(info));
  }
}
