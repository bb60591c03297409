import { tap } from 'rxjs';
import { Purchase } from '../records/reports';
import { OrderRest } from '../rest/order-rest';
import type { AnalyticsAdapter } from './analytics-adapter';
import { PageType } from './codes';
import { PageLoadTracker } from './page-load-tracker';
import { sendReport } from './send-report';

export class PurchaseEventSender {
  /** Set by the root component. */
  static orderRest?: OrderRest;

  /**
   * Loads the data of a paid order, reports them to analytics, and tells the server whether it had any data. Does nothing
   * without an `orderId`. `source`: the payment method.
   */
  static sendAnalyticsPurchase(
    orderId: number | string | null | undefined,
    customerId: number | undefined,
    appVersion: string,
    source: string,
    analytics: AnalyticsAdapter,
  ): void {
    if (!orderId) return;
    const searchKey = `${source}:${orderId},${this.formatTime(new Date())}`;
    const report = (purchase: Purchase | null) => {
      if (purchase) analytics.logEvent('purchase', toPurchaseEvent(purchase));
      PageLoadTracker.pageLoadTracking({
        customerId,
        loadTime: 1,
        pageType: PageType.PaymentPage,
        currencyId: 1,
        searchKey,
        productCode: this.formatTime(new Date()) + (purchase ? `,${purchase.transactionId}` : ':no data'),
        version: appVersion,
        // like `loadTime`, a fixed value that marks records of this kind
        model: 'xmsu7',
      });
    };
    sendReport(this.orderRest?.getFbPurchase(orderId).pipe(tap(report)));
  }

  /** Returns the local time: "09:05:30". */
  static formatTime(date: Date): string {
    return [date.getHours(), date.getMinutes(), date.getSeconds()]
      .map((part) => String(part).padStart(2, '0'))
      .join(':');
  }
}

/** `fbItems`: the bought products. */
function toPurchaseEvent({ transactionId, value, shipping, currency, affiliation, tax, coupon, fbItems }: Purchase) {
  return {
    transaction_id: transactionId,
    value,
    shipping,
    currency,
    affiliation,
    ...(tax && tax > 0 && { tax }),
    ...(coupon && { coupon }),
    ...(fbItems && { items: fbItems }),
  };
}
