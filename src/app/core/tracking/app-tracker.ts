import { TrackInfo } from '../records/reports';
import { AppTrackRest } from '../rest/app-track-rest';
import { TrackPosition } from './codes';
import { sendReport } from './send-report';

export class AppTracker {
  /** Set by the root component. */
  static appTrackRest?: AppTrackRest;

  /** Reports the daily sign-in for points to the server. Pages also call it for other actions, but these are not sent. */
  static uploadTrackInfo(info: TrackInfo | null | undefined): void {
    if (!info?.customerId) return;
    if (typeof info.position !== 'number') info.position = TrackPosition.None;
    if (info.position === TrackPosition.AppSingIn) sendReport(this.appTrackRest?.uploadAppTrackInfo(info));
  }
}
