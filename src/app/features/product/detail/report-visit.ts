import { ProductCard } from '../../../core/records/product-card';
import { ClientInfo } from '../../../core/session/client-info';
import { AnalyticsAdapter } from '../../../core/tracking/analytics-adapter';
import { PageType } from '../../../core/tracking/codes';
import { PageLoadTracker } from '../../../core/tracking/page-load-tracker';
import { analyticsItem, inDollars, unitPrice } from '../../../shared/price/analytics-item';

const analytics = new AnalyticsAdapter();

/** Tells analytics which product was seen, and the shop how long its first answer took in milliseconds. */
export function reportVisit(product: ProductCard, loadTime: number): void {
  const info = ClientInfo.instance;
  const { item_id, item_name } = analyticsItem(product);
  const { now, listed } = unitPrice(product);
  const price = inDollars(listed);
  const discount = (price - inDollars(now)).toFixed(2);
  analytics.logEvent('view_item', { item_id, item_name, price, currency: 'USD', discount });
  PageLoadTracker.pageLoadTracking({
    customerId: info.getCartCustomerId(),
    loadTime,
    pageType: PageType.ProductDetailPage,
    currencyId: info.currencyId,
    productCode: product.base.code,
    version: info.appVersion,
    model: info.deviceModel,
  });
}
