import { ClientInfo } from '../../core/session/client-info';
import { PageType } from '../../core/tracking/codes';
import { PageLoadTracker } from '../../core/tracking/page-load-tracker';
import { isNative } from '../../platform/device';

/** Tells the shop how long a customer waited on a phone. */
export function reportLoad(pageType: PageType, startTime: number): void {
  if (!isNative()) return;
  const { currencyId, appVersion: version, deviceModel: model } = ClientInfo.instance;
  const customerId = ClientInfo.instance.getCartCustomerId();
  const loadTime = Date.now() - startTime;
  PageLoadTracker.pageLoadTracking({ customerId, loadTime, pageType, currencyId, version, model });
}
