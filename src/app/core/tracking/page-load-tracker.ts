import { PageLoadRecord } from '../records/reports';
import { AppTrackRest } from '../rest/app-track-rest';
import { sendReport } from './send-report';

export class PageLoadTracker {
  /** Set by the root component. */
  static appTrackRest?: AppTrackRest;

  static pageLoadTracking(record: PageLoadRecord | null | undefined): void {
    if (record) sendReport(this.appTrackRest?.pageLoadTracking(record));
  }
}
