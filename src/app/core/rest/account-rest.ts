import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing, reading, withDefault } from '../http/endpoint';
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
import { ApiResult, EMPTY_LIST_PAGE, PageData } from '../response-state';
import { CustomerId, customerParams, Id, visitorParams } from './session-params';

/** Lists of the customer's account. */
@Injectable({ providedIn: 'root' })
export class AccountRest {
  private readonly http = inject(HttpService);

  /** Returns the products that are offered only to this customer. */
  onlyForYouList(
    customerId: CustomerId,
    page: number,
    currencyId: number,
    pCodeOrName?: string,
  ): Observable<PageData<AccountProduct>> {
    return this.http.get(withDefault(reading`myAccount/onlyForYouList/${customerId}/${page}`, EMPTY_LIST_PAGE), {
      currencyId,
      pCodeOrName,
    });
  }

  /** Returns a list page of the special bargains for this customer. */
  specialBargainsForYou(
    customerId: CustomerId,
    page: number,
    categoryId: number | undefined,
    currencyId: number,
    pNameOrCode?: string,
  ): Observable<SpecialBargainsResult> {
    const query = { categoryId, currencyId, pNameOrCode };
    return this.http.get(withDefault(reading`myAccount/specialBargainsForYou/${customerId}/${page}`, {}), query);
  }

  /** Returns the products that were cancelled from the customer's orders. */
  canceledProducts(
    customerId: CustomerId,
    page: number,
    currencyId: number,
    pNameOrCode?: string,
  ): Observable<PageData<CanceledProductEntry>> {
    return this.http.get(withDefault(reading`myAccount/canceledProducts/${customerId}/${page}`, EMPTY_LIST_PAGE), {
      currencyId,
      pNameOrCode,
    });
  }

  /** Returns the products for which the customer has requested a notice when they are back in stock. */
  stockNoticeProducts(
    customerId: CustomerId,
    page: number,
    currencyId: number,
    pNameOrCode?: string,
  ): Observable<PageData<StockNoticeEntry>> {
    return this.http.get(withDefault(reading`myAccount/stockNoticeProducts/${customerId}/${page}`, EMPTY_LIST_PAGE), {
      currencyId,
      pNameOrCode,
    });
  }

  /** Returns a list page of the products that the customer has bought. */
  purchaseHistory(
    customerId: CustomerId,
    page: number,
    currencyId: number,
    filter: PurchaseQuery,
  ): Observable<PageData<PurchaseHistoryEntry>> {
    return this.http.get(withDefault(reading`myAccount/purchaseHistory/${customerId}/${page}`, EMPTY_LIST_PAGE), {
      currencyId,
      ...filter,
    });
  }

  /** Removes a product from the list of cancelled ones. */
  removeCanceledList(canceledProductId: Id, customerId: CustomerId): Observable<ApiResult> {
    return this.http.get(changing`myAccount/removeCanceledList`, { canceledProductId, customerId });
  }

  /** Cancels the notice for a product that is out of stock. */
  removeNotice(noticeId: Id): Observable<ApiResult> {
    return this.http.get(changing`myAccount/removeNotice`, { noticeId });
  }

  /** Requests a notice when a cancelled product is back in stock. */
  sendNotice(canceledProductId: Id): Observable<ApiResult> {
    return this.http.get(changing`myAccount/sendNotice`, { canceledProductId });
  }

  /** Returns the products that the customer has viewed. */
  historyBrowsing(
    currentPage: number,
    customerId: CustomerId,
    currencyId: number,
  ): Observable<PageData<BrowsingHistoryEntry>> {
    const query = { currentPage, customerId, currencyId, ...visitorParams() };
    return this.http.post(withDefault(reading`myAccount/newHistoryBrowsing`, EMPTY_LIST_PAGE), undefined, query);
  }

  shippingDiscountOnlyForYou(): Observable<CustomerShippingDiscount[]> {
    return this.http.get(withDefault(reading`myAccount/shippingDiscountOnlyForYou`, []), customerParams());
  }

  getVipInfo(): Observable<CustomerVipInfo | null> {
    return this.http.get(reading`myAccount/getVipInfo`, customerParams());
  }
}
