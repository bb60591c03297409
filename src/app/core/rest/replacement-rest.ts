import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing, reading } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { ReplacementResult } from '../records/order';
import { ReplacementListInfo, SelectReplacementResult } from '../records/replacement';
import { ApiResult, PageData } from '../response-state';
import { currency, customer, CustomerId, Id } from './session-values';

/** Orders with items that are short of stock. */
@Injectable({ providedIn: 'root' })
export class ReplacementRest {
  private readonly http = inject(HttpService);

  getUpdateReplaceListInfo(
    orderId: Id,
    customerId: CustomerId,
    currencyId: number,
    productId?: Id,
  ): Observable<ReplacementListInfo> {
    const query = { orderId, customerId, currencyId, productId };
    return this.http.get(reading`replacement/getUpdateReplaceListInfo`, query);
  }

  wishListStockProduct<T>(
    customerId: CustomerId,
    currencyId: number,
    orderId: Id,
    batchType: Id,
    currentPage: number,
  ): Observable<PageData<T>> {
    const query = { customerId, currencyId, orderId, batchType, currentPage };
    return this.http.get(reading`replacement/wishListStockProduct`, query);
  }

  shoppingCartStockProduct<T>(
    customerId: CustomerId,
    currencyId: number,
    orderId: Id,
    batchType: Id,
    currentPage: number,
  ): Observable<PageData<T>> {
    const query = { customerId, currencyId, orderId, batchType, currentPage };
    return this.http.get(reading`replacement/shoppingCartStockProduct`, query);
  }

  similarItems<T>(
    customerId: CustomerId,
    currencyId: number,
    orderId: Id,
    productId: Id,
    currentPage: number,
  ): Observable<T> {
    const query = { customerId, currencyId, orderId, productId, currentPage };
    return this.http.get(reading`replacement/similarItems`, query);
  }

  showStockProduct<T>(
    customerId: CustomerId,
    currencyId: number,
    orderId: Id,
    batchType: Id,
    currentPage: number,
  ): Observable<PageData<T>> {
    const query = { orderId, currentPage, customerId, currencyId, batchType };
    return this.http.get(reading`replacement/showStockProduct`, query);
  }

  shortOfStock<T>(orderId: Id, currentPage: number, customerId: CustomerId, currencyId: number): Observable<T> {
    return this.http.get(reading`replacement/shortOfStock`, { orderId, currentPage, customerId, currencyId });
  }

  showReplacement<T>(orderId: Id, categoryId: number, replacementType: number): Observable<T> {
    const query = { orderId, ...customer(), ...currency(), categoryId, replacementType };
    return this.http.get(reading`replacement/showReplacement`, query);
  }

  showPartOrder<T>(
    orderId: Id,
    readyDeliveryId: number | undefined,
    unReadyDeliveryId: number | undefined,
    categoryId: number,
    replacementType: number,
  ): Observable<T> {
    const delivery = { readyDeliveryId, unReadyDeliveryId };
    const query = { orderId, ...delivery, ...customer(), ...currency(), categoryId, replacementType };
    return this.http.get(reading`replacement/showPartOrder`, query);
  }

  showRefuseReplacement<T>(
    orderId: Id,
    deliveryId: number | undefined,
    categoryId: number,
    replacementType: number,
  ): Observable<T> {
    const query = { orderId, deliveryId, ...customer(), ...currency(), categoryId, replacementType };
    return this.http.get(reading`replacement/showRefuseReplacement`, query);
  }

  /** Without a message or with "orderDetail" it is done; `login` "orderDetail" asks to sign in again. */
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
    const query = { orderId, ...customer(), deliveryId, ...places, companyName, taxCodeType, taxCode };
    return this.http.post(changing`replacement/confirmReplacement`, {}, query);
  }

  /** State 0 allows to confirm. */
  checkReplacement(orderId: Id): Observable<ApiResult> {
    return this.http.post(reading`replacement/checkReplacement`, {}, { orderId, ...customer() });
  }

  deleteReplacement(orderId: Id, productId: Id): Observable<unknown> {
    return this.http.post(changing`replacement/deleteReplacement`, {}, { orderId, ...customer(), productId });
  }

  /** Sets how many of a product are among the substitutes; with `isAdd` it may be new there. */
  selectReplacement(orderId: Id, productId: Id, qty: number, isAdd: boolean): Observable<SelectReplacementResult> {
    const query = { orderId, ...customer(), ...currency(), productId, qty, isAdd };
    return this.http.post(changing`replacement/selectReplacement`, {}, query);
  }

  /** The id of a method; 0, less or nothing for none. */
  freeShippingMethodInReplacement(orderId: Id): Observable<number | null> {
    return this.http.get(reading`replacement/freeShippingMethodInReplacement`, { orderId });
  }

  reSelectShippingMethod<T>(orderId: Id, deliveryId?: number): Observable<T> {
    return this.http.get(changing`replacement/reSelectShippingMethod`, { orderId, ...customer(), deliveryId });
  }

  shippingMethodInReplacement<T>(
    invoiceCategory: number | undefined,
    orderId: Id,
    deliveryId: number | undefined,
    stop: number,
  ): Observable<T> {
    const query = { invoiceCategory, ...customer(), deliveryId, orderId, stop };
    return this.http.get(reading`replacement/shippingMethodInReplacement`, query);
  }

  /** Ships what is ready and puts the rest on back-order. */
  partOrder(orderId: Id, readyDeliveryId: number, unReadyDeliveryId: number): Observable<ReplacementResult> {
    const query = { orderId, ...customer(), readyDeliveryId, unReadyDeliveryId };
    return this.http.post(changing`replacement/partOrder`, {}, query);
  }

  /** Ships what is ready and cancels the rest. */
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
    const query = { orderId, ...customer(), deliveryId, ...places, taxCodeType, taxCode };
    return this.http.post(changing`replacement/refuseReplacement`, {}, query);
  }
}
