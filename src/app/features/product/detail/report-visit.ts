import { ProductCard } from '../../../core/records/product-card';
import { AnalyticsAdapter } from '../../../core/tracking/analytics-adapter';
import { PageType } from '../../../core/tracking/codes';
import { reportLoad } from '../../../core/tracking/report-load';
import { analyticsItem, inDollars, unitPrice } from '../../../shared/price/analytics-item';

const analytics = new AnalyticsAdapter();

/** Tells analytics which product was seen, and the shop how long its first answer took in milliseconds. */
export function reportVisit(product: ProductCard, loadTime: number): void {
  const { item_id, item_name } = analyticsItem(product);
  const { now, listed } = unitPrice(product);
  const price = inDollars(listed);
  const discount = (price - inDollars(now)).toFixed(2);
  analytics.logEvent('view_item', { item_id, item_name, price, currency: 'USD', discount });
  reportLoad(PageType.ProductDetailPage, loadTime, { productCode: product.base.code });
}
