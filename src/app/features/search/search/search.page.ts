import { Component, ElementRef, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ProductCard } from '../../../core/records/product-card';
import { HotCategory, InitialSearchSuggestions } from '../../../core/records/search';
import { IndexRest } from '../../../core/rest/index-rest';
import { AreaType } from '../../../core/search/area-type';
import { SearchCond } from '../../../core/search/search-cond';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { CommonUtils } from '../../../core/util/common-utils';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { CameraOpener } from '../../../shared/camera/camera-opener.service';
import { AnnounceDirective } from '../../../shared/directives/announce.directive';
import { BackService } from '../../../shared/navigation/back.service';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { RecordLoader } from '../../../shared/record-loader';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { BoughtProductComponent } from './bought-product.component';
import { SearchHistory } from './search-history';
import { SearchTips } from './search-tips';

const MAX_KEYWORD_LENGTH = 100;
const BEST_MATCH_SORT = 8;

/** Search by a keyword or an item number, with tips while the customer types. */
@Component({
  selector: 'app-search',
  imports: [AppSharedModule, BoughtProductComponent, IonContent, NotificationComponent, AnnounceDirective],
  providers: [SearchHistory, SearchTips],
  templateUrl: './search.page.html',
  styleUrl: './search.page.css',
})
export class SearchPage extends BasePage {
  readonly maxLength = MAX_KEYWORD_LENGTH;
  /** Untrimmed text in the search field. */
  keyword = '';

  /** Shown while the search field is empty. */
  readonly initialSuggestions = new RecordLoader<InitialSearchSuggestions>(() => this.indexRest.init());
  readonly history = inject(SearchHistory);
  readonly tips = inject(SearchTips);
  readonly camera = inject(CameraOpener);
  readonly backService = inject(BackService);

  @ViewChild('box') private readonly box?: ElementRef<HTMLInputElement>;

  /** Whether to search the second storefront. */
  private readonly isSelected: boolean;
  /** Type of the task that earns points for browsing the product list. */
  private readonly pointType?: string;
  private readonly indexRest = inject(IndexRest);
  private readonly productActions = inject(ProductActions);
  private isFirstVisit = true;

  constructor() {
    super();
    const query = inject(ActivatedRoute).snapshot.queryParamMap;
    this.isSelected = CommonUtils.isTrue(query.get('isSelected'));
    this.pointType = query.get('pointType') ?? undefined;
    this.onSessionChange(() => {
      this.initialSuggestions.load('session-changed');
      if (this.trimmedKeyword) this.tips.update(this.trimmedKeyword);
    });
  }

  ionViewWillEnter(): void {
    void this.history.load();
    this.initialSuggestions.load('refresh');
  }

  /** Focuses the search field on the first visit. Later the keyboard would cover the tips. */
  ionViewDidEnter(): void {
    if (this.isFirstVisit) this.box?.nativeElement.focus();
    this.isFirstVisit = false;
  }

  get trimmedKeyword(): string {
    return this.keyword.trim();
  }

  onInput(text: string): void {
    this.keyword = text;
    if (this.trimmedKeyword) this.tips.update(this.trimmedKeyword);
  }

  clear(box: HTMLInputElement): void {
    this.keyword = '';
    box.focus();
  }

  /** Opens the list of products that match the keyword. Adds the keyword to the history, and reports it to analytics. */
  searchProduct(keyword: string): void {
    if (!keyword.trim()) return;
    void this.history.add(keyword);
    this.analytics.logEvent('search', { search_term: keyword });
    this.openProductList({ keyword, areaType: AreaType.SearchArea, isSelected: this.isSelected });
  }

  /** Searches for the text in the search field, and tracks the tap. */
  searchByButton(): void {
    if (this.trimmedKeyword) this.track(TrackPosition.ClickTabsSearch);
    this.searchProduct(this.keyword);
  }

  /** Opens the products of a category, or only some of them, such as the best sellers. */
  openCategory({ id, name }: HotCategory, areaType: AreaType): void {
    this.openProductList({ areaType, categoryId: id, page: 1, sort: BEST_MATCH_SORT, title: name });
  }

  /** Opens the best sellers of a category that matches the text. */
  openMatch(category: HotCategory): void {
    this.openCategory(category, AreaType.BestSellers);
  }

  /** Opens all products of a category that is suggested while the search field is empty. */
  openHotCategory(category: HotCategory): void {
    this.openCategory(category, AreaType.NormalArea);
  }

  /** Opens the products on sale that match the text. */
  openClearance(): void {
    const { keyword } = this;
    this.openProductList({ areaType: AreaType.Promotion, page: 1, keyword, sort: BEST_MATCH_SORT, title: keyword });
  }

  /** Opens a product that the customer has bought before, and tracks the tap. */
  openBought(product: ProductCard): void {
    this.track(TrackPosition.HomeBought);
    this.productActions.open(product, TrackPosition.HomeBought);
  }

  private openProductList(query: Partial<SearchCond>): void {
    openPage(this.navCtrl, `/product-list/${Date.now()}`, {
      searchCond: JSON.stringify(query),
      position: TrackPosition.ClickTabsSearch,
      pointType: this.pointType,
    });
  }

  private track(position: TrackPosition): void {
    AppTracker.uploadTrackInfo({ customerId: this.clientInfo.customerId, position, type: TrackType.Click });
  }
}

/** Routes of the page. */
export const SearchPageModule: Routes = [{ path: '', component: SearchPage }];
