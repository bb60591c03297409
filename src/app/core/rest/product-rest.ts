import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing, orNothing, reading } from '../http/endpoint';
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
import { ApiResult, NO_ROWS, PageData } from '../response-state';
import { SearchCond } from '../search/search-cond';
import { ClientInfo } from '../session/client-info';
import { currency, customer, CustomerId, Id, owner, visitor } from './session-values';

const SLOW = HttpService.TIMEOUT_SECONDS;

@Injectable({ providedIn: 'root' })
export class ProductRest {
  private readonly http = inject(HttpService);

  alsolike(page: number, categoryId: number): Observable<PageData<ProductCard>> {
    const query = { ...customer(), ...currency(), categoryId };
    return this.http.post(orNothing(reading`product/loadHomeAlsolike/${page}`, NO_ROWS), undefined, query, SLOW);
  }

  getRecentlyVieweds(customerId: CustomerId, currencyId: number): Observable<ProductCard[]> {
    return this.http.get(orNothing(reading`product/getRecentlyVieweds`, []), { customerId, currencyId });
  }

  /** Answers the product codes in the texts that the shop doesn't know. */
  checkOtherMaterials(materialTexts: string[]): Observable<ApiResult<string[]>> {
    return this.http.post(reading`product/checkOtherMaterials`, materialTexts, customer());
  }

  /** `anonymous` is 1 or 0. */
  saveImage(productId: Id, customerId: CustomerId, anonymous: number, images: CustomerPhoto[]): Observable<ApiResult> {
    return this.http.post(changing`product/saveImageList`, images, { productId, customerId, anonymous }, SLOW);
  }

  questionProducts(productId: Id, currentPage: number): Observable<PageData<ProductQuestion>> {
    return this.http.get(orNothing(reading`product/getQuestionList`, NO_ROWS), { productId, currentPage });
  }

  /** Answers the new number of likes, 0 when the customer had liked the photo already. */
  saveLikeCount(customerImageId: Id): Observable<ApiResult<number>> {
    return this.http.get(changing`product/saveLikeImage`, { ...customer(), customerImageId });
  }

  imageProducts(productId: Id, currentPage: number): Observable<PageData<CustomerImage>> {
    return this.http.get(orNothing(reading`product/getImageList`, NO_ROWS), { currentPage, productId, ...customer() });
  }

  /** `rePid` is the removed product that this one replaces, `isReplaceProduct` 1 for a substitute in an order. */
  newDetail(productId: Id, areaType: number, rePid: number, isReplaceProduct: 0 | 1): Observable<ProductDetailResult> {
    const query = { ...customer(), ...currency(), areaType, rePid, isReplaceProduct };
    return this.http.get(reading`product/newDetail/${productId}`, query);
  }

  /** `type` says which row of choices the customer chose from. */
  componentProducts(productId: Id, type: number): Observable<ComponentProductsResult> {
    return this.http.get(reading`product/componentProducts`, { productId, ...customer(), ...currency(), type });
  }

  newDetailOther(
    productId: Id,
    areaType: number,
    rePid: number,
    isReplaceProduct: 0 | 1,
  ): Observable<ProductDetailOtherResult> {
    const query = { ...customer(), ...currency(), areaType, rePid, isReplaceProduct };
    return this.http.get(reading`product/newDetailOther/${productId}`, query);
  }

  newDetailData(productId: Id): Observable<ProductDetailDataResult> {
    return this.http.get(reading`product/newDetailData`, { productId, ...owner(), ...currency() });
  }

  newEuThemeData(): Observable<EuThemeData> {
    return this.http.get(reading`product/newEuThemeData`, { ...owner(), ...currency() });
  }

  newCartData(productIds: number[]): Observable<NewCartData> {
    return this.http.post(reading`product/newCartData`, productIds, { ...owner(), ...currency() });
  }

  smallDetail(productId: Id): Observable<SmallDetailResult | null> {
    return this.http.get(reading`product/smallDetail`, { productId, ...customer(), ...currency() });
  }

  newDetailOtherData(productId: Id, categoryId?: number): Observable<ProductDetailOtherDataResult> {
    const query = { productId, ...customer(), ...currency(), categoryId, ...visitor() };
    return this.http.get(reading`product/newDetailOtherData`, query);
  }

  /** Writes who is asking into the caller's condition. */
  list(searchCond: SearchCond): Observable<ProductListResult> {
    searchCond.customerId = ClientInfo.instance.getCartCustomerId();
    searchCond.currencyId = ClientInfo.instance.currencyId;
    return this.http.post(reading`product/list`, searchCond);
  }

  /** Answers whether the customer can still ask for a notice. */
  inStockNotice(productId: Id): Observable<ApiResult<boolean>> {
    return this.http.get(changing`product/inStockNotice`, { ...customer(), productId });
  }

  requestMoreInformation(productId: Id, category: string, comments?: string): Observable<ApiResult | null> {
    const query = { ...customer(), productId, comments, category };
    return this.http.post(changing`product/requestMoreInformation`, undefined, query);
  }

  unAvailableProductSimilar(
    request: SimilarProductsRequest,
  ): Observable<{ status: boolean; products?: ProductCard[] }> {
    return this.http.post(reading`product/unAvailableProductSimilar`, request);
  }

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
    const query = { key, page, ...customer(), ...currency(), ...search };
    return this.http.get(reading`product/productImageSearch`, query, SLOW);
  }

  productMasterImageSearch(url: string, page: number): Observable<{ page: PageData<ProductCard> }> {
    const query = { url, page, ...customer(), ...currency() };
    return this.http.get(reading`product/productMasterImageSearch`, query, SLOW);
  }

  /** Wish lists that hold the product: pairs of id and name. */
  getWishIdNames(productId: Id): Observable<ApiResult<[number, string][]>> {
    return this.http.get(reading`product/getWishIdNames`, { productId, ...customer() });
  }

  loadTooFewResults(fewProductId: Id): Observable<ProductCard[]> {
    return this.http.get(orNothing(reading`product/tooFewResults`, []), { fewProductId, ...customer(), ...currency() });
  }

  /** Echoes `reqNum`, so that the page can tell a late answer. */
  searchYouHaveBoughtTip(
    keyword: string,
    customerId: CustomerId,
    currencyId: number,
    reqNum: number,
  ): Observable<BoughtTips | null> {
    const query = { keyword: encodeURIComponent(keyword), customerId, currencyId, reqNum };
    return this.http.post(reading`product/searchYouHaveBoughtTip`, undefined, query);
  }

  getFeaturedReviews(productId: Id, currentPage: number): Observable<PageData<FeaturedReview>> {
    return this.http.get(orNothing(reading`product/getFeaturedReviews`, NO_ROWS), { productId, currentPage });
  }

  /** Any state but 0 offers to move the products to a wish list. */
  showAddWishList(customerId: CustomerId, productIds: number[]): Observable<ApiResult> {
    return this.http.post(reading`product/showAddWishList`, productIds, { customerId });
  }

  /** State 20: a table of sizes in `data`; 21: a text; any other: the product has neither. */
  toSizeOfGuide(productId: Id, size: string, sizeEn?: string): Observable<ApiResult<string | RingSizeTable>> {
    return this.http.get(reading`product/toSizeOfGuide`, { productId, size, sizeEn });
  }

  addRecycleBinWish(productIds: unknown, dirId: Id): Observable<unknown> {
    return this.http.post(changing`product/addRecycleBinWish`, productIds, { ...customer(), dirId });
  }

  getRecycleBinCartProducts(page: number): Observable<PageData<ProductCard>> {
    return this.http.get(orNothing(reading`product/getRecycleBinCartProducts`, NO_ROWS), {
      page,
      ...customer(),
      ...currency(),
    });
  }

  getRecycleBinWishProducts(page: number): Observable<PageData<ProductCard>> {
    return this.http.get(orNothing(reading`product/getRecycleBinWishProducts`, NO_ROWS), {
      page,
      ...customer(),
      ...currency(),
    });
  }

  deleteCartRecycleBin(productIds: number[]): Observable<unknown> {
    return this.http.post(changing`product/deleteCartRecycleBin`, productIds, customer());
  }

  deleteWishRecycleBin(productIds: number[]): Observable<unknown> {
    return this.http.post(changing`product/deleteWishRecycleBin`, productIds, customer());
  }

  getBrandList(page: number, sort: number): Observable<ApiResult<BrandListResult>> {
    return this.http.get(reading`product/getBrandList`, { ...customer(), page, sort, ...currency() }, SLOW);
  }

  getBrandsFavorite(page: number): Observable<PageData<SupplierInfo>> {
    return this.http.get(
      orNothing(reading`product/getBrandsFavorite`, NO_ROWS),
      { ...customer(), page, ...currency() },
      SLOW,
    );
  }

  addToBrandsFavorite(supplierId: number): Observable<unknown> {
    return this.http.get(changing`product/addToBrandsFavorite`, { ...customer(), supplierId });
  }

  deleteBrandsFavorite(supplierIds: number[]): Observable<unknown> {
    return this.http.post(changing`product/deleteBrandsFavorite`, supplierIds, customer());
  }

  /** Wish lists that hold the product: pairs of id and name. */
  getWishLists(productId: Id): Observable<ApiResult<[number, string][]>> {
    return this.http.get(reading`product/getWishLists`, { ...customer(), productId });
  }

  /** Answers the key under which to search for a picture. Another key for the same picture does no harm. */
  uploadSimileSearchImg(url: string, fileName: string): Observable<ApiResult<string>> {
    return this.http.post(reading`product/uploadSimileSearchImg`, undefined, { url, fileName });
  }
}
