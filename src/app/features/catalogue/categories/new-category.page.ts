import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { EMPTY, filter, merge, Observable, takeUntil, tap } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { HttpError, rejectEmpty } from '../../../core/http/http-error';
import { PageStatus } from '../../../core/page-status';
import { CategoryItem, CategoryTree } from '../../../core/records/category';
import { CategoryRest } from '../../../core/rest/category-rest';
import { SessionWatcher } from '../../../core/session/session-watcher.service';
import { StorageService } from '../../../core/storage/storage.service';
import { CommonUtils } from '../../../core/util/common-utils';
import { BasePage } from '../../../shared/base/base-page';
import { onTabReturn } from '../../../shared/on-tab-return';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { LatestRequest, SubmitGuard } from '../../../shared/request-guards';
import { TileNameComponent } from '../../../shared/tile-name/tile-name.component';
import { SubCategoryComponent } from './sub-category.component';

const DEFAULT_DEPARTMENT_ID = 2;

/** Category page: the departments of the shop and their categories. Uses the data stored on the phone until it is stale. */
@Component({
  selector: 'app-new-category',
  imports: [...PAGE_IMPORTS, SubCategoryComponent, TileNameComponent],
  templateUrl: './new-category.page.html',
  styleUrls: ['../shared/rail.css', './tiles.css', './new-category.page.css'],
})
export class NewCategoryPage extends BasePage {
  readonly skeletonTiles = [1, 2, 3, 4, 5, 6];
  readonly isTab: boolean;
  /** Whether to show the second storefront. */
  readonly isSelected: boolean;

  /** Id of the chosen department. */
  catId = DEFAULT_DEPARTMENT_ID;
  /** The departments. */
  rootCategories?: CategoryItem[];
  /** Second- and third-level categories of the chosen department. */
  allCategories?: CategoryItem[];
  secondCategories: CategoryItem[] = [];
  status = PageStatus.Normal;
  /** Alternates with each visit, so that the banner isn't an old picture from the cache. */
  parm = 0;

  private readonly categoryRest = inject(CategoryRest);
  private readonly storage = inject(StorageService);
  private readonly latestLoad = new LatestRequest();
  private readonly treeGuard = new SubmitGuard();
  /** Language of the shown data. */
  private lang = this.clientInfo.lang;

  constructor() {
    super();
    const { data, queryParams } = inject(ActivatedRoute).snapshot;
    this.isTab = !!data['tab'];
    this.isSelected = CommonUtils.isTrue(queryParams['isSelected']);
    this.analytics.setScreenName('Category');
    // for a change of the language while the page is visible. Otherwise `ionViewWillEnter()` loads the data
    inject(SessionWatcher)
      .changed$.pipe(takeUntil(this.destroy$))
      .subscribe(() => this.lang === this.clientInfo.lang || this.loadData());
    onTabReturn(() => this.ionViewWillEnter());
  }

  get hasFailed(): boolean {
    return this.status === PageStatus.Error;
  }

  get banner(): string | undefined {
    const root = this.rootCategories?.find(({ id }) => id === this.catId);
    return root && `${AppConfig.serverUrl}image/category/${this.lang}/${root.imageUrl}?a=${this.parm}`;
  }

  ionViewWillEnter(): void {
    this.parm = 1 - this.parm;
    this.loadData();
  }

  /** Shows another department, from the stored data or the server. */
  cateChange({ id }: CategoryItem): void {
    this.catId = id;
    this.allCategories = undefined;
    this.loadData();
  }

  /**
   * Shows the departments, and the categories of the chosen department. Loads them from the server if the stored data is
   * missing or stale. If the categories are missing, also loads those of all departments in advance.
   */
  loadData(): void {
    this.status = PageStatus.Normal;
    if (this.lang !== this.clientInfo.lang) {
      this.lang = this.clientInfo.lang;
      this.rootCategories = this.allCategories = undefined;
    }
    const storedRoots = asCategoryList(this.storage.getRootCategories());
    const storedCategories = asCategoryList(this.storage.getAllCategories<CategoryTree>()?.[this.catId]);
    if (storedRoots) this.rootCategories = storedRoots;
    if (storedCategories) this.setData(storedCategories);
    if (storedRoots && storedCategories) return this.latestLoad.cancel();

    const request = merge(this.loadRoots(), storedCategories ? EMPTY : this.loadCategories());
    this.latestLoad.switchTo(request).subscribe({ error: (error: HttpError) => this.onLoadError(error) });
    if (!storedCategories) this.loadTree();
  }

  /** Loads the departments, shows them, and stores them on the phone. */
  private loadRoots(): Observable<unknown> {
    return this.guardResponse(this.categoryRest.getRootCategories()).pipe(
      tap((roots) => {
        this.rootCategories = roots;
        this.storage.setRootCategories(roots);
      }),
    );
  }

  /** Loads and shows the categories of the chosen department. */
  private loadCategories(): Observable<unknown> {
    return this.guardResponse(this.categoryRest.showAllCategories(this.catId, this.isSelected)).pipe(
      tap((categories) => this.setData(categories)),
    );
  }

  /**
   * Loads the categories of all departments in advance, and stores them on the phone. Ignores errors and incomplete data:
   * then each department is loaded when it is opened.
   */
  private loadTree(): void {
    const request = this.guardResponse(this.categoryRest.getAllCategories(this.isSelected));
    this.treeGuard.exhaust(request).subscribe({
      next: (response) => {
        const tree = Array.isArray(response) ? groupByDepartment(response) : response;
        if (tree[DEFAULT_DEPARTMENT_ID]?.length) this.storage.setAllCategories(tree);
      },
      error: () => undefined,
    });
  }

  /** Turns an empty response into an error. Ignores the response if the language has changed or the page was closed. */
  private guardResponse<T>(request: Observable<T>): Observable<T> {
    const { lang } = this.clientInfo;
    return request.pipe(
      rejectEmpty(),
      takeUntil(this.destroy$),
      filter(() => lang === this.clientInfo.lang),
    );
  }

  /** Shows the categories of the chosen department. */
  private setData(categories: CategoryItem[]): void {
    this.allCategories = categories;
    this.secondCategories = categories.filter(({ parentId }) => parentId === this.catId);
  }

  /** Shows the error without a toast, and only if there is no old data to show. */
  private onLoadError(error: HttpError): void {
    error.isHandled = true;
    if (!this.rootCategories || !this.allCategories) this.status = PageStatus.Error;
  }
}

/** Returns a flat list of the second- and third-level categories for each department id. */
function groupByDepartment([roots = [], seconds = [], thirds = []]: CategoryItem[][]): CategoryTree {
  const childrenOf = (parents: CategoryItem[], items: CategoryItem[]) =>
    items.filter(({ parentId }) => parents.some(({ id }) => id === parentId));
  return Object.fromEntries(
    roots.map((root) => {
      const children = childrenOf([root], seconds);
      return [root.id, [...children, ...childrenOf(children, thirds)]];
    }),
  );
}

const asCategoryList = (stored: unknown) => (Array.isArray(stored) ? (stored as CategoryItem[]) : undefined);

/** Routes of the page. */
export const NewCategoryPageModule: Routes = [{ path: '', component: NewCategoryPage }];
