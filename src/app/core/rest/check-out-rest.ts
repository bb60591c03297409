import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint, slow, withDefault, withoutErrorToast, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { CountryZipInfo, CustomerAddress, SaveAddressResult, ShippingAddressSetting } from '../records/address';
import {
  CheckCartResult,
  CheckoutItemsResult,
  CreateOrderRequest,
  CreateOrderResult,
  ShippingMethodListResult,
} from '../records/checkout';
import { CheckoutItemsRequest, ShippingMethodsRequest } from '../records/requests';
import { GiftCardOrderRequest } from '../records/rewards';
import { ApiResult } from '../response-state';
import { CustomerId, customerParams, Id } from './session-params';

@Injectable({ providedIn: 'root' })
export class CheckOutRest {
  private readonly http = inject(HttpService);

  /** Returns whether the cart can be ordered, and the addresses for the order. */
  checkCart(addressId?: number, billAddressId?: number): Observable<CheckCartResult> {
    return this.http.get(readEndpoint`checkout/checkCart/${customerParams().customerId}`, { addressId, billAddressId });
  }

  loadCheckoutItems(request: CheckoutItemsRequest): Observable<CheckoutItemsResult> {
    return this.http.post(readEndpoint`checkout/loadCheckoutItems`, request);
  }

  addressList(): Observable<CustomerAddress[]> {
    return this.http.get(withDefault(readEndpoint`checkout/addressList/${customerParams().customerId}`, []));
  }

  address(addressId: number): Observable<CustomerAddress> {
    return this.http.get(readEndpoint`checkout/address/${customerParams().customerId}`, { addressId });
  }

  saveAddress(address: CustomerAddress, isBillAddress: boolean, isShipAddress: boolean): Observable<SaveAddressResult> {
    const endpoint = writeEndpoint`checkout/saveAddress/${customerParams().customerId}`;
    return this.http.post(endpoint, address, { isBillAddress, isShipAddress });
  }

  selectAddress(addressId: number, isBillAddress: boolean, isShipAddress: boolean): Observable<unknown> {
    const endpoint = writeEndpoint`checkout/selectAddress/${customerParams().customerId}`;
    return this.http.get(endpoint, { addressId, isBillAddress, isShipAddress });
  }

  shippingMethodList(request: ShippingMethodsRequest): Observable<ShippingMethodListResult> {
    return this.http.post(readEndpoint`checkout/shippingMethodList149`, request);
  }

  /** Reports the decision after the warning of a duplicate order. `dulicateOrderBtn`: 1 order anyway, 2 don't order. */
  saveDulicateOrderBtn(customerId: CustomerId, dulicateOrderBtn: number): Observable<unknown> {
    return this.http.get(withoutErrorToast(writeEndpoint`checkout/saveDulicateOrderBtn`), {
      customerId,
      dulicateOrderBtn,
    });
  }

  /** State 0 means that the customer already has a similar order. Creates no order, in spite of the name. */
  duplicateOrder(order: CreateOrderRequest): Observable<ApiResult> {
    return this.http.post(readEndpoint`checkout/duplicateOrder`, order);
  }

  createOrder(order: CreateOrderRequest): Observable<CreateOrderResult> {
    return this.http.post(slow(writeEndpoint`checkout/createOrder`), order);
  }

  /** Orders a gift card, not a coupon. Returns the id of the order. */
  createCouponOrder(order: GiftCardOrderRequest): Observable<ApiResult<Id>> {
    return this.http.post(slow(writeEndpoint`checkout/createCouponOrder`), order);
  }

  /** Returns the countries under the customs rules of the European Union, not postal codes. */
  loadCountryZip(): Observable<CountryZipInfo> {
    return this.http.get(readEndpoint`checkout/loadCountryZip`);
  }

  /** Returns the rules for the fields of an address. */
  searchShippingAddressSetting(countryId: number): Observable<ApiResult<ShippingAddressSetting>> {
    return this.http.get(readEndpoint`checkout/searchShippingAddressSetting`, { countryId });
  }

  /** Returns true if the postal code fits the address, or else the right postal code. */
  checkZipCode(
    countryId: number,
    state: string,
    city: string,
    zip: string,
    orderId?: Id,
  ): Observable<ApiResult<boolean | string>> {
    return this.http.get(readEndpoint`checkout/checkZipCode`, {
      countryId,
      state,
      city,
      zip,
      orderId,
      ...customerParams(),
    });
  }

  /**
   * Returns tips on shipping discounts. `needPayProductAmount`: US dollars that count for the discounts. `deliveryIds`: ids
   * of the shipping methods, each followed by a comma. The other two values are from `shippingMethodList()`.
   */
  freightRebateInfo(
    needPayProductAmount: number | undefined,
    deliveryIds: string,
    cheapestId: number | null | undefined,
    totalBatch: number | undefined,
  ): Observable<ApiResult<unknown[]>> {
    const query = { ...customerParams(), needPayProductAmount, deliveryIds, cheapestId, totalBatch };
    return this.http.get(withoutErrorToast(readEndpoint`checkout/freightRebateInfo`), query);
  }
}
