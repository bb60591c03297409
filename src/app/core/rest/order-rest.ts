import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing, orNothing, quietly, reading } from '../http/endpoint';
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
import { currency, customer, CustomerId, Id } from './session-values';

const NO_ORDERS: OrderListResult = { pageCount: 0, awaitingPaymentQty: 0, replacementOrderQty: 0 };

const SLOW = HttpService.TIMEOUT_SECONDS;

/** Requests for documents answer the address of the file as `message`. */
@Injectable({ providedIn: 'root' })
export class OrderRest {
  private readonly http = inject(HttpService);

  getAllOrder(
    customerId: CustomerId,
    orderStatus: Id,
    page: number,
    currencyId: number,
    searchCanpayment?: Id,
    searchRequireReplace?: Id,
    pNameOrCode?: string,
  ): Observable<OrderListResult> {
    const query = { currencyId, searchCanpayment, searchRequireReplace, pNameOrCode };
    return this.http.get(orNothing(reading`order/getAllOrder/${customerId}/${orderStatus}/${page}`, NO_ORDERS), query);
  }

  getOrderDetail(orderId: Id, customerId: CustomerId, currencyId: number): Observable<OrderDetail> {
    return this.http.get(reading`order/detail/${orderId}`, { customerId, currencyId });
  }

  newTracking(orderId: Id, customerId: CustomerId, pack: number): Observable<(OrderTrackPackage | null)[]> {
    return this.http.get(orNothing(reading`order/newTracking/${orderId}/`, []), { customerId, pack }, SLOW);
  }

  shippingInfo(orderId: Id, customerId: CustomerId, currencyId: number): Observable<OrderShippingInfo> {
    return this.http.get(reading`order/shippingInfo/${orderId}/`, { customerId, currencyId });
  }

  newOrderItems(orderId: Id, page: number, pack?: Id, checkedStockStatus?: string): Observable<PageData<OrderItem>> {
    const query = { ...customer(), pack, ...currency(), checkedStockStatus };
    return this.http.get(reading`order/newItems/${orderId}/${page}`, query);
  }

  orderProductTypeQty(orderId: Id, pack?: Id): Observable<OrderItemKindCounts> {
    return this.http.get(reading`order/orderProductTypeQty`, { orderId, pack });
  }

  getItemDetail(orderId: Id, itemId: Id): Observable<OrderItemSnapshot> {
    return this.http.get(reading`order/item/${orderId}/${itemId}`, { ...customer(), ...currency() });
  }

  getReviewInfo(orderId: Id): Observable<OrderReview | null> {
    return this.http.get(reading`order/reviewInfo/${orderId}`);
  }

  /** One entry per package, "0" for a package without products. */
  getAllItemProductInfo(orderId: Id, itemProductIds: string[]): Observable<OrderItemGroup[]> {
    return this.http.post(orNothing(reading`order/getAllItemProductInfo/${orderId}`, []), itemProductIds, customer());
  }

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
    return this.http.post(changing`order/review/${orderId}`, review, customer());
  }

  /** Puts the order's products into the cart. */
  reOrder(orderId: Id): Observable<ApiResult> {
    return this.http.get(changing`order/reOrder/${orderId}`, customer(), SLOW);
  }

  cancelOrder(orderId: Id, reason: string): Observable<ApiResult> {
    return this.http.post(changing`order/cancel/${orderId}`, reason, customer());
  }

  confirmReceive(orderId: Id): Observable<ApiResult> {
    return this.http.get(changing`order/confirmReceive/${orderId}`, customer());
  }

  getOrderById(orderId: Id): Observable<unknown> {
    return this.http.get(reading`order/getOrderById`, { orderId });
  }

  /** Ready once `compressImages` has answered. */
  getAllItemImageUrl(orderId: Id): Observable<ApiResult> {
    return this.http.get(reading`order/getAllItemImageUrl`, { orderId, ...customer() }, SLOW);
  }

  getItemImageUrl(orderItemId: Id, orderId: Id): Observable<ApiResult> {
    return this.http.get(reading`order/getItemImageUrl`, { orderId, orderItemId }, SLOW);
  }

  compressTestReports(orderId: Id): Observable<unknown> {
    return this.http.get(changing`order/compressTestReports`, { orderId, ...customer() }, SLOW);
  }

  /** Ready once `compressTestReports` has answered. */
  getAllItemTestReport(orderId: Id): Observable<ApiResult> {
    return this.http.get(reading`order/downloadTestReports`, { orderId, ...customer() }, SLOW);
  }

  getItemTestReport(productCode: string): Observable<ApiResult> {
    return this.http.get(reading`order/downLoadTestReport`, { productCode, ...customer() }, SLOW);
  }

  /** `type` 1 Excel, 2 PDF. */
  getCustomInvoiceUrl(orderId: Id, type: number): Observable<ApiResult> {
    return this.http.get(reading`order/getCustomInvoiceUrl`, { orderId, ...customer(), type }, SLOW);
  }

  /** `type` 1 Excel, 2 PDF. */
  getRealInvoiceUrl(orderId: Id, combineFlag: Id | undefined, type: number): Observable<ApiResult> {
    const query = { orderId, ...customer(), combineFlag, ...currency(), type };
    return this.http.get(reading`order/getRealInvoiceUrl`, query, SLOW);
  }

  compressImages(orderId: Id): Observable<unknown> {
    return this.http.get(changing`order/compressImages`, { orderId, ...customer() }, SLOW);
  }

  getOrderItemProducts(orderId: Id, currentPage: number): Observable<PageData<OrderReviewProduct>> {
    return this.http.get(reading`order/getOrderItemProducts`, { orderId, currentPage });
  }

  /** What analytics wants to know of a paid order. */
  getFbPurchase(orderId: Id): Observable<Purchase | null> {
    return this.http.get(quietly(reading`order/getFbPurchase`), { orderId }, SLOW);
  }

  keepWaiting(orderId: Id): Observable<unknown> {
    return this.http.get(changing`order/keepWaiting`, { orderId });
  }
}
