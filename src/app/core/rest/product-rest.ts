import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { listPageEndpoint, readEndpoint, slow, withDefault, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { NewCartData } from '../records/cart';
import { EuThemeData } from '../records/home';
import { ImageSearchResult } from '../records/image-search';
import { ProductCard } from '../records/product-card';
import {
  ComponentProductsResult,
  CustomerImage,
  FeaturedReview,
  ProductDetailDataResult,
  ProductDetailOtherDataResult,
  ProductDetailOtherResult,
  ProductDetailResult,
  ProductQuestion,
  RingSizeTable,
  SmallDetailResult,
} from '../records/product-detail';
import { ProductListResult } from '../records/product-list';
import { CustomerPhoto, SimilarProductsRequest } from '../records/requests';
import { BoughtTips } from '../records/search';
import { BrandListResult, SupplierInfo } from '../records/supplier';
import { ApiResult, PageData } from '../response-state';
import { SearchCond } from '../search/search-cond';
import { ClientInfo } from '../session/client-info';
import {
  cartCustomerParams,
  currencyParams,
  CustomerId,
  customerParams,
  Id,
  sessionParams,
  visitorParams,
} from './session-params';

@Injectable({ providedIn: 'root' })
export class ProductRest {
  private readonly http = inject(HttpService);

  /** Returns recommended products of a category, or of the whole shop if `categoryId` is 0. */
  alsolike(page: number, categoryId: number): Observable<PageData<ProductCard>> {
    const query = { ...sessionParams(), categoryId };
    return this.http.post(slow(listPageEndpoint`product/loadHomeAlsolike/${page}`), undefined, query);
  }

  getRecentlyVieweds(customerId: CustomerId, currencyId: number): Observable<ProductCard[]> {
    return this.http.get(withDefault(readEndpoint`product/getRecentlyVieweds`, []), { customerId, currencyId });
  }

  /** Returns the invalid product codes in the texts. */
  checkOtherMaterials(materialTexts: string[]): Observable<ApiResult<string[]>> {
    return this.http.post(readEndpoint`product/checkOtherMaterials`, materialTexts, customerParams());
  }

  /** Saves the customer's photos of things made with a product. `anonymous`: 1 or 0. */
  saveImage(productId: Id, customerId: CustomerId, anonymous: number, images: CustomerPhoto[]): Observable<ApiResult> {
    return this.http.post(slow(writeEndpoint`product/saveImageList`), images, { productId, customerId, anonymous });
  }

  /** Returns customers' questions on the product, with their answers. */
  questionProducts(productId: Id, currentPage: number): Observable<PageData<ProductQuestion>> {
    return this.http.get(listPageEndpoint`product/getQuestionList`, { productId, currentPage });
  }

  /** Likes a customer's photo. Returns the new number of likes, or 0 if the customer had already liked it. */
  saveLikeCount(customerImageId: Id): Observable<ApiResult<number>> {
    return this.http.get(writeEndpoint`product/saveLikeImage`, { ...customerParams(), customerImageId });
  }

  /** Returns customers' photos of things made with the product. */
  imageProducts(productId: Id, currentPage: number): Observable<PageData<CustomerImage>> {
    return this.http.get(listPageEndpoint`product/getImageList`, { currentPage, productId, ...customerParams() });
  }

  /**
   * Returns the data that the product page shows first. `areaType`: always 0. `rePid`: the discontinued product that this one
   * replaces, or 0. `isReplaceProduct`: 1 for a replacement in an order.
   */
  newDetail(productId: Id, areaType: number, rePid: number, isReplaceProduct: 0 | 1): Observable<ProductDetailResult> {
    const query = { ...sessionParams(), areaType, rePid, isReplaceProduct };
    return this.http.get(readEndpoint`product/newDetail/${productId}`, query);
  }

  /** Returns the variants of a product. `type`: code of the row of variants in which the customer has chosen it. */
  componentProducts(productId: Id, type: number): Observable<ComponentProductsResult> {
    return this.http.get(readEndpoint`product/componentProducts`, { productId, ...sessionParams(), type });
  }

  /** Returns more data for the product page. Takes the arguments of `newDetail()`. */
  newDetailOther(
    productId: Id,
    areaType: number,
    rePid: number,
    isReplaceProduct: 0 | 1,
  ): Observable<ProductDetailOtherResult> {
    const query = { ...sessionParams(), areaType, rePid, isReplaceProduct };
    return this.http.get(readEndpoint`product/newDetailOther/${productId}`, query);
  }

  /** Returns the recommended products for the product page. */
  newDetailData(productId: Id): Observable<ProductDetailDataResult> {
    return this.http.get(readEndpoint`product/newDetailData`, {
      productId,
      ...cartCustomerParams(),
      ...currencyParams(),
    });
  }

  /** Returns the products for the page on the import duties of the European Union. */
  newEuThemeData(): Observable<EuThemeData> {
    return this.http.get(readEndpoint`product/newEuThemeData`, { ...cartCustomerParams(), ...currencyParams() });
  }

  /** Returns recommended products for a cart with these products. */
  newCartData(productIds: number[]): Observable<NewCartData> {
    return this.http.post(readEndpoint`product/newCartData`, productIds, {
      ...cartCustomerParams(),
      ...currencyParams(),
    });
  }

  /** Returns the data of the quick view. */
  smallDetail(productId: Id): Observable<SmallDetailResult | null> {
    return this.http.get(readEndpoint`product/smallDetail`, { productId, ...sessionParams() });
  }

  /** Returns delivery times, customers' photos, shipping discounts and the best-seller rank of a product. */
  newDetailOtherData(productId: Id, categoryId?: number): Observable<ProductDetailOtherDataResult> {
    const query = { productId, ...sessionParams(), categoryId, ...visitorParams() };
    return this.http.get(readEndpoint`product/newDetailOtherData`, query);
  }

  /** Returns a list page of products. Also sets the customer and the currency in `searchCond`. */
  list(searchCond: SearchCond): Observable<ProductListResult> {
    searchCond.customerId = ClientInfo.instance.getCartCustomerId();
    searchCond.currencyId = ClientInfo.instance.currencyId;
    return this.http.post(readEndpoint`product/list`, searchCond);
  }

  /** Requests a back-in-stock notice. Returns false after a success: it can't be requested again. */
  inStockNotice(productId: Id): Observable<ApiResult<boolean>> {
    return this.http.get(writeEndpoint`product/inStockNotice`, { ...customerParams(), productId });
  }

  /** Sends a question about a product to customer service. */
  requestMoreInformation(productId: Id, category: string, comments?: string): Observable<ApiResult | null> {
    const query = { ...customerParams(), productId, comments, category };
    return this.http.post(writeEndpoint`product/requestMoreInformation`, undefined, query);
  }

  unAvailableProductSimilar(
    request: SimilarProductsRequest,
  ): Observable<{ status: boolean; products?: ProductCard[] }> {
    return this.http.post(readEndpoint`product/unAvailableProductSimilar`, request);
  }

  /**
   * Returns products that look like an uploaded photo, or like a part of it.
   * @param key the server's key for the photo or the part
   * @param imgName name of the picture on the server
   * @param hostGraphKey for a part: the key of the whole photo
   * @param segmentationIndex index of the part, if the server has cropped it
   * @param sortType see `SORT_LABELS`
   * @param keyWord returns only products that match it
   */
  productImageSearch(
    key: string,
    page: number,
    imgName?: string,
    hostGraphKey?: string,
    segmentationIndex?: number,
    sortType?: number,
    keyWord?: string,
  ): Observable<ImageSearchResult | null> {
    const search = { imgName, hostGraphKey, segmentationIndex, sortType, keyWord };
    const query = { key, page, ...sessionParams(), ...search };
    return this.http.get(slow(readEndpoint`product/productImageSearch`), query);
  }

  /** Returns products that look like the picture at `url`. */
  productMasterImageSearch(url: string, page: number): Observable<{ page: PageData<ProductCard> }> {
    const query = { url, page, ...sessionParams() };
    return this.http.get(slow(readEndpoint`product/productMasterImageSearch`), query);
  }

  /** Equivalent to `getWishLists()`. */
  getWishIdNames(productId: Id): Observable<ApiResult<[number, string][]>> {
    return this.http.get(readEndpoint`product/getWishIdNames`, { productId, ...customerParams() });
  }

  /** Returns recommended products for a search with few results. `fewProductId`: from the response of `list()`. */
  loadTooFewResults(fewProductId: Id): Observable<ProductCard[]> {
    return this.http.get(withDefault(readEndpoint`product/tooFewResults`, []), { fewProductId, ...sessionParams() });
  }

  /**
   * Returns the matching products that the customer has bought. The response contains `reqNum`, to detect stale responses.
   */
  searchYouHaveBoughtTip(
    keyword: string,
    customerId: CustomerId,
    currencyId: number,
    reqNum: number,
  ): Observable<BoughtTips | null> {
    // the server decodes the keyword twice
    const query = { keyword: encodeURIComponent(keyword), customerId, currencyId, reqNum };
    return this.http.post(readEndpoint`product/searchYouHaveBoughtTip`, undefined, query);
  }

  getFeaturedReviews(productId: Id, currentPage: number): Observable<PageData<FeaturedReview>> {
    return this.http.get(listPageEndpoint`product/getFeaturedReviews`, { productId, currentPage });
  }

  /** Any state but 0 means that the page should offer to move the products to a wish list. */
  showAddWishList(customerId: CustomerId, productIds: number[]): Observable<ApiResult> {
    return this.http.post(readEndpoint`product/showAddWishList`, productIds, { customerId });
  }

  /**
   * Converts a product's size. State 20: `data` is a table of ring sizes. State 21: `data` is the size in inches. Any other
   * state: no conversion. `sizeEn`: the size in English.
   */
  toSizeOfGuide(productId: Id, size: string, sizeEn?: string): Observable<ApiResult<string | RingSizeTable>> {
    return this.http.get(readEndpoint`product/toSizeOfGuide`, { productId, size, sizeEn });
  }

  /**
   * Adds products that were removed from a wish list to the recycle bin. `productIds`: the `data` of the response to the
   * removal.
   */
  addRecycleBinWish(productIds: unknown, dirId: Id): Observable<unknown> {
    return this.http.post(writeEndpoint`product/addRecycleBinWish`, productIds, { ...customerParams(), dirId });
  }

  getRecycleBinCartProducts(page: number): Observable<PageData<ProductCard>> {
    return this.http.get(listPageEndpoint`product/getRecycleBinCartProducts`, { page, ...sessionParams() });
  }

  getRecycleBinWishProducts(page: number): Observable<PageData<ProductCard>> {
    return this.http.get(listPageEndpoint`product/getRecycleBinWishProducts`, { page, ...sessionParams() });
  }

  deleteCartRecycleBin(productIds: number[]): Observable<unknown> {
    return this.http.post(writeEndpoint`product/deleteCartRecycleBin`, productIds, customerParams());
  }

  deleteWishRecycleBin(productIds: number[]): Observable<unknown> {
    return this.http.post(writeEndpoint`product/deleteWishRecycleBin`, productIds, customerParams());
  }

  /** Returns a list page of the supplier ranking, with a banner. `sort`: 1 default ranking, 2 latest arrivals. */
  getBrandList(page: number, sort: number): Observable<ApiResult<BrandListResult>> {
    return this.http.get(slow(readEndpoint`product/getBrandList`), {
      ...customerParams(),
      page,
      sort,
      ...currencyParams(),
    });
  }

  getBrandsFavorite(page: number): Observable<PageData<SupplierInfo>> {
    return this.http.get(slow(listPageEndpoint`product/getBrandsFavorite`), {
      ...customerParams(),
      page,
      ...currencyParams(),
    });
  }

  addToBrandsFavorite(supplierId: number): Observable<unknown> {
    return this.http.get(writeEndpoint`product/addToBrandsFavorite`, { ...customerParams(), supplierId });
  }

  deleteBrandsFavorite(supplierIds: number[]): Observable<unknown> {
    return this.http.post(writeEndpoint`product/deleteBrandsFavorite`, supplierIds, customerParams());
  }

  /** Returns the wish lists that contain the product, as pairs of id and name. */
  getWishLists(productId: Id): Observable<ApiResult<[number, string][]>> {
    return this.http.get(readEndpoint`product/getWishLists`, { ...customerParams(), productId });
  }

  /** Returns a key for searching by this picture. Can be retried: that only creates another key. */
  uploadSimileSearchImg(url: string, fileName: string): Observable<ApiResult<string>> {
    return this.http.post(readEndpoint`product/uploadSimileSearchImg`, undefined, { url, fileName });
  }
}
