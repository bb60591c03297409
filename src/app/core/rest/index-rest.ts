import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { listPageEndpoint, readEndpoint, withDefault, withoutErrorToast, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import {
  InspirationProject,
  InspirationProjectDetail,
  InspirationProjects,
  InspirationVideoDetail,
  InspirationVideos,
  PointTaskStatus,
  SavedInspirationList,
} from '../records/discovery';
import { HelpArticle } from '../records/help';
import {
  HomeCustomerData,
  HomeData,
  HomeGuestData,
  HomeOtherData,
  PromotionHomeData,
  RecommendationCategory,
} from '../records/home';
import { HotCategoryTile, NewUserInfo } from '../records/new-user';
import { ProductCard } from '../records/product-card';
import { ErrorReport } from '../records/reports';
import { UnsubscribeRequest } from '../records/requests';
import { CouponIndexResult } from '../records/rewards';
import { HotCategory, InitialSearchSuggestions, Suggestion } from '../records/search';
import { GlobalNotice } from '../records/session';
import { DeepLinkTarget, SiteByIpResult } from '../records/start';
import { ApiResult, PageData } from '../response-state';
import { SearchCond } from '../search/search-cond';
import { currencyParams, CustomerId, customerParams, Id, sessionParams, visitorParams } from './session-params';

@Injectable({ providedIn: 'root' })
export class IndexRest {
  private readonly http = inject(HttpService);

  /** Returns 1 if the phone is in Russia. */
  getIsRuCountry(): Observable<number> {
    const endpoint = withoutErrorToast(readEndpoint`index/getIsRuCountry`);
    return this.http.get({ ...endpoint, timeoutMs: HttpService.TEST_TIMEOUT_SECONDS });
  }

  /** Returns the home banners for new arrivals, best sellers and jewellery. */
  newHomeDataNoCustomer(): Observable<HomeGuestData | null> {
    return this.http.get(readEndpoint`index/newHomeDataNoCustomer`, visitorParams());
  }

  /** Returns the offers for the customer, and the discount on which all prices depend. */
  newHomeDataHavCustomer(): Observable<HomeCustomerData | null> {
    return this.http.get(withoutErrorToast(readEndpoint`index/newHomeDataHavCustomer`), sessionParams());
  }

  /** Returns the main content of the home tab, such as banners and flash deals. */
  newHomeData(): Observable<HomeData | null> {
    return this.http.get(readEndpoint`index/newHomeData`, { ...visitorParams(), ...sessionParams() });
  }

  /** Returns the categories with recommendations, and the products that the customer has viewed last. */
  otherHomeData(): Observable<HomeOtherData | null> {
    return this.http.get(readEndpoint`index/otherHomeData`, { ...visitorParams(), ...sessionParams() });
  }

  likeCategoryName(): Observable<ApiResult<RecommendationCategory[]>> {
    return this.http.get(readEndpoint`index/likeCategoryName`, customerParams());
  }

  /** Returns the suggestions for an empty search field. */
  init(): Observable<InitialSearchSuggestions> {
    return this.http.get(withDefault(readEndpoint`index/init`, {}), customerParams());
  }

  /** Returns the language and currency for the IP address of the phone. */
  getSiteByIp(): Observable<SiteByIpResult | null> {
    return this.http.get(withoutErrorToast(readEndpoint`index/getSiteByIp`));
  }

  /** Reports that the customer has to update the app. `versionCode`: the installed version. */
  recordForcedUpdateInfo(versionCode: string, customerId: CustomerId, platform: string): Observable<unknown> {
    return this.http.get(withoutErrorToast(writeEndpoint`index/recordForcedUpdateInfo`), {
      versionCode,
      customerId,
      platform,
    });
  }

  /** Returns 0 for no update, 1 for a recommended or 2 for a required one, perhaps with "#" and the URL of the update. */
  checkUpdate(version: string): Observable<string | number> {
    return this.http.get(withoutErrorToast(readEndpoint`index/checkUpdate`), { version });
  }

  getIosRateUrl(): Observable<string> {
    return this.http.get(readEndpoint`index/getIosRateUrl`);
  }

  suggestion(keyword: string): Observable<Suggestion[] | null> {
    // the server decodes the keyword twice
    return this.http.post(readEndpoint`index/suggestion`, undefined, { keyword: encodeURIComponent(keyword) });
  }

  hotCategories(keyword: string): Observable<HotCategory[] | null> {
    // the server decodes the keyword twice
    return this.http.post(readEndpoint`index/hotCategories`, undefined, { keyword: encodeURIComponent(keyword) });
  }

  getNotification(): Observable<GlobalNotice[]> {
    return this.http.get(withoutErrorToast(withDefault(readEndpoint`index/getNotification`, [])), customerParams());
  }

  /** Returns the articles that the help centre shows before a search. */
  helpCenter(): Observable<HelpArticle[]> {
    return this.http.get(readEndpoint`index/helpCenter`, customerParams());
  }

  searchHelp(keyword?: string): Observable<HelpArticle[]> {
    return this.http.get(withDefault(readEndpoint`index/searchHelp`, []), { ...customerParams(), keyword });
  }

  /** Returns the target of the link that led the customer to install the app. */
  getDeepLinkUrl(): Observable<DeepLinkTarget | null> {
    return this.http.get(withoutErrorToast(readEndpoint`index/getDeepLinkUrl`));
  }

  /** Reports that the target of `getDeepLinkUrl()` was opened. */
  updateDeepLinkUrlIsOpen(): Observable<unknown> {
    return this.http.post(withoutErrorToast(writeEndpoint`index/updateDeepLinkUrlIsOpen`));
  }

  /** 2 and 3 mean that the side menu has an entry for free shipping. */
  menuState(): Observable<number> {
    return this.http.get(withoutErrorToast(readEndpoint`index/menuState`));
  }

  promotionHome(): Observable<PromotionHomeData | null> {
    return this.http.get(readEndpoint`index/promotionHome`);
  }

  inspirProject(): Observable<InspirationProject[]> {
    return this.http.get(withDefault(readEndpoint`index/inspirProject`, []), customerParams());
  }

  inspirationList(
    keyword: string | undefined,
    tagId: number | undefined,
    categoryId: number | undefined,
    page: number,
  ): Observable<InspirationProjects> {
    return this.http.get(listPageEndpoint`index/inspirationList`, {
      ...customerParams(),
      keyword,
      tagId,
      categoryId,
      page,
    });
  }

  inspirationDetail(projectId: Id, currencyId: number): Observable<InspirationProjectDetail | null> {
    return this.http.get(readEndpoint`index/inspirationDetail`, { ...customerParams(), projectId, currencyId });
  }

  /** Returns the target of an app link. */
  getDeepLinkToPage(currencyCode: string, url: string): Observable<DeepLinkTarget> {
    return this.http.get(readEndpoint`index/getDeepLinkToPage/${currencyCode}`, { url });
  }

  /** Reports the version of the app and the model of the phone. */
  appLoginDataRecording(customerId: number, version: string, model: string): Observable<unknown> {
    return this.http.get(withoutErrorToast(writeEndpoint`index/appLoginDataRecording`), { customerId, version, model });
  }

  /** Returns the coupons and discounts for all customers. */
  getCouponIndex(): Observable<CouponIndexResult> {
    return this.http.get(withDefault(readEndpoint`index/getCouponIndex`, {}), customerParams());
  }

  /** Returns the target of a link on the page with coupons and discounts. */
  jumpPage(url: string): Observable<SearchCond> {
    return this.http.get(readEndpoint`index/jumpPage`, { url });
  }

  /** Returns the benefits of a first order. */
  newUserOther(): Observable<NewUserInfo | null> {
    return this.http.get(readEndpoint`index/newUserOther`, sessionParams());
  }

  getHotCategory(): Observable<ApiResult<HotCategoryTile[]>> {
    return this.http.get(readEndpoint`index/hotCategory`, currencyParams());
  }

  /** Returns a list page of the products that `newUserOther()` recommends by their ids. */
  getNewCustomerProducts(page: number, newCustomerProducts: number[]): Observable<PageData<ProductCard>> {
    const endpoint = listPageEndpoint`index/getNewCustomerProducts/${page}`;
    return this.http.post(endpoint, newCustomerProducts, sessionParams());
  }

  jslogs(record: ErrorReport): Observable<unknown> {
    return this.http.post(withoutErrorToast(writeEndpoint`index/jslogs`), record);
  }

  cancelMail(request: UnsubscribeRequest): Observable<ApiResult> {
    return this.http.post(writeEndpoint`index/cancelMail`, request);
  }

  /** State 0 means that the customer must be asked for consent to cookies. `data`: the language in which to ask. */
  getPrivacyPolicyState(): Observable<ApiResult<string>> {
    return this.http.get(withoutErrorToast(readEndpoint`index/getPrivacyPolicyState`));
  }

  getPointTask(): Observable<ApiResult<PointTaskStatus>> {
    return this.http.get(readEndpoint`index/getPointTask`, customerParams());
  }

  /** Reports that a task for points was completed. State 0 means that the customer got points for it. */
  increasedPointTask(pointType: Id, orderId?: Id): Observable<ApiResult> {
    return this.http.get(withoutErrorToast(writeEndpoint`index/increasedPointTask`), {
      ...customerParams(),
      pointType,
      orderId,
    });
  }

  /** Reports that a task for points was started. */
  addPointTask(pointType: Id): Observable<unknown> {
    return this.http.get(writeEndpoint`index/addPointTask`, { ...customerParams(), pointType });
  }

  /** Returns the target of a link in a push message. */
  urlParse(url: string): Observable<ApiResult<SearchCond>> {
    return this.http.get(readEndpoint`index/urlParse`, { url });
  }

  videoList(): Observable<ApiResult<InspirationVideos>> {
    return this.http.get(readEndpoint`index/videoList`, customerParams());
  }

  /** Saves a project for the customer. Returns its new number of likes. */
  addInspProjectsLike(projectId: Id): Observable<ApiResult<number>> {
    return this.http.get(writeEndpoint`index/addInspirationLike`, { ...customerParams(), projectId });
  }

  /** Returns the projects that the customer has saved. */
  inspirationProjects(page: number): Observable<SavedInspirationList> {
    return this.http.get(readEndpoint`index/inspirationProjects`, { ...sessionParams(), page });
  }

  videoDetail(videoId: Id): Observable<InspirationVideoDetail | null> {
    return this.http.get(readEndpoint`index/videoDetail`, { ...sessionParams(), videoId });
  }

  /** Replaces `videoDetail()` for videos of the type `VideoType.Red`. */
  redVideoDetail(videoId: Id): Observable<InspirationVideoDetail | null> {
    return this.http.get(readEndpoint`index/redVideoDetail`, { ...sessionParams(), videoId });
  }

  /** Saves a video for the customer. Returns whether it is saved now, and its new number of likes. */
  addFavoriteVideo(videoId: Id): Observable<ApiResult<{ add: boolean; count: number }>> {
    return this.http.get(writeEndpoint`index/addFavoriteVideo`, { ...customerParams(), videoId });
  }

  removeInspirationLike(insProId: Id): Observable<ApiResult> {
    return this.http.get(writeEndpoint`index/removeInspirationLike`, { ...customerParams(), insProId });
  }

  removeFavoriteVideo(videoId: Id): Observable<ApiResult> {
    return this.http.get(writeEndpoint`index/removeFavoriteVideo`, { ...customerParams(), videoId });
  }

  findVideoFavorite(page: number): Observable<SavedInspirationList> {
    return this.http.get(readEndpoint`index/findVideoFavorite`, { ...sessionParams(), page });
  }
}
