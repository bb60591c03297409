import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint, slow, withDefault, withoutErrorToast, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import {
  OrderDetail,
  OrderItem,
  OrderItemGroup,
  OrderItemKindCounts,
  OrderItemSnapshot,
  OrderListResult,
  OrderReview,
  OrderReviewProduct,
  OrderShippingInfo,
  OrderTrackPackage,
} from '../records/order';
import { Purchase } from '../records/reports';
import { ApiResult, PageData } from '../response-state';
import { currencyParams, CustomerId, customerParams, Id, sessionParams } from './session-params';

const NO_ORDERS: OrderListResult = { pageCount: 0 };

/** Requests for files return the URL in `message`. */
@Injectable({ providedIn: 'root' })
export class OrderRest {
  private readonly http = inject(HttpService);

  /**
   * Returns a list page of the customer's orders. `orderStatus`: an `OrderStatus`. `searchCanpayment`: 1 for only orders that
   * can be paid. `searchRequireReplace`: 1 for only orders with a shortage. All are always sent, since the server may require
   * them.
   */
  getAllOrder(
    customerId: CustomerId,
    orderStatus: Id,
    page: number,
    currencyId: number,
    searchCanpayment: Id = 0,
    searchRequireReplace: Id = 0,
    pNameOrCode = '',
  ): Observable<OrderListResult> {
    const query = { currencyId, searchCanpayment, searchRequireReplace, pNameOrCode };
    return this.http.get(
      withDefault(readEndpoint`order/getAllOrder/${customerId}/${orderStatus}/${page}`, NO_ORDERS),
      query,
    );
  }

  getOrderDetail(orderId: Id, customerId: CustomerId, currencyId: number): Observable<OrderDetail> {
    return this.http.get(readEndpoint`order/detail/${orderId}`, { customerId, currencyId });
  }

  /** Returns all parcels of the order with their tracking data. `pack` is always 1. */
  newTracking(orderId: Id, customerId: CustomerId, pack: number): Observable<(OrderTrackPackage | null)[]> {
    return this.http.get(slow(withDefault(readEndpoint`order/newTracking/${orderId}/`, [])), { customerId, pack });
  }

  /** Returns the addresses of the order and its declaration to customs. */
  shippingInfo(orderId: Id, customerId: CustomerId, currencyId: number): Observable<OrderShippingInfo> {
    return this.http.get(readEndpoint`order/shippingInfo/${orderId}/`, { customerId, currencyId });
  }

  /**
   * Returns a list page of the order's items. `pack`: only those in this parcel. `checkedStockStatus`: only those of this
   * kind, such as "Back Order".
   */
  newOrderItems(orderId: Id, page: number, pack?: Id, checkedStockStatus?: string): Observable<PageData<OrderItem>> {
    const query = { ...customerParams(), pack, ...currencyParams(), checkedStockStatus };
    return this.http.get(readEndpoint`order/newItems/${orderId}/${page}`, query);
  }

  /** Returns the number of items of each kind. `pack`: number of the parcel, undefined for the whole order. */
  orderProductTypeQty(orderId: Id, pack?: Id): Observable<OrderItemKindCounts> {
    return this.http.get(readEndpoint`order/orderProductTypeQty`, { orderId, pack });
  }

  /** Returns an item with its pictures and texts at the time of the order. */
  getItemDetail(orderId: Id, itemId: Id): Observable<OrderItemSnapshot> {
    return this.http.get(readEndpoint`order/item/${orderId}/${itemId}`, sessionParams());
  }

  getReviewInfo(orderId: Id): Observable<OrderReview | null> {
    return this.http.get(readEndpoint`order/reviewInfo/${orderId}`);
  }

  /**
   * Returns the pictures of the goods in each parcel. `itemProductIds`: the `productIds` of each parcel from `newTracking()`,
   * or "0" for a parcel without them.
   */
  getAllItemProductInfo(orderId: Id, itemProductIds: string[]): Observable<OrderItemGroup[]> {
    return this.http.post(
      withDefault(readEndpoint`order/getAllItemProductInfo/${orderId}`, []),
      itemProductIds,
      customerParams(),
    );
  }

  /**
   * Sends the customer's review of an order. Scores are numbers of stars. `isComplain`: whether to complain about customer
   * service. `orderReviewProducts`: the reviewed items, or null for a review of the whole order.
   */
  reviewOrder(
    orderId: Id,
    qualityScore: number | undefined,
    qualityComment: string | null | undefined,
    shipmentScore: number | undefined,
    shipmentComment: string | null | undefined,
    serviceScore: number | undefined,
    serviceComment: string | null | undefined,
    otherComment: string | null | undefined,
    isComplain: boolean | undefined,
    orderReviewProducts: object[] | null,
  ): Observable<ApiResult> {
    const quality = { qualityScore, qualityComment };
    const service = { shipmentScore, shipmentComment, serviceScore, serviceComment };
    const review = { ...quality, ...service, otherComment, isComplain, orderReviewProducts };
    return this.http.post(writeEndpoint`order/review/${orderId}`, review, customerParams());
  }

  /** Adds the order's products to the cart. */
  reOrder(orderId: Id): Observable<ApiResult> {
    return this.http.get(slow(writeEndpoint`order/reOrder/${orderId}`), customerParams());
  }

  cancelOrder(orderId: Id, reason: string): Observable<ApiResult> {
    return this.http.post(writeEndpoint`order/cancel/${orderId}`, reason, customerParams());
  }

  confirmReceive(orderId: Id): Observable<ApiResult> {
    return this.http.get(writeEndpoint`order/confirmReceive/${orderId}`, customerParams());
  }

  /** Not used yet. */
  getOrderById(orderId: Id): Observable<unknown> {
    return this.http.get(readEndpoint`order/getOrderById`, { orderId });
  }

  /** Returns the URL of the archive that `compressImages()` has created. */
  getAllItemImageUrl(orderId: Id): Observable<ApiResult> {
    return this.http.get(slow(readEndpoint`order/getAllItemImageUrl`), { orderId, ...customerParams() });
  }

  getItemImageUrl(orderItemId: Id, orderId: Id): Observable<ApiResult> {
    return this.http.get(slow(readEndpoint`order/getItemImageUrl`), { orderId, orderItemId });
  }

  /** Creates an archive with the test reports of all items. */
  compressTestReports(orderId: Id): Observable<unknown> {
    return this.http.get(slow(writeEndpoint`order/compressTestReports`), { orderId, ...customerParams() });
  }

  /** Returns the URL of the archive that `compressTestReports()` has created. */
  getAllItemTestReport(orderId: Id): Observable<ApiResult> {
    return this.http.get(slow(readEndpoint`order/downloadTestReports`), { orderId, ...customerParams() });
  }

  /** Returns the URL of a product's test report. */
  getItemTestReport(productCode: string): Observable<ApiResult> {
    return this.http.get(slow(readEndpoint`order/downLoadTestReport`), { productCode, ...customerParams() });
  }

  /** Returns the URL of the invoice for customs. `type`: 1 Excel, 2 PDF. */
  getCustomInvoiceUrl(orderId: Id, type: number): Observable<ApiResult> {
    return this.http.get(slow(readEndpoint`order/getCustomInvoiceUrl`), { orderId, ...customerParams(), type });
  }

  /**
   * Returns the URL of the invoice about the paid amount. `combineFlag`: id of a group of orders that are shipped together.
   * `type`: 1 Excel, 2 PDF.
   */
  getRealInvoiceUrl(orderId: Id, combineFlag: Id | undefined, type: number): Observable<ApiResult> {
    const query = { orderId, ...customerParams(), combineFlag, ...currencyParams(), type };
    return this.http.get(slow(readEndpoint`order/getRealInvoiceUrl`), query);
  }

  /** Creates an archive with the pictures of all items. */
  compressImages(orderId: Id): Observable<unknown> {
    return this.http.get(slow(writeEndpoint`order/compressImages`), { orderId, ...customerParams() });
  }

  /** Returns the products that the customer can review. */
  getOrderItemProducts(orderId: Id, currentPage: number): Observable<PageData<OrderReviewProduct>> {
    return this.http.get(readEndpoint`order/getOrderItemProducts`, { orderId, currentPage });
  }

  /** Returns the data of a paid order for analytics. */
  getFbPurchase(orderId: Id): Observable<Purchase | null> {
    return this.http.get(slow(withoutErrorToast(readEndpoint`order/getFbPurchase`)), { orderId });
  }

  /** Saves the decision to wait for the missing goods. */
  keepWaiting(orderId: Id): Observable<unknown> {
    return this.http.get(writeEndpoint`order/keepWaiting`, { orderId });
  }
}
