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

/** No honest way through the shop is longer. */
const MAX_REDIRECTS = 3;

/** The premium list under its own name goes by this code, which is no area type of the app's. */
const NAMED_PREMIUM_AREA: number = 38;

const PROMOTIONS: Partial<Record<AreaType, string>> = {
  [AreaType.Promotion]: 'Big Promotion',
  [AreaType.Closeout]: 'Clearance',
};

class FeedPager extends ListPager<FeedRow> {
  protected override keyOf(row: FeedRow): unknown {
    return isAd(row) ? `ad ${row.adIndex}` : row.base.id;
  }

  protected override mergeRow(known: FeedRow, fresh: FeedRow): FeedRow {
    return updateInPlace(known, fresh);
  }
}

/**
 * The products of one query, page by page, with what the shop sends beside them. A page that shows such a list provides
 * its own; what it draws reads the fields, changes the query and reloads.
 */
@Injectable()
export class ProductFeed {
  /** The live query. The list on screen may still be that of an older one. */
  searchCond = new SearchCond();
  /** The first page of the list on screen, with all that came beside its products. */
  productPageInfo?: ProductListResult;
  /** A text or the key of one. */
  title?: string;
  /** The list as analytics knows it. */
  itemListName?: string;
  /** All products so far, without advertisements. */
  products: ProductCard[] = [];
  /** The list ends here at the latest. */
  maxRows = Infinity;

  /** Hears of each first page that has come. */
  onFirstPage: (answer: ProductListResult) => void = () => undefined;
  /** Runs when another list takes the place of this one. */
  onListChange: () => void = () => undefined;

  readonly pager = new FeedPager((page) => this.load(page));

  private readonly productRest = inject(ProductRest);
  private readonly analytics = new AnalyticsAdapter();
  /** The query of the list on screen: its next pages belong to it, whatever has been chosen since. */
  private asked = this.searchCond;
  /** The query as it was when the filter screen was first opened. */
  private orSearchCond?: SearchCond;
  private currencyId = ClientInfo.instance.currencyId;

  /** Neither rows nor a request for them. */
  get hasFailed(): boolean {
    return !!this.pager.error && !this.pager.rows.length;
  }

  private get hasFacets(): boolean {
    return !!this.productPageInfo?.filter?.categories?.length;
  }

  /** Turns to another query, under this name if its own doesn't say more. */
  setQuery(query: SearchCond, name?: string): void {
    const { keyword, areaType, title } = query;
    this.searchCond = query;
    this.orSearchCond = undefined;
    this.itemListName = name;
    this.title = CommonUtils.isNotBlank(title) ? plainText(title) : name && plainText(name);
    if (keyword != null) {
      this.title ||= keyword;
      this.announce('Search Result', 'Search Results');
    } else if (this.title === undefined) {
      this.title = areaName(query);
      if (areaType === AreaType.Premium) query.areaType = NAMED_PREMIUM_AREA;
      else if (this.title) this.announceArea(this.title, areaType!);
    }
    fillDefaults(query);
  }

  /** Runs the query, mostly another one. */
  reload(why: LoadReason): void {
    this.pager.reload(why);
    if (why === 'replace') this.onListChange();
  }

  /** What the filter screen gets. Nothing when there is nothing to choose from. */
  createFilterArguments(isSelected: boolean): FilterArguments | undefined {
    if (!this.hasFacets && !this.orSearchCond) return undefined;
    this.orSearchCond ??= ObjectUtils.deepCopy(this.searchCond);
    const { productPageInfo, orSearchCond } = this;
    // a choice may have left a list without facets: the filter starts again from where it began, and the list when that is applied
    const searchCond = this.hasFacets ? this.searchCond : ObjectUtils.deepCopy(orSearchCond);
    const callback = () => {
      this.searchCond = searchCond;
      this.reload('replace');
    };
    return { productPageInfo, searchCond, orSearchCond, isSelected, callback };
  }

  /** For whoever pulls the list down: without filters, which make it another one. */
  refresh(): void {
    this.reload(this.forgetFilters() ? 'replace' : 'pull-to-refresh');
  }

  /** Leaves a list in which nothing can be chosen any more. */
  resetFiltersIfStuck(): void {
    if (!this.hasFacets && this.forgetFilters()) this.reload('replace');
  }

  /** Goes back to the query before any filter. Answers false when the filter screen has never been opened. */
  private forgetFilters(): boolean {
    if (!this.orSearchCond) return false;
    this.searchCond = ObjectUtils.deepCopy(this.orSearchCond);
    return true;
  }

  private load(page: number): Observable<ListPage<FeedRow>> {
    const answer = page === 1 ? this.firstPage() : this.ask(page);
    return answer.pipe(map((result) => this.place(result, page)));
  }

  private firstPage(redirects = 0): Observable<ProductListResult> {
    const start = Date.now();
    const { currencyId } = ClientInfo.instance;
    // from 10 to 20 dollars is not from 10 to 20 yen
    if (this.currencyId !== currencyId) Object.assign(this.searchCond, { minprice: undefined, maxprice: undefined });
    this.currencyId = currencyId;
    this.asked = ObjectUtils.deepCopy(this.searchCond);
    return this.ask(1).pipe(
      switchMap((answer) => {
        if (answer.redirectCond && redirects < MAX_REDIRECTS) {
          this.setQuery(answer.redirectCond as SearchCond);
          return this.firstPage(redirects + 1);
        }
        this.take(answer);
        this.track(Date.now() - start);
        return of(answer);
      }),
    );
  }

  private ask(page: number): Observable<ProductListResult> {
    return this.productRest.list({ ...this.asked, page, needFilter: page === 1 });
  }

  private take(answer: ProductListResult): void {
    const { filter, correctWord, supplierVo } = answer;
    this.productPageInfo = answer;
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
    if (correctWord) this.searchCond.keyword = this.asked.keyword = correctWord;

    const { keyword, areaType, categoryId } = this.searchCond;
    const category = !keyword?.trim() && !areaType && categoryId ? getDefault(filter?.categories) : null;
    if (category) {
      this.title = plainText(category.name);
      this.announce(this.title, this.title, category.id);
    } else if (supplierVo && areaType === AreaType.BrandsQuorbel) {
      this.title = plainText(supplierVo.supplierName);
    }
    this.onFirstPage(answer);
  }

  private place(answer: ProductListResult, page: number): ListPage<FeedRow> {
    const { rows: found, isLast: last, total } = readPage.fromPageData(answer.page);
    const known = new Set(this.products.map(({ base }) => base.id));
    const products = found.filter((product) => isRenderable(product) && !known.has(product.base.id));
    const ads = page < 10 ? this.productPageInfo?.adsList : undefined;
    const rows = insertAds(products, this.products.length, ads ?? []);
    for (const product of products) {
      this.products.push(product);
      product.rankIndex = this.products.length;
    }
    return { rows, isLast: last || this.products.length >= this.maxRows, total };
  }

  private announceArea(name: string, areaType: AreaType): void {
    const promotion = PROMOTIONS[areaType];
    if (promotion) this.analytics.logEvent('view_promotion', { promotion_name: promotion });
    this.announce(name);
  }

  private announce(listName: string, screenName = listName, id?: number): void {
    this.itemListName = listName;
    this.analytics.setScreenName(screenName);
    this.analytics.logEvent('view_item_list', { item_list_name: listName, ...(id && { item_list_id: id }) });
  }

  private track(loadTime: number): void {
    reportLoadTime(PageType.ProductDetailListPage, loadTime, { searchKey: this.searchCond.keyword });
  }
}
