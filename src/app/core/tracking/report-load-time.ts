import { PageLoadRecord } from '../records/reports';
import { ClientInfo } from '../session/client-info';
import { PageType } from './codes';
import { PageLoadTracker } from './page-load-tracker';

/** Tells the shop how many milliseconds a customer waited, and on what phone. */
export function reportLoadTime(pageType: PageType, loadTime: number, more?: Partial<PageLoadRecord>): void {
  const info = ClientInfo.instance;
  const { currencyId, appVersion: version, deviceModel: model } = info;
  const customerId = info.getCartCustomerId();
  PageLoadTracker.pageLoadTracking({ customerId, loadTime, pageType, currencyId, version, model, ...more });
}
