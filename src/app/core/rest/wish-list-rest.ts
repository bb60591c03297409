import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { listPageEndpoint, readEndpoint, withDefault, withoutErrorToast, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { WishListDir, WishListHomeEntry, WishListProductsResult } from '../records/wish-list';
import { ApiResult, PageData } from '../response-state';
import { CustomerId, customerParams, Id } from './session-params';

@Injectable({ providedIn: 'root' })
export class WishListRest {
  private readonly http = inject(HttpService);

  /** Adds products to the lists `dirIds`, or to a new list with the name `dirName`. */
  addToWishList(
    customerId: CustomerId,
    productIds: number[],
    dirIds?: number[],
    dirName?: string,
  ): Observable<ApiResult> {
    return this.http.post(writeEndpoint`wishlist/addToWishListApp/${customerId}`, productIds, { dirIds, dirName });
  }

  /** Removes products from a wish list. */
  deleteBatchWishList(customerId: CustomerId, productIds: number[], dirId: Id): Observable<ApiResult> {
    return this.http.post(writeEndpoint`wishlist/deleteBatchWishList/${customerId}/${dirId}`, productIds);
  }

  /**
   * Returns the lists from which the customer can choose, with the server's preselection for these products. Leaves out
   * `excludeDirId`, if it isn't 0.
   */
  wishListDirs(productIds: number[], excludeDirId: Id): Observable<WishListDir[]> {
    return this.http.post(
      withDefault(readEndpoint`wishlist/wishListDirs/${customerParams().customerId}/${excludeDirId}`, []),
      productIds,
    );
  }

  /** Returns the customer's wish lists, with some pictures of their products. */
  wishListDirHome(customerId: CustomerId, page: number): Observable<PageData<WishListHomeEntry>> {
    return this.http.get(listPageEndpoint`wishlist/wishListDirHome/${customerId}/${page}`);
  }

  /** Reports how the customer has added products. `kind`: 0 to a single list, 1 by multiple choice. */
  wishListAddLog(customerId: CustomerId, kind: number): Observable<unknown> {
    return this.http.get(withoutErrorToast(writeEndpoint`wishlist/wishListAddLog/${customerId}/${kind}`));
  }

  /** Removes a product from a wish list. Returns the ids for `addRecycleBinWish()`. */
  deleteProductFromWishList(customerId: CustomerId, productId: Id, dirId: Id): Observable<ApiResult> {
    return this.http.get(writeEndpoint`wishlist/deleteProductFromWishList/${customerId}/${productId}`, { dirId });
  }

  delWishListDir(customerId: CustomerId, dirId: Id): Observable<ApiResult> {
    return this.http.get(writeEndpoint`wishlist/delWishListDir/${customerId}/${dirId}`);
  }

  createWishListDir(
    customerId: CustomerId,
    dirName: string,
    description: string | undefined,
    isPublic: boolean,
  ): Observable<ApiResult> {
    const query = { dirName, description, isPublic };
    return this.http.post(writeEndpoint`wishlist/createWishListDir/${customerId}`, undefined, query);
  }

  editWishListDir(
    customerId: CustomerId,
    wishListDirId: Id,
    dirName: string,
    description: string | undefined,
    isPublic: boolean,
  ): Observable<ApiResult> {
    const query = { wishListDirId, dirName, description, isPublic };
    return this.http.post(writeEndpoint`wishlist/editWishListDir/${customerId}`, undefined, query);
  }

  /** Returns the products of a wish list. */
  myWishListDir(
    customerId: CustomerId,
    page: number,
    categoryId: number | undefined,
    wishListDirId: Id,
    currencyId: number,
    pNameOrCode?: string,
  ): Observable<WishListProductsResult> {
    const query = { categoryId, wishListDirId, currencyId, pNameOrCode };
    return this.http.get(withDefault(readEndpoint`wishlist/myWishListDir/${customerId}/${page}`, {}), query);
  }

  /** Puts removed products back on their wish lists. */
  batchAddToWishList(productIds: number[]): Observable<unknown> {
    return this.http.post(writeEndpoint`wishlist/batchAddToWishList`, productIds, customerParams());
  }
}
