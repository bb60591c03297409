import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { Endpoint, listPageEndpoint, readEndpoint, withDefault, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { ReplacementResult } from '../records/order';
import {
  PartOrderData,
  RefuseReplacementData,
  ReplacementCard,
  ReplacementCartData,
  ReplacementListInfo,
  ReplacementShippingData,
  ReselectedShipping,
  SelectReplacementResult,
  ShortOfStockData,
  SimilarItemsResult,
} from '../records/replacement';
import { ApiResult, PageData } from '../response-state';
import { CustomerId, customerParams, Id, sessionParams } from './session-params';

/** Replacements for the missing goods of an order, which are out of stock. */
@Injectable({ providedIn: 'root' })
export class ReplacementRest {
  private readonly http = inject(HttpService);

  /** Returns a function that loads products that can be replacements. `batchType`: 1 wholesale, 2 small lots. */
  private readonly stockProductsOf =
    (endpoint: Endpoint) =>
    (
      customerId: CustomerId,
      currencyId: number,
      orderId: Id,
      batchType: Id | undefined,
      currentPage: number,
    ): Observable<PageData<ReplacementCard>> =>
      this.http.get(endpoint, { orderId, currentPage, customerId, currencyId, batchType });

  /** Returns products of the customer's wish lists that can be replacements. */
  readonly wishListStockProduct = this.stockProductsOf(listPageEndpoint`replacement/wishListStockProduct`);

  /** Returns products of the cart that can be replacements. */
  readonly shoppingCartStockProduct = this.stockProductsOf(listPageEndpoint`replacement/shoppingCartStockProduct`);

  /** Returns products of the whole shop that can be replacements. */
  readonly showStockProduct = this.stockProductsOf(listPageEndpoint`replacement/showStockProduct`);

  /** Returns the totals of the selected replacements. With `productId`, also the selected quantity of this product. */
  getUpdateReplaceListInfo(
    orderId: Id,
    customerId: CustomerId,
    currencyId: number,
    productId?: Id,
  ): Observable<ReplacementListInfo> {
    const query = { orderId, customerId, currencyId, productId };
    return this.http.get(readEndpoint`replacement/getUpdateReplaceListInfo`, query);
  }

  /** Returns replacements that are similar to a missing product. */
  similarItems(
    customerId: CustomerId,
    currencyId: number,
    orderId: Id,
    productId: Id | undefined,
    currentPage: number,
  ): Observable<SimilarItemsResult> {
    const query = { customerId, currencyId, orderId, productId, currentPage };
    return this.http.get(withDefault(readEndpoint`replacement/similarItems`, {}), query);
  }

  shortOfStock(
    orderId: Id,
    currentPage: number,
    customerId: CustomerId,
    currencyId: number,
  ): Observable<ShortOfStockData> {
    return this.http.get(readEndpoint`replacement/shortOfStock`, { orderId, currentPage, customerId, currencyId });
  }

  /** Returns the selected replacements, of one category or all, and the totals with them. `replacementType`: always 2. */
  showReplacement(
    orderId: Id,
    categoryId: number | null | undefined,
    replacementType: number,
  ): Observable<ReplacementCartData> {
    const query = { orderId, ...sessionParams(), categoryId, replacementType };
    return this.http.get(readEndpoint`replacement/showReplacement`, query);
  }

  /**
   * Returns the order's goods, of one category or all, and the totals if the missing goods are shipped later.
   * `readyDeliveryId` and `unReadyDeliveryId`: shipping methods of the available and of the missing goods.
   * `replacementType`: always 2.
   */
  showPartOrder(
    orderId: Id,
    readyDeliveryId: number | undefined,
    unReadyDeliveryId: number | undefined,
    categoryId: number | null | undefined,
    replacementType: number,
  ): Observable<PartOrderData> {
    const delivery = { readyDeliveryId, unReadyDeliveryId };
    const query = { orderId, ...delivery, ...sessionParams(), categoryId, replacementType };
    return this.http.get(readEndpoint`replacement/showPartOrder`, query);
  }

  /**
   * Returns the order's goods, of one category or all, and the totals if the missing goods are cancelled.
   * `replacementType`: always 2.
   */
  showRefuseReplacement(
    orderId: Id,
    deliveryId: number | undefined,
    categoryId: number | null | undefined,
    replacementType: number,
  ): Observable<RefuseReplacementData> {
    const query = { orderId, deliveryId, ...sessionParams(), categoryId, replacementType };
    return this.http.get(readEndpoint`replacement/showRefuseReplacement`, query);
  }

  /**
   * Orders the selected replacements. `deliveryId`: shipping method. Pass empty texts and 0 for the arguments after it.
   * `message` is missing or "orderDetail" after a success. `login` is "orderDetail" if the customer must sign in again.
   */
  confirmReplacement(
    orderId: Id,
    deliveryId: number | undefined,
    deliveryAirCity: string,
    deliveryAirPort: string,
    deliverySeaPort: string,
    companyName: string,
    taxCodeType: number,
    taxCode: string,
  ): Observable<{ message?: string; login?: string }> {
    const places = { deliveryAirCity, deliveryAirPort, deliverySeaPort };
    const query = { orderId, ...customerParams(), deliveryId, ...places, companyName, taxCodeType, taxCode };
    return this.http.post(writeEndpoint`replacement/confirmReplacement`, {}, query);
  }

  /** State 0 means that the replacements can be confirmed. */
  checkReplacement(orderId: Id): Observable<ApiResult> {
    return this.http.post(readEndpoint`replacement/checkReplacement`, {}, { orderId, ...customerParams() });
  }

  /** Removes a product from the selected replacements. */
  deleteReplacement(orderId: Id, productId: Id): Observable<unknown> {
    return this.http.post(
      writeEndpoint`replacement/deleteReplacement`,
      {},
      { orderId, ...customerParams(), productId },
    );
  }

  /** Sets the quantity of a replacement. `isAdd`: must be true for a new one. */
  selectReplacement(orderId: Id, productId: Id, qty: number, isAdd: boolean): Observable<SelectReplacementResult> {
    const query = { orderId, ...sessionParams(), productId, qty, isAdd };
    return this.http.post(writeEndpoint`replacement/selectReplacement`, {}, query);
  }

  /** Returns the id of a free shipping method. Null, 0 or less: there is no such method. */
  freeShippingMethodInReplacement(orderId: Id): Observable<number | null> {
    return this.http.get(readEndpoint`replacement/freeShippingMethodInReplacement`, { orderId });
  }

  /** Selects another shipping method. Returns the new totals. */
  reSelectShippingMethod(orderId: Id, deliveryId?: number): Observable<ReselectedShipping> {
    return this.http.get(writeEndpoint`replacement/reSelectShippingMethod`, {
      orderId,
      ...customerParams(),
      deliveryId,
    });
  }

  /**
   * Returns the shipping methods for one parcel. `invoiceCategory`: number of lines in the parcel. `stop`: 0 for the order
   * with replacements, 1 for the available goods, 2 for the missing goods.
   */
  shippingMethodInReplacement(
    invoiceCategory: number | undefined,
    orderId: Id,
    deliveryId: number | undefined,
    stop: number,
  ): Observable<ReplacementShippingData> {
    const query = { invoiceCategory, ...customerParams(), deliveryId, orderId, stop };
    return this.http.get(readEndpoint`replacement/shippingMethodInReplacement`, query);
  }

  /** Ships the available goods now and the missing goods later. */
  partOrder(
    orderId: Id,
    readyDeliveryId: number | undefined,
    unReadyDeliveryId: number | undefined,
  ): Observable<ReplacementResult> {
    const query = { orderId, ...customerParams(), readyDeliveryId, unReadyDeliveryId };
    return this.http.post(writeEndpoint`replacement/partOrder`, {}, query);
  }

  /**
   * Ships the available goods and cancels the missing goods. `deliveryId`: shipping method. Pass empty texts and -1 for the
   * arguments after it.
   */
  refuseReplacement(
    orderId: Id,
    deliveryId: number | undefined,
    deliveryAirCity: string,
    deliveryAirPort: string,
    deliverySeaPort: string,
    taxCodeType: number,
    taxCode: string,
  ): Observable<ReplacementResult> {
    const places = { deliveryAirCity, deliveryAirPort, deliverySeaPort };
    const query = { orderId, ...customerParams(), deliveryId, ...places, taxCodeType, taxCode };
    return this.http.post(writeEndpoint`replacement/refuseReplacement`, {}, query);
  }
}
