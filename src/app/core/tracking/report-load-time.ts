import { PageLoadRecord } from '../records/reports';
import { ClientInfo } from '../session/client-info';
import { PageType } from './codes';
import { PageLoadTracker } from './page-load-tracker';

/** Reports a loading time in milliseconds to the server. `more` adds or replaces fields of the report. */
export function reportLoadTime(pageType: PageType, loadTime: number, more?: Partial<PageLoadRecord>): void {
  const info = ClientInfo.instance;
  const { currencyId, appVersion: version, deviceModel: model } = info;
  const customerId = info.getCartCustomerId();
  PageLoadTracker.pageLoadTracking({ customerId, loadTime, pageType, currencyId, version, model, ...more });
}
