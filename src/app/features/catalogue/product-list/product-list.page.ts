import { Component, inject, OnInit } from '@angular/core';
import { ActivatedRoute, Router, Routes } from '@angular/router';
import { PageArguments } from '../../../core/page-arguments';
import { CategoryItem } from '../../../core/records/category';
import { ProductCard } from '../../../core/records/product-card';
import { ProductListResult } from '../../../core/records/product-list';
import { EMPTY_LIST_PAGE } from '../../../core/response-state';
import { CategoryRest } from '../../../core/rest/category-rest';
import { ProductRest } from '../../../core/rest/product-rest';
import { AreaType } from '../../../core/search/area-type';
import { SearchCond } from '../../../core/search/search-cond';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { CommonUtils } from '../../../core/util/common-utils';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { FloatingButtonsComponent } from '../../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../../shared/floating-buttons/page-buttons.directive';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { PointTaskComponent } from '../../../shared/point-task/point-task.component';
import { RecordLoader } from '../../../shared/record-loader';
import { LatestRequest } from '../../../shared/request-guards';
import { TileNameComponent } from '../../../shared/tile-name/tile-name.component';
import { FeedHeadComponent } from '../shared/product-feed/feed-head.component';
import { NoResultComponent } from '../shared/product-feed/no-result.component';
import { ProductFeed } from '../shared/product-feed/product-feed';
import { ProductFeedComponent } from '../shared/product-feed/product-feed.component';
import { ProductListGridComponent } from '../shared/product-grid/product-list-grid.component';

/** A search with fewer products also shows recommendations. */
const FEW_RESULTS_LIMIT = 20;

const NEWEST_FIRST_IN_JAPANESE = [AreaType.FixedPriceDeals, AreaType.FixedPriceDeals3];
const NEWEST_SORT = 4;

/** Page with a product list of any kind: a search, a category, a sale or a supplier. */
@Component({
  selector: 'app-product-list',
  imports: [
    ...PAGE_IMPORTS,
    FeedHeadComponent,
    FloatingButtonsComponent,
    LazyImageDirective,
    NoResultComponent,
    PageButtonsDirective,
    PointTaskComponent,
    TileNameComponent,
    ProductFeedComponent,
    ProductListGridComponent,
  ],
  providers: [ProductFeed],
  templateUrl: './product-list.page.html',
  styleUrl: './product-list.page.css',
})
export class ProductListPage extends BasePage implements OnInit {
  readonly feed = inject(ProductFeed);

  /** Whether to show the second storefront. */
  readonly isSelected: boolean;
  /** Where the customer came from, for tracking. */
  readonly position?: TrackPosition;
  /** Search text as typed, before any correction. */
  readonly orKeyWord?: string;
  /** Whether the previous page already knows that the search has no results. */
  readonly isSearchNoResult: boolean;
  /** Description of the brand. */
  readonly brandListContent?: string;
  /** Categories above the list, to which the customer can switch. */
  brotherCats: CategoryItem[];
  /** Type of the task that earns points for browsing the list. */
  pointType?: string;

  private readonly router = inject(Router);
  private readonly productRest = inject(ProductRest);
  private readonly categoryRest = inject(CategoryRest);
  private readonly latestCategories = new LatestRequest();
  /** Id from the server, to request `suggestions`. */
  private fewProductId?: number;
  /** Recommendations for a search with few results. */
  readonly suggestions = new RecordLoader(() => this.productRest.loadTooFewResults(this.fewProductId!));
  /** Whether the page is visible and its transition has ended. */
  private isActive = false;
  /** The only result, to be opened in place of the list. */
  private onlyResult?: ProductCard;

  constructor() {
    super();
    const route = inject(ActivatedRoute).snapshot.queryParamMap;
    const query = readQuery(route.get('searchCond'));
    this.isSelected = CommonUtils.isTrue(route.get('isSelected'));
    this.position = Number(route.get('position')) || undefined;
    this.pointType = route.get('pointType') ?? undefined;
    this.isSearchNoResult = CommonUtils.isTrue(route.get('isSearchNoResult'));
    if (this.isSearchNoResult) query.keyword = route.get('keyword') ?? undefined;
    this.orKeyWord = query.keyword;
    if (query.keyword) query.oldKeyword = query.keyword;
    this.brandListContent = query.content;
    this.brotherCats = moveCurrentFirst(inject(PageArguments).find<CategoryItem[]>(route.get('brotherCats')), query);
    if (this.clientInfo.lang === 'jp' && NEWEST_FIRST_IN_JAPANESE.includes(query.areaType ?? 0))
      query.sort = NEWEST_SORT;
    this.feed.onFirstPage = (response) => this.onFirstPage(response);
    this.feed.setQuery(query, route.get('name') ?? undefined);
  }

  ngOnInit(): void {
    this.feed.reload('first-load');
  }

  ionViewDidEnter(): void {
    this.isActive = true;
    this.openOnlyResult();
  }

  /** Ends the task that earns points, unless the customer opens a product or the filter screen. */
  ionViewWillLeave(): void {
    this.isActive = false;
    if (!/^\/(product\/detail|filter)\b/.test(this.router.url)) this.pointType = undefined;
  }

  get noResult(): boolean {
    return this.isSearchNoResult || this.feed.pager.isEmpty;
  }

  /** Search text as corrected by the server, if it has results. */
  get correctWord(): string | undefined {
    return this.feed.pager.rows.length ? this.feed.productPageInfo?.correctWord : undefined;
  }

  get resultCount(): number {
    return this.feed.productPageInfo?.page?.total ?? 0;
  }

  /** Reloads the list with the server's correction of the search text. */
  toSearchResults(): void {
    const { searchCond } = this.feed;
    searchCond.keyword = searchCond.correctWord = this.correctWord;
    this.feed.reload('first-load');
  }

  /**
   * Shows the products of another category on this page. In the second storefront, first loads the subcategories of this
   * category, if it has any, to replace the categories above the list. If that fails, the page stays as it is.
   */
  tosubPage(category: CategoryItem): void {
    this.latestCategories.cancel();
    if (!this.isSelected || category.ifLeaf !== 0) return this.showCategory(category);
    this.latestCategories
      .switchTo(this.categoryRest.showSubCategories(category.id, /* level */ 0, /* isSelected */ true))
      .subscribe({
        next: (children) => {
          this.brotherCats = children;
          this.showCategory(category);
        },
        error: () => undefined,
      });
  }

  /** Opens the recommended products, after a sign-in if needed, and tracks the tap. */
  toAlsoLike(): void {
    const position = TrackPosition.willloveMORE;
    AppTracker.uploadTrackInfo({ customerId: this.clientInfo.customerId, position, type: TrackType.Click });
    this.checkLogin(() => openPage(this.navCtrl, 'you-may-also-like', { position }));
  }

  private showCategory({ id, name }: CategoryItem): void {
    this.feed.setQuery(Object.assign(new SearchCond(), { categoryId: id, areaType: AreaType.NormalArea }), name);
    this.feed.reload('first-load');
  }

  /**
   * Called with the first response of a list. Removes the recommendations of the previous list. If the server demands it,
   * opens the only result in place of the list. Otherwise loads recommendations if a search has only a few results.
   */
  private onFirstPage({
    page = EMPTY_LIST_PAGE,
    isSearchNoData: opensOnlyResult,
    fewProductId,
  }: ProductListResult): void {
    this.isInitSuccess = true;
    this.suggestions.clear();
    // a product that must not be shown was replaced by this page, and would be opened again without end
    if (this.isSearchNoResult) return;
    const isSearch = !!this.feed.searchCond.keyword;
    if (opensOnlyResult && page.total === 1) {
      this.onlyResult = page.datas?.[0];
      this.openOnlyResult();
    } else if (isSearch && page.datas?.length && page.total < FEW_RESULTS_LIMIT && fewProductId) {
      this.fewProductId = fewProductId;
      this.suggestions.load('first-load');
    }
  }

  /** Opens `onlyResult`, if it is set, in place of the list. While the page is hidden, leaves that to `ionViewDidEnter()`. */
  private openOnlyResult(): void {
    const { onlyResult, isActive, pointType } = this;
    if (!onlyResult || !isActive) return;
    // id of the removed product that the result replaces
    const rePid = onlyResult.repeatProduct ? onlyResult.relationProductId : undefined;
    const query = { product: JSON.stringify(onlyResult), rePid, pointType };
    openPage(this.navCtrl, `product/detail/${Date.now()}`, query, { replaceUrl: true });
  }
}

/** Parses the query from the URL. Returns the default query if it is missing or invalid. */
function readQuery(text: string | null): SearchCond {
  try {
    const query = JSON.parse(text ?? 'null');
    if (query && typeof query === 'object') return query;
  } catch (error) {
    console.warn('data parsing failed:', error);
  }
  return new SearchCond();
}

/** Returns the categories that have an id, with the current one first. */
function moveCurrentFirst(categories: CategoryItem[] = [], { categoryId }: SearchCond): CategoryItem[] {
  const categoriesWithId = categories.filter(({ id }) => id);
  const isCurrent = ({ id }: CategoryItem) => id === categoryId;
  return [...categoriesWithId.filter(isCurrent), ...categoriesWithId.filter((category) => !isCurrent(category))];
}

/** Routes of the page. */
export const ProductListPageModule: Routes = [
  { path: '', component: ProductListPage },
  // some links contain the filter screen as a child of the list
  { path: 'filter', loadChildren: () => import('../filter/filter.page').then((m) => m.FilterPageModule) },
];
