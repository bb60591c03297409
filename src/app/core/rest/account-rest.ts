import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { listPageEndpoint, readEndpoint, withDefault, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import {
  AccountProduct,
  BrowsingHistoryEntry,
  CanceledProductEntry,
  CustomerShippingDiscount,
  PurchaseHistoryEntry,
  SpecialBargainsResult,
  StockNoticeEntry,
} from '../records/account-lists';
import { PurchaseQuery } from '../records/requests';
import { CustomerVipInfo } from '../records/vip';
import { ApiResult, PageData } from '../response-state';
import { CustomerId, customerParams, Id, visitorParams } from './session-params';

@Injectable({ providedIn: 'root' })
export class AccountRest {
  private readonly http = inject(HttpService);

  /** Returns products that are only offered to this customer. */
  onlyForYouList(
    customerId: CustomerId,
    page: number,
    currencyId: number,
    pCodeOrName?: string,
  ): Observable<PageData<AccountProduct>> {
    return this.http.get(listPageEndpoint`myAccount/onlyForYouList/${customerId}/${page}`, { currencyId, pCodeOrName });
  }

  specialBargainsForYou(
    customerId: CustomerId,
    page: number,
    categoryId: number | undefined,
    currencyId: number,
    pNameOrCode?: string,
  ): Observable<SpecialBargainsResult> {
    const query = { categoryId, currencyId, pNameOrCode };
    return this.http.get(withDefault(readEndpoint`myAccount/specialBargainsForYou/${customerId}/${page}`, {}), query);
  }

  /** Returns products that were cancelled from the customer's orders. */
  canceledProducts(
    customerId: CustomerId,
    page: number,
    currencyId: number,
    pNameOrCode?: string,
  ): Observable<PageData<CanceledProductEntry>> {
    return this.http.get(listPageEndpoint`myAccount/canceledProducts/${customerId}/${page}`, {
      currencyId,
      pNameOrCode,
    });
  }

  /** Returns the products for which the customer has requested a back-in-stock notice. */
  stockNoticeProducts(
    customerId: CustomerId,
    page: number,
    currencyId: number,
    pNameOrCode?: string,
  ): Observable<PageData<StockNoticeEntry>> {
    return this.http.get(listPageEndpoint`myAccount/stockNoticeProducts/${customerId}/${page}`, {
      currencyId,
      pNameOrCode,
    });
  }

  /** Returns products that the customer has bought. `filter` also contains the sort order. */
  purchaseHistory(
    customerId: CustomerId,
    page: number,
    currencyId: number,
    filter: PurchaseQuery,
  ): Observable<PageData<PurchaseHistoryEntry>> {
    return this.http.get(listPageEndpoint`myAccount/purchaseHistory/${customerId}/${page}`, { currencyId, ...filter });
  }

  /** Removes a product from the list of cancelled products. `canceledProductId`: id of the product. */
  removeCanceledList(canceledProductId: Id, customerId: CustomerId): Observable<ApiResult> {
    return this.http.get(writeEndpoint`myAccount/removeCanceledList`, { canceledProductId, customerId });
  }

  /** Cancels a back-in-stock notice. */
  removeNotice(noticeId: Id): Observable<ApiResult> {
    return this.http.get(writeEndpoint`myAccount/removeNotice`, { noticeId });
  }

  /** Requests a back-in-stock notice for a cancelled product. `canceledProductId`: id of the list entry. */
  sendNotice(canceledProductId: Id): Observable<ApiResult> {
    return this.http.get(writeEndpoint`myAccount/sendNotice`, { canceledProductId });
  }

  historyBrowsing(
    currentPage: number,
    customerId: CustomerId,
    currencyId: number,
  ): Observable<PageData<BrowsingHistoryEntry>> {
    const query = { currentPage, customerId, currencyId, ...visitorParams() };
    return this.http.post(listPageEndpoint`myAccount/newHistoryBrowsing`, undefined, query);
  }

  shippingDiscountOnlyForYou(): Observable<CustomerShippingDiscount[]> {
    return this.http.get(withDefault(readEndpoint`myAccount/shippingDiscountOnlyForYou`, []), customerParams());
  }

  getVipInfo(): Observable<CustomerVipInfo | null> {
    return this.http.get(readEndpoint`myAccount/getVipInfo`, customerParams());
  }
}
