import { ClientInfo } from '../session/client-info';
import { PageType } from './codes';
import { PageLoadTracker } from './page-load-tracker';
import { isNative } from '../../platform/device';

/** Tells the shop how long a customer waited on a phone. */
export function reportLoad(pageType: PageType, startTime: number): void {
  if (!isNative()) return;
  const { currencyId, appVersion: version, deviceModel: model } = ClientInfo.instance;
  const customerId = ClientInfo.instance.getCartCustomerId();
  const loadTime = Date.now() - startTime;
  PageLoadTracker.pageLoadTracking({ customerId, loadTime, pageType, currencyId, version, model });
}
