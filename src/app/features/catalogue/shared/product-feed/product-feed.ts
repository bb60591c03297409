import { inject, Injectable } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { plainText } from '../../../../core/html';
import { ProductCard } from '../../../../core/records/product-card';
import { ProductListResult } from '../../../../core/records/product-list';
import { ProductRest } from '../../../../core/rest/product-rest';
import { AreaType } from '../../../../core/search/area-type';
import { SearchCond } from '../../../../core/search/search-cond';
import { ClientInfo } from '../../../../core/session/client-info';
import { AnalyticsAdapter } from '../../../../core/tracking/analytics-adapter';
import { PageType } from '../../../../core/tracking/codes';
import { reportLoadTime } from '../../../../core/tracking/report-load-time';
import { CommonUtils } from '../../../../core/util/common-utils';
import { ObjectUtils } from '../../../../core/util/object-utils';
import { ListPage, ListPager, readPage } from '../../../../shared/list-pager';
import { isRenderable } from '../../../../shared/product-cards';
import { LoadReason } from '../../../../shared/stale-data-policy';
import { updateInPlace } from '../products/product-pager';
import { FeedRow, insertAds, isAd } from './feed-ads';
import { areaName, fillDefaults } from './feed-query';
import { FilterArguments, getDefault } from './filter-arguments';

const MAX_REDIRECTS = 3;

/** The server's area type for a premium list without a title or search text. Missing in `AreaType`. */
const UNTITLED_PREMIUM_AREA: number = 38;

/** Sales that are also reported to analytics as promotions. */
const PROMOTION_NAMES: Partial<Record<AreaType, string>> = {
  [AreaType.Promotion]: 'Big Promotion',
  [AreaType.Closeout]: 'Clearance',
};

class FeedPager extends ListPager<FeedRow> {
  protected override mergeRow(shown: FeedRow, loaded: FeedRow): FeedRow {
    return updateInPlace(shown, loaded);
  }
}

/**
 * Loads the product list for a query, with its filters, advertisements and supplier. Each page provides its own
 * instance.
 */
@Injectable()
export class ProductFeed {
  /** Query of the list. Call `reload()` after each change. */
  searchCond = new SearchCond();
  /** First response of the shown list. */
  productPageInfo?: ProductListResult;
  /** A text or a dictionary key. */
  title?: string;
  /** Name of the list in analytics. */
  itemListName?: string;
  /** All loaded products, without advertisements. */
  products: ProductCard[] = [];
  /** The list ends with the page that reaches this number of products. */
  maxRows = Infinity;

  /** Called with the first response of each list. */
  onFirstPage: (response: ProductListResult) => void = () => undefined;
  /** Called when the list is replaced by another one. */
  onListChange: () => void = () => undefined;

  readonly pager = new FeedPager(
    (page) => this.loadPage(page),
    (row) => (isAd(row) ? `ad ${row.adIndex}` : row.base.id),
  );

  private readonly productRest = inject(ProductRest);
  private readonly analytics = new AnalyticsAdapter();
  /** Copy of the query from when the filter screen was first opened. */
  private orSearchCond?: SearchCond;
  /** Currency of the price limits in the query. */
  private currencyId = ClientInfo.instance.currencyId;

  /** Whether loading has failed and there are no rows to show. */
  get hasFailed(): boolean {
    return !!this.pager.error && !this.pager.rows.length;
  }

  private get hasFilterOptions(): boolean {
    return !!this.productPageInfo?.filter?.categories?.length;
  }

  /**
   * Sets the query and the title of another list, and adds missing fields to the query. Reports some kinds of lists to
   * analytics. Call `reload()` to load the list.
   * @param name title, if the query has none
   */
  setQuery(query: SearchCond, name?: string): void {
    const { keyword, areaType, title } = query;
    this.searchCond = query;
    this.orSearchCond = undefined;
    this.itemListName = name;
    this.title = CommonUtils.isNotBlank(title) ? plainText(title) : name && plainText(name);
    if (keyword != null) {
      this.title ||= keyword;
      this.trackListView('Search Result', 'Search Results');
    } else if (this.title === undefined) {
      this.title = areaName(query);
      if (areaType === AreaType.Premium) query.areaType = UNTITLED_PREMIUM_AREA;
      else if (this.title) this.trackAreaView(this.title, areaType!);
    }
    fillDefaults(query);
  }

  /** Loads the list for `searchCond`. Use 'first-load' for another list, so that `onListChange` is called, too. */
  reload(reason: LoadReason): void {
    this.pager.reload(reason);
    if (reason === 'first-load') this.onListChange();
  }

  /**
   * Returns the data for the filter screen, or undefined if there is nothing to filter by. If the chosen filters have left no
   * options, the filter screen starts with the query from before these filters.
   */
  createFilterArguments(): FilterArguments | undefined {
    if (!this.hasFilterOptions && !this.orSearchCond) return undefined;
    this.orSearchCond ??= ObjectUtils.deepCopy(this.searchCond);
    const { productPageInfo, orSearchCond } = this;
    const searchCond = this.hasFilterOptions ? this.searchCond : orSearchCond;
    const callback = (query: SearchCond) => {
      this.searchCond = query;
      this.reload('first-load');
    };
    return { productPageInfo, searchCond, orSearchCond, callback };
  }

  /** Removes the filters that were set on the filter screen, and reloads the list. */
  refresh(): void {
    this.reload(this.restoreUnfilteredQuery() ? 'first-load' : 'pull-to-refresh');
  }

  /** If the chosen filters have left nothing to filter by, removes these filters and reloads the list. */
  resetIfNoFiltersLeft(): void {
    if (!this.hasFilterOptions && this.restoreUnfilteredQuery()) this.reload('first-load');
  }

  /** Restores the query from when the filter screen was first opened. Returns false if it was never opened. */
  private restoreUnfilteredQuery(): boolean {
    if (!this.orSearchCond) return false;
    this.searchCond = ObjectUtils.deepCopy(this.orSearchCond);
    return true;
  }

  private loadPage(page: number): Observable<ListPage<FeedRow>> {
    const response = page === 1 ? this.loadFirstPage() : this.requestPage(page);
    return response.pipe(map((result) => this.addPage(result, page)));
  }

  /**
   * Loads the first page for `searchCond`, follows redirects to other lists, and applies the response. Removes the price
   * limits if the currency has changed.
   * @param redirects number of redirects so far
   */
  private loadFirstPage(redirects = 0): Observable<ProductListResult> {
    const start = Date.now();
    const { currencyId } = ClientInfo.instance;
    if (this.currencyId !== currencyId) Object.assign(this.searchCond, { minprice: undefined, maxprice: undefined });
    this.currencyId = currencyId;
    return this.requestPage(1).pipe(
      switchMap((response) => {
        if (response.redirectCond && redirects < MAX_REDIRECTS) {
          this.setQuery(response.redirectCond as SearchCond);
          return this.loadFirstPage(redirects + 1);
        }
        this.applyFirstPage(response);
        this.trackLoadTime(Date.now() - start);
        return of(response);
      }),
    );
  }

  private requestPage(page: number): Observable<ProductListResult> {
    return this.productRest.list({ ...this.searchCond, page, needFilter: page === 1 });
  }

  /**
   * Stores the first response of a list, and empties `products`. Updates the query with the chosen filters and the corrected
   * search text, and the title of a category or supplier. Reports the list of a category to analytics. Calls `onFirstPage`.
   */
  private applyFirstPage(response: ProductListResult): void {
    const { filter, correctWord, supplierVo } = response;
    this.productPageInfo = response;
    this.products = [];
    if (filter) {
      const { propertyValueObjs, propertyValueGroupObjs, PropertyValueIds, PropertyValueGroupIds } = filter;
      Object.assign(this.searchCond, {
        propertyValueObjs,
        propertyValueGroupObjs,
        propertyValues: PropertyValueIds,
        propertyValueGroups: PropertyValueGroupIds,
      });
    }
    if (correctWord) this.searchCond.keyword = correctWord;

    const { keyword, areaType, categoryId } = this.searchCond;
    const category = !keyword?.trim() && !areaType && categoryId ? getDefault(filter?.categories) : null;
    if (category) {
      this.title = plainText(category.name);
      this.trackListView(this.title, this.title, category.id);
    } else if (supplierVo && areaType === AreaType.BrandsQuorbel) {
      this.title = plainText(supplierVo.supplierName);
    }
    this.onFirstPage(response);
  }

  /**
   * Adds the new products of a response to `products`, with their ranks, and returns them as rows. The first nine pages also
   * get advertisements.
   */
  private addPage(response: ProductListResult, page: number): ListPage<FeedRow> {
    const { rows: loaded, isLast, total } = readPage.fromPageData(response.page);
    const knownIds = new Set(this.products.map(({ base }) => base.id));
    const products = loaded.filter((product) => isRenderable(product) && !knownIds.has(product.base.id));
    const ads = page < 10 ? this.productPageInfo?.adsList : undefined;
    const rows = insertAds(products, this.products.length, ads ?? []);
    for (const product of products) {
      this.products.push(product);
      product.rankIndex = this.products.length;
    }
    return { rows, isLast: isLast || this.products.length >= this.maxRows, total };
  }

  /** Reports the list to analytics, and some sales also as a promotion. */
  private trackAreaView(name: string, areaType: AreaType): void {
    const promotion = PROMOTION_NAMES[areaType];
    if (promotion) this.analytics.logEvent('view_promotion', { promotion_name: promotion });
    this.trackListView(name);
  }

  /** Reports a product list to analytics, and keeps its name for later events. */
  private trackListView(listName: string, screenName = listName, categoryId?: number): void {
    this.itemListName = listName;
    this.analytics.setScreenName(screenName);
    this.analytics.logEvent('view_item_list', {
      item_list_name: listName,
      ...(categoryId && { item_list_id: categoryId }),
    });
  }

  private trackLoadTime(loadTime: number): void {
    reportLoadTime(PageType.ProductDetailListPage, loadTime, { searchKey: this.searchCond.keyword });
  }
}
