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

/** The places of a best-seller list that carry a number. */
const MAX_SHOWN_RANK = 200;

const AD_POSITIONS: Partial<Record<AreaType, TrackPosition>> = {
  [AreaType.BestSellers]: TrackPosition.LISTBANNER_Bes,
  [AreaType.NewArrivals]: TrackPosition.LISTBANNER_New,
  [AreaType.MixProducts]: TrackPosition.LISTBANNER_Mix,
  [AreaType.Promotion]: TrackPosition.LISTBANNER_Pro,
  [AreaType.Small_Lot]: TrackPosition.LISTBANNER_Sma,
  [AreaType.Closeout]: TrackPosition.LISTBANNER_Clo,
};

/** Draws the `ProductFeed` of its page: tools, filters, products, and how it goes on. It stands in the page's content. */
@Component({
  selector: 'app-product-feed',
  imports: [AppSharedModule, LazyImageDirective, ListToolsComponent, ProductsComponent, RowPartDirective],
  templateUrl: './product-feed.component.html',
  styleUrl: './product-feed.component.css',
})
export class ProductFeedComponent {
  /** Where the customer came from: travels on to the product page. */
  @Input() position?: TrackPosition;
  /** List of the second storefront. */
  @Input() isSelected = false;
  /** Confirms adding to the cart with a toast, where no cart icon is in sight. */
  @Input({ transform: booleanAttribute }) byToast = false;

  readonly feed = inject(ProductFeed);
  readonly clientInfo = ClientInfo.instance;
  readonly isAd = isAd;
  readonly rank = ({ rankIndex }: ProductCard) => (rankIndex! <= MAX_SHOWN_RANK ? rankIndex : undefined);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly actions = inject(ProductActions);
  private readonly navCtrl = inject(NavController);
  private readonly handOver = inject(PageArguments);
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

  /** An empty list keeps them as the way out of a filter that has no chip. */
  get hasTools(): boolean {
    return !this.feed.hasFailed && (!this.feed.pager.isEmpty || this.isFiltered);
  }

  get isRanking(): boolean {
    return isRanking(this.feed.searchCond);
  }

  get filters(): RemovableFilter[] {
    return removableFilters(this.feed.searchCond);
  }

  changeSort(code: number): void {
    this.feed.searchCond.sort = code;
    this.feed.reload('replace');
  }

  toFilter(): void {
    const visit = this.feed.createFilterArguments(this.isSelected);
    if (visit) openPage(this.navCtrl, 'filter', { visit: this.handOver.store(visit) });
  }

  remove(filter: RemovableFilter): void {
    filter.remove();
    this.feed.reload('replace');
  }

  open(row: FeedRow): void {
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

  openAd({ cond }: PlacedAd): void {
    const position = AD_POSITIONS[this.feed.searchCond.areaType ?? 0] ?? TrackPosition.None;
    AppTracker.uploadTrackInfo({ customerId: this.clientInfo.customerId, position, type: TrackType.Click });
    SearchCond.toCondPage({ navCtrl: this.navCtrl }, cond, { position });
  }

  /** A page under the filter screen can't scroll: it does when it is seen again. */
  scrollToTop(): void {
    const content = this.element.closest('ion-content')!;
    const onSeen = new IntersectionObserver(([{ isIntersecting }]) => {
      if (!isIntersecting) return;
      onSeen.disconnect();
      void content.scrollToTop();
    });
    onSeen.observe(content);
  }
}
