import { ProductCard } from '../../../core/records/product-card';
import { AnalyticsAdapter } from '../../../core/tracking/analytics-adapter';
import { PageType } from '../../../core/tracking/codes';
import { reportLoadTime } from '../../../core/tracking/report-load-time';
import { analyticsItem, toUsd, unitPrice } from '../../../shared/price/analytics-item';

const analytics = new AnalyticsAdapter();

/** Reports a viewed product to analytics, and its loading time to the server. */
export function reportProductView(product: ProductCard, loadTimeMs: number): void {
  const { item_id, item_name } = analyticsItem(product);
  const { now, listed } = unitPrice(product);
  const price = toUsd(listed);
  const discount = (price - toUsd(now)).toFixed(2);
  analytics.logEvent('view_item', { item_id, item_name, price, currency: 'USD', discount });
  reportLoadTime(PageType.ProductDetailPage, loadTimeMs, { productCode: product.base.code });
}
