import { Component, ElementRef, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ProductCard } from '../../../core/records/product-card';
import { HotCategory, SearchStart } from '../../../core/records/search';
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
import { SayDirective } from '../../../shared/directives/say.directive';
import { Loaded } from '../../../shared/loaded';
import { BackService } from '../../../shared/navigation/back.service';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { ProductActions } from '../../catalogue/pieces/product-actions.service';
import { BoughtProductComponent } from './bought-product.component';
import { SearchHistory } from './search-history';
import { SearchTips } from './search-tips';

const LENGTH = 100;
const BEST_MATCH = 8;

/** Finds products by a word or a code. It offers what was searched for before, and tips while the customer types. */
@Component({
  selector: 'app-search',
  imports: [AppSharedModule, BoughtProductComponent, IonContent, NotificationComponent, SayDirective],
  providers: [SearchHistory, SearchTips],
  templateUrl: './search.page.html',
  styleUrl: './search.page.css',
})
export class SearchPage extends BasePage {
  readonly maxLength = LENGTH;
  /** What is typed, with its blanks. */
  keyword = '';

  /** Ideas for who has typed nothing yet. */
  readonly start = new Loaded<SearchStart>(() => this.indexRest.init());
  readonly history = inject(SearchHistory);
  readonly tips = inject(SearchTips);
  readonly camera = inject(CameraOpener);
  readonly backService = inject(BackService);

  @ViewChild('box') private readonly box?: ElementRef<HTMLInputElement>;

  /** Search of the second storefront. */
  private readonly isSelected: boolean;
  /** Browsing task that goes on in the list found. */
  private readonly pointType?: string;
  private readonly indexRest = inject(IndexRest);
  private readonly actions = inject(ProductActions);
  private isNew = true;

  constructor() {
    super();
    const query = inject(ActivatedRoute).snapshot.queryParamMap;
    this.isSelected = CommonUtils.isTrue(query.get('isSelected'));
    this.pointType = query.get('pointType') ?? undefined;
    this.followAsker(() => {
      this.start.load('somebody else');
      if (this.typed) this.tips.ask(this.typed);
    });
  }

  ionViewWillEnter(): void {
    void this.history.read();
    this.start.load('in sight');
  }

  ionViewDidEnter(): void {
    // whoever comes back from a list looks for another row, and not for the keyboard
    if (this.isNew) this.box?.nativeElement.focus();
    this.isNew = false;
  }

  get typed(): string {
    return this.keyword.trim();
  }

  type(text: string): void {
    this.keyword = text;
    if (this.typed) this.tips.ask(this.typed);
  }

  clear(box: HTMLInputElement): void {
    this.keyword = '';
    box.focus();
  }

  /** The keyboard's search key, and whatever else holds a keyword. */
  searchProduct(keyword: string): void {
    if (!keyword.trim()) return;
    void this.history.add(keyword);
    this.analytics.logEvent('search', { search_term: keyword });
    this.openList({ keyword, areaType: AreaType.SearchArea, isSelected: this.isSelected });
  }

  searchByButton(): void {
    if (this.typed) this.track(TrackPosition.ClickTabsSearch);
    this.searchProduct(this.keyword);
  }

  openCategory({ id, name }: HotCategory, areaType: AreaType): void {
    this.openList({ areaType, categoryId: id, page: 1, sort: BEST_MATCH, title: name });
  }

  openMatch(category: HotCategory): void {
    this.openCategory(category, AreaType.BestSellers);
  }

  openHotCategory(category: HotCategory): void {
    this.openCategory(category, AreaType.NormalArea);
  }

  openClearance(): void {
    const { keyword } = this;
    this.openList({ areaType: AreaType.Promotion, page: 1, keyword, sort: BEST_MATCH, title: keyword });
  }

  openBought(product: ProductCard): void {
    this.track(TrackPosition.HomeBought);
    this.actions.open(product, TrackPosition.HomeBought);
  }

  private openList(cond: Partial<SearchCond>): void {
    openPage(this.navCtrl, `/product-list/${Date.now()}`, {
      searchCond: JSON.stringify(cond),
      position: TrackPosition.ClickTabsSearch,
      pointType: this.pointType,
    });
  }

  private track(position: TrackPosition): void {
    AppTracker.uploadTrackInfo({ customerId: this.clientInfo.customerId, position, type: TrackType.Click });
  }
}

export const SearchPageModule: Routes = [{ path: '', component: SearchPage }];
