import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint, slow, withDefault, withoutErrorToast, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import {
  AddToCartResult,
  CartInfoResult,
  CartLine,
  CartProductResult,
  CartStatistic,
  GiftProduct,
  UpdateQtyResult,
} from '../records/cart';
import { PackingFeeInfo } from '../records/packing';
import {
  CartInfoRequest,
  CartProductRequest,
  CartStatisticRequest,
  ProductQty,
  UpdateQtyRequest,
} from '../records/requests';
import { FreightActivity } from '../records/shipping';
import { ApiResult } from '../response-state';
import { cartCustomerParams, CustomerId, customerParams, Id } from './session-params';

@Injectable({ providedIn: 'root' })
export class ShoppingCartRest {
  private readonly http = inject(HttpService);

  /** Adds the free gift to the cart, or removes it if `checkedGiftProduct` is false. Returns the id of its cart line. */
  addGiftToCart(productId: number, giftActivityId: number, checkedGiftProduct: boolean): Observable<ApiResult<number>> {
    const query = { ...cartCustomerParams(), productId, giftActivityId, checkedGiftProduct };
    return this.http.post(writeEndpoint`cart/addGiftToCart`, undefined, query);
  }

  /**
   * Checks whether the chosen gift is still available. Returns the id of its cart line, or with the state `SystemError` the
   * gift itself, which is sold out.
   */
  checkGift(productId: number, giftActivityId: number): Observable<ApiResult<number | GiftProduct>> {
    return this.http.post(readEndpoint`cart/checkGift`, undefined, {
      ...cartCustomerParams(),
      productId,
      giftActivityId,
    });
  }

  /** Returns the totals of the cart, and filters for its lines. */
  getCartInfo(request: CartInfoRequest): Observable<CartInfoResult> {
    return this.http.post(slow(readEndpoint`cart/getCartInfo`), request);
  }

  /** Returns the ids of the products in the cart that some shipping methods exclude. */
  getSensitiveProductIds(customerId: CustomerId): Observable<number[]> {
    return this.http.get(slow(withoutErrorToast(withDefault(readEndpoint`cart/getSensitiveProductIds`, []))), {
      customerId,
    });
  }

  getCartProduct(request: CartProductRequest): Observable<CartProductResult> {
    return this.http.post(slow(readEndpoint`cart/getCartProduct`), request);
  }

  /**
   * Adds a product to the cart. `position`: a `TrackPosition`. `isDetail`: whether it is added on the product page or in the
   * quick view. Always sent, since the server may require it. `buyNow` isn't used yet.
   */
  addToCart(productId: Id, qty: number, position?: Id, buyNow?: number, isDetail = false): Observable<AddToCartResult> {
    const query = { cartCustomerId: cartCustomerParams().customerId, productId, qty, position, buyNow, isDetail };
    return this.http.get(writeEndpoint`cart/addToCart`, query);
  }

  /**
   * Adds several products to the cart. Returns their value in US dollars, and the number of cart lines. `flag` isn't used
   * yet.
   */
  batchAddToCart(ipProducts: ProductQty[], flag?: number): Observable<{ total: number; cartCount: number }> {
    return this.http.post(
      writeEndpoint`cart/batchAddToCart`,
      { cartCustomerId: cartCustomerParams().customerId, ipProducts },
      { flag },
    );
  }

  /** Puts removed products back into the cart. Returns the number of cart lines. */
  recoverProductInRecycleBin(productIds: number[]): Observable<ApiResult<number>> {
    return this.http.post(writeEndpoint`cart/recoverProductInRecycleBin`, productIds, cartCustomerParams());
  }

  /** Returns a new visitor id. The request can be retried: an id whose response was lost is never used. */
  cookieCustomerId(): Observable<{ message: string }> {
    return this.http.get(readEndpoint`cart/cookieCustomerId`);
  }

  remove(cartLineIds: number[]): Observable<unknown> {
    return this.http.post(writeEndpoint`cart/remove/${cartCustomerParams().customerId}`, cartLineIds);
  }

  removeSingle(itemId: number): Observable<CartLine | null> {
    return this.http.get(writeEndpoint`cart/removeSingle/${cartCustomerParams().customerId}`, { itemId });
  }

  updateQty(request: UpdateQtyRequest): Observable<UpdateQtyResult> {
    return this.http.post(writeEndpoint`cart/updateQty`, request);
  }

  /** Returns the totals of the selected cart lines. */
  getCartStatistic(request: CartStatisticRequest): Observable<CartStatistic> {
    return this.http.post(readEndpoint`cart/getCartStatistic`, request);
  }

  /** Returns the value of the whole cart for analytics, in US dollars whatever the `currencyId`. */
  getFbData(request: { currencyId: number }): Observable<{ total: number }> {
    return this.http.post(
      slow(withoutErrorToast(readEndpoint`cart/getFbData/${cartCustomerParams().customerId}`)),
      request,
    );
  }

  /** Returns the data for estimating the packing fee of a cart line. `cartType`: 1 for the replacements in an order. */
  feeInfo(itemId: number, cartType?: Id): Observable<PackingFeeInfo> {
    return this.http.get(readEndpoint`cart/feeInfo/${cartCustomerParams().customerId}/${itemId}`, { cartType });
  }

  /**
   * Returns the price of one pack in US dollars.
   * @param type id of the kind of packing
   * @param packNum size of one new pack
   * @param packQty number of new packs
   * @param totalPackNum total quantity, in the unit `unitEn`
   * @param cat1 category of the product, with its subcategories `cat2` and `cat3`
   */
  getPackingFee(
    type: number,
    packNum: number,
    packQty: number,
    totalPackNum: number,
    cat1: number | undefined,
    cat2: number | undefined,
    cat3: number | undefined,
    unitEn: string,
  ): Observable<number | null> {
    const query = { type, packNum, packQty, totalPackNum, cat1, cat2, cat3, unitEn };
    return this.http.get(readEndpoint`cart/feeInfo/getPackingFee`, query);
  }

  /**
   * Saves the request to repack a cart line. Returns the packing fee of the line in US dollars. `type`: kind of packing.
   * `num`: size of a pack. `msg`: the customer's description. `cartType`: 1 for the replacements in an order.
   */
  addFee(
    itemId: number,
    type: number,
    num: number | undefined,
    msg: string | undefined,
    cartType?: Id,
  ): Observable<{ message?: string } | null> {
    return this.http.get(writeEndpoint`cart/addFee/${cartCustomerParams().customerId}/${itemId}`, {
      type,
      num,
      msg,
      cartType,
    });
  }

  /** Moves products from the cart to wish lists, or to a new list with the name `dirName`. */
  moveToWishList(productIds: number[], dirId?: number | number[], dirName?: string): Observable<unknown> {
    return this.http.post(writeEndpoint`cart/moveToWishListApp/${cartCustomerParams().customerId}`, productIds, {
      dirId,
      dirName,
    });
  }

  /**
   * Adds products to wish lists, or to a new list with the name `dirName`. Removes nothing, in spite of its name.
   */
  batchMoveToWishList(productIds: number[], dirIds?: number[], dirName?: string): Observable<ApiResult> {
    return this.http.post(writeEndpoint`wishlist/addToWishListApp/${cartCustomerParams().customerId}`, productIds, {
      dirIds,
      dirName,
    });
  }

  /** Not used yet. */
  findProductIdListByCartId(customerId: CustomerId, cartLineIds: number[]): Observable<number[]> {
    return this.http.post(readEndpoint`cart/findProductIdListByCartId`, cartLineIds, { customerId });
  }

  customerCountryFreightRebate(countryId: number): Observable<ApiResult<FreightActivity[]>> {
    return this.http.get(readEndpoint`cart/customerCountryFreightRebate`, { ...customerParams(), countryId });
  }
}
