import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing, reading, withDefault, withoutErrorToast } from '../http/endpoint';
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
import { ApiResult, EMPTY_LIST_PAGE, PageData } from '../response-state';
import { SearchCond } from '../search/search-cond';
import { currencyParams, CustomerId, customerParams, Id, visitorParams } from './session-params';

@Injectable({ providedIn: 'root' })
export class IndexRest {
  private readonly http = inject(HttpService);

  /** Returns 1 if the phone is in Russia. */
  getIsRuCountry(): Observable<number> {
    return this.http.get(withoutErrorToast(reading`index/getIsRuCountry`), undefined, HttpService.TEST_TIMEOUT_SECONDS);
  }

  newHomeDataNoCustomer(): Observable<HomeGuestData | null> {
    return this.http.get(reading`index/newHomeDataNoCustomer`, visitorParams());
  }

  newHomeDataHavCustomer(): Observable<HomeCustomerData | null> {
    return this.http.get(withoutErrorToast(reading`index/newHomeDataHavCustomer`), {
      ...customerParams(),
      ...currencyParams(),
    });
  }

  newHomeData(): Observable<HomeData | null> {
    return this.http.get(reading`index/newHomeData`, { ...visitorParams(), ...customerParams(), ...currencyParams() });
  }

  otherHomeData(): Observable<HomeOtherData | null> {
    return this.http.get(reading`index/otherHomeData`, {
      ...visitorParams(),
      ...customerParams(),
      ...currencyParams(),
    });
  }

  likeCategoryName(): Observable<ApiResult<RecommendationCategory[]>> {
    return this.http.get(reading`index/likeCategoryName`, customerParams());
  }

  init(): Observable<InitialSearchSuggestions> {
    return this.http.get(withDefault(reading`index/init`, {}), customerParams());
  }

  getSiteByIp(): Observable<SiteByIpResult | null> {
    return this.http.get(withoutErrorToast(reading`index/getSiteByIp`));
  }

  recordForcedUpdateInfo(versionCode: string, customerId: CustomerId, platform: string): Observable<unknown> {
    return this.http.get(withoutErrorToast(changing`index/recordForcedUpdateInfo`), {
      versionCode,
      customerId,
      platform,
    });
  }

  /** Returns 0 for no update, 1 for a recommended or 2 for a required one. May be followed by "#" and the URL of the update. */
  checkUpdate(version: string): Observable<string | number> {
    return this.http.get(withoutErrorToast(reading`index/checkUpdate`), { version });
  }

  getIosRateUrl(): Observable<string> {
    return this.http.get(reading`index/getIosRateUrl`);
  }

  suggestion(keyword: string): Observable<Suggestion[] | null> {
    return this.http.post(reading`index/suggestion`, undefined, { keyword: encodeURIComponent(keyword) });
  }

  hotCategories(keyword: string): Observable<HotCategory[] | null> {
    return this.http.post(reading`index/hotCategories`, undefined, { keyword: encodeURIComponent(keyword) });
  }

  getNotification(): Observable<GlobalNotice[]> {
    return this.http.get(withoutErrorToast(withDefault(reading`index/getNotification`, [])), customerParams());
  }

  helpCenter(): Observable<HelpArticle[]> {
    return this.http.get(reading`index/helpCenter`, customerParams());
  }

  searchHelp(keyword?: string): Observable<HelpArticle[]> {
    return this.http.get(withDefault(reading`index/searchHelp`, []), { ...customerParams(), keyword });
  }

  /** Returns the target of the link that led the customer to install the app. */
  getDeepLinkUrl(): Observable<DeepLinkTarget | null> {
    return this.http.get(withoutErrorToast(reading`index/getDeepLinkUrl`));
  }

  updateDeepLinkUrlIsOpen(): Observable<unknown> {
    return this.http.post(withoutErrorToast(changing`index/updateDeepLinkUrlIsOpen`));
  }

  /** Returns a number whose bits are flags. */
  menuState(): Observable<number> {
    return this.http.get(withoutErrorToast(reading`index/menuState`));
  }

  promotionHome(): Observable<PromotionHomeData | null> {
    return this.http.get(reading`index/promotionHome`);
  }

  inspirProject(): Observable<InspirationProject[]> {
    return this.http.get(withDefault(reading`index/inspirProject`, []), customerParams());
  }

  inspirationList(
    keyword: string | undefined,
    tagId: number | undefined,
    categoryId: number | undefined,
    page: number,
  ): Observable<InspirationProjects> {
    return this.http.get(withDefault(reading`index/inspirationList`, EMPTY_LIST_PAGE), {
      ...customerParams(),
      keyword,
      tagId,
      categoryId,
      page,
    });
  }

  inspirationDetail(projectId: Id, currencyId: number): Observable<InspirationProjectDetail | null> {
    return this.http.get(reading`index/inspirationDetail`, { ...customerParams(), projectId, currencyId });
  }

  getDeepLinkToPage(currencyCode: string, url: string): Observable<DeepLinkTarget> {
    return this.http.get(reading`index/getDeepLinkToPage/${currencyCode}`, { url });
  }

  appLoginDataRecording(customerId: number, version: string, model: string): Observable<unknown> {
    return this.http.get(withoutErrorToast(changing`index/appLoginDataRecording`), { customerId, version, model });
  }

  getCouponIndex(): Observable<CouponIndexResult> {
    return this.http.get(withDefault(reading`index/getCouponIndex`, {}), customerParams());
  }

  jumpPage(url: string): Observable<SearchCond> {
    return this.http.get(reading`index/jumpPage`, { url });
  }

  newUserOther(): Observable<NewUserInfo | null> {
    return this.http.get(reading`index/newUserOther`, { ...customerParams(), ...currencyParams() });
  }

  getHotCategory(): Observable<ApiResult<HotCategoryTile[]>> {
    return this.http.get(reading`index/hotCategory`, currencyParams());
  }

  getNewCustomerProducts(page: number, newCustomerProducts: number[]): Observable<PageData<ProductCard>> {
    const endpoint = withDefault(reading`index/getNewCustomerProducts/${page}`, EMPTY_LIST_PAGE);
    return this.http.post(endpoint, newCustomerProducts, { ...customerParams(), ...currencyParams() });
  }

  jslogs(record: ErrorReport): Observable<unknown> {
    return this.http.post(withoutErrorToast(changing`index/jslogs`), record);
  }

  cancelMail(request: UnsubscribeRequest): Observable<ApiResult> {
    return this.http.post(changing`index/cancelMail`, request);
  }

  /** State 0 means that the customer must be asked for consent. `data` is a language code. */
  getPrivacyPolicyState(): Observable<ApiResult<string>> {
    return this.http.get(withoutErrorToast(reading`index/getPrivacyPolicyState`));
  }

  getPointTask(): Observable<ApiResult<PointTaskStatus>> {
    return this.http.get(reading`index/getPointTask`, customerParams());
  }

  /** Reports that a task for points was completed. State 0 means that the customer got points for it. */
  increasedPointTask(pointType: Id, orderId?: Id): Observable<ApiResult> {
    return this.http.get(withoutErrorToast(changing`index/increasedPointTask`), {
      ...customerParams(),
      pointType,
      orderId,
    });
  }

  /** Reports that a task for points was started. */
  addPointTask(pointType: Id): Observable<unknown> {
    return this.http.get(changing`index/addPointTask`, { ...customerParams(), pointType });
  }

  urlParse(url: string): Observable<ApiResult<SearchCond>> {
    return this.http.get(reading`index/urlParse`, { url });
  }

  videoList(): Observable<ApiResult<InspirationVideos>> {
    return this.http.get(reading`index/videoList`, customerParams());
  }

  /** Returns the new number of likes. */
  addInspProjectsLike(projectId: Id): Observable<ApiResult<number>> {
    return this.http.get(changing`index/addInspirationLike`, { ...customerParams(), projectId });
  }

  inspirationProjects(page: number): Observable<SavedInspirationList> {
    return this.http.get(reading`index/inspirationProjects`, { ...customerParams(), ...currencyParams(), page });
  }

  videoDetail(videoId: Id): Observable<InspirationVideoDetail | null> {
    return this.http.get(reading`index/videoDetail`, { ...customerParams(), ...currencyParams(), videoId });
  }

  redVideoDetail(videoId: Id): Observable<InspirationVideoDetail | null> {
    return this.http.get(reading`index/redVideoDetail`, { ...customerParams(), ...currencyParams(), videoId });
  }

  addFavoriteVideo(videoId: Id): Observable<ApiResult<{ add: boolean; count: number }>> {
    return this.http.get(changing`index/addFavoriteVideo`, { ...customerParams(), videoId });
  }

  removeInspirationLike(insProId: Id): Observable<ApiResult> {
    return this.http.get(changing`index/removeInspirationLike`, { ...customerParams(), insProId });
  }

  removeFavoriteVideo(videoId: Id): Observable<ApiResult> {
    return this.http.get(changing`index/removeFavoriteVideo`, { ...customerParams(), videoId });
  }

  findVideoFavorite(page: number): Observable<SavedInspirationList> {
    return this.http.get(reading`index/findVideoFavorite`, { ...customerParams(), ...currencyParams(), page });
  }
}
