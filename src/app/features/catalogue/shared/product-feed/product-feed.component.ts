import { booleanAttribute, Component, ElementRef, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PageArguments } from '../../../../core/page-arguments';
import { ProductCard } from '../../../../core/records/product-card';
import { AreaType } from '../../../../core/search/area-type';
import { SearchCond } from '../../../../core/search/search-cond';
import { ClientInfo } from '../../../../core/session/client-info';
import { AnalyticsAdapter } from '../../../../core/tracking/analytics-adapter';
import { AppTracker } from '../../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../../core/tracking/codes';
import { openPage } from '../../../../core/util/open-page';
import { AppSharedModule } from '../../../../shared/app-shared';
import { LazyImageDirective } from '../../../../shared/directives/lazy-image.directive';
import { ProductActions } from '../product-actions.service';
import { ListToolsComponent } from '../products/list-tools.component';
import { ProductsComponent } from '../products/products.component';
import { RowPartDirective } from '../products/row-part.directive';
import { FeedRow, isAd, PlacedAd } from './feed-ads';
import { isFiltered, isRanking, sortCodes } from './feed-query';
import { RemovableFilter, removableFilters } from './filter-chips';
import { ProductFeed } from './product-feed';

const MAX_SHOWN_RANK = 200;

const AD_POSITIONS: Partial<Record<AreaType, TrackPosition>> = {
  [AreaType.BestSellers]: TrackPosition.LISTBANNER_Bes,
  [AreaType.NewArrivals]: TrackPosition.LISTBANNER_New,
  [AreaType.MixProducts]: TrackPosition.LISTBANNER_Mix,
  [AreaType.Promotion]: TrackPosition.LISTBANNER_Pro,
  [AreaType.Small_Lot]: TrackPosition.LISTBANNER_Sma,
  [AreaType.Closeout]: TrackPosition.LISTBANNER_Clo,
};

/** Shows the `ProductFeed` of its page. Place it in the scrolled content of the page. */
@Component({
  selector: 'app-product-feed',
  imports: [AppSharedModule, LazyImageDirective, ListToolsComponent, ProductsComponent, RowPartDirective],
  templateUrl: './product-feed.component.html',
  styleUrl: './product-feed.component.css',
})
export class ProductFeedComponent {
  /** Where the customer came from, for tracking. */
  @Input() position?: TrackPosition;
  /** Confirms adding to the cart with a toast. For pages without a cart icon. */
  @Input({ transform: booleanAttribute }) confirmByToast = false;

  readonly feed = inject(ProductFeed);
  readonly clientInfo = ClientInfo.instance;
  readonly isAd = isAd;
  /** Returns the rank of a product, or undefined beyond `MAX_SHOWN_RANK`. */
  readonly rank = ({ rankIndex }: ProductCard) => (rankIndex! <= MAX_SHOWN_RANK ? rankIndex : undefined);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly actions = inject(ProductActions);
  private readonly navCtrl = inject(NavController);
  private readonly pageArguments = inject(PageArguments);
  private readonly analytics = new AnalyticsAdapter();

  constructor() {
    this.feed.onListChange = () => this.scrollToTop();
  }

  get isGrid(): boolean {
    return this.clientInfo.listMode === 1;
  }

  get sortCodes(): number[] {
    return sortCodes(this.feed.searchCond);
  }

  get isFiltered(): boolean {
    return isFiltered(this.feed.searchCond);
  }

  /** Whether the toolbar is shown. An empty list keeps it if filters are set, so that the customer can remove them. */
  get hasTools(): boolean {
    return !this.feed.hasFailed && (!this.feed.pager.isEmpty || this.isFiltered || !!this.filters.length);
  }

  get isRanking(): boolean {
    return isRanking(this.feed.searchCond);
  }

  get filters(): RemovableFilter[] {
    return removableFilters(this.feed.searchCond);
  }

  changeSort(code: number): void {
    this.feed.searchCond.sort = code;
    this.feed.reload('first-load');
  }

  /** Opens the filter screen, unless there is nothing to filter by. */
  toFilter(): void {
    const filterArguments = this.feed.createFilterArguments();
    // `visit` is the key by which the filter screen finds the arguments
    if (filterArguments) openPage(this.navCtrl, 'filter', { visit: this.pageArguments.store(filterArguments) });
  }

  removeFilter(filter: RemovableFilter): void {
    filter.remove();
    this.feed.reload('first-load');
  }

  /** Opens a product, and reports the choice to analytics. `row` must not be an advertisement. */
  openProduct(row: FeedRow): void {
    const product = row as ProductCard;
    const { lang } = this.clientInfo;
    const { categoryId } = this.feed.searchCond;
    this.analytics.logEvent('select_item', {
      item_id: product.base.code + (lang === 'en' ? '' : lang),
      item_list_name: this.feed.itemListName,
      ...(categoryId && { item_list_id: categoryId }),
    });
    this.actions.open(product, this.position);
  }

  /** Opens the target of an advertisement, and tracks the tap. */
  openAd({ cond }: PlacedAd): void {
    const position = AD_POSITIONS[this.feed.searchCond.areaType ?? 0] ?? TrackPosition.None;
    AppTracker.uploadTrackInfo({ customerId: this.clientInfo.customerId, position, type: TrackType.Click });
    SearchCond.toCondPage({ navCtrl: this.navCtrl }, cond, { position });
  }

  /** Scrolls to the top. If the filter screen hides the page, waits until it is visible again: a hidden page can't scroll. */
  scrollToTop(): void {
    const content = this.element.closest('ion-content')!;
    const observer = new IntersectionObserver(([{ isIntersecting }]) => {
      if (!isIntersecting) return;
      observer.disconnect();
      void content.scrollToTop();
    });
    observer.observe(content);
  }
}
