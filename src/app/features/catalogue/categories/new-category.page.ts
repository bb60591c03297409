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

/** The department that shows first. */
const DEFAULT_DEPARTMENT_ID = 2;

/** The shop's departments and their categories, from the phone's own store while they are fresh. */
@Component({
  selector: 'app-new-category',
  imports: [...PAGE_IMPORTS, SubCategoryComponent, TileNameComponent],
  templateUrl: './new-category.page.html',
  styleUrls: ['../shared/rail.css', './tiles.css', './new-category.page.css'],
})
export class NewCategoryPage extends BasePage {
  /** Tiles that stand for those to come. */
  readonly bones = [1, 2, 3, 4, 5, 6];
  readonly isTab: boolean;
  readonly isSelected: boolean;

  catId = DEFAULT_DEPARTMENT_ID;
  rootCategories?: CategoryItem[];
  /** Absent until those of the chosen department are there. */
  allCategories?: CategoryItem[];
  secondCategories: CategoryItem[] = [];
  status = PageStatus.Normal;
  /** Changes with every visit, so that the banner is fetched afresh. */
  parm = 0;

  private readonly categoryRest = inject(CategoryRest);
  private readonly storage = inject(StorageService);
  private readonly latest = new LatestRequest();
  private readonly treeGuard = new SubmitGuard();
  /** Language of what is on screen. */
  private lang = this.clientInfo.lang;

  constructor() {
    super();
    const { data, queryParams } = inject(ActivatedRoute).snapshot;
    this.isTab = !!data['tab'];
    this.isSelected = CommonUtils.isTrue(queryParams['isSelected']);
    this.analytics.setScreenName('Category');
    // a visit loads what is missing; this is for a change of language under the customer's eyes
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

  cateChange({ id }: CategoryItem): void {
    this.catId = id;
    this.allCategories = undefined;
    this.loadData();
  }

  /** What is on screen stays until there is something newer. */
  loadData(): void {
    this.status = PageStatus.Normal;
    if (this.lang !== this.clientInfo.lang) {
      this.lang = this.clientInfo.lang;
      this.rootCategories = this.allCategories = undefined;
    }
    const roots = listIn(this.storage.getRootCategories());
    const known = listIn(this.storage.getAllCategories<CategoryTree>()?.[this.catId]);
    if (roots) this.rootCategories = roots;
    if (known) this.setData(known);
    if (roots && known) return this.latest.cancel();

    const request = merge(this.loadRoots(), known ? EMPTY : this.loadCategories());
    this.latest.switchTo(request).subscribe({ error: (failure: HttpError) => this.fail(failure) });
    if (!known) this.loadTree();
  }

  private loadRoots(): Observable<unknown> {
    return this.ask(this.categoryRest.getRootCategories()).pipe(
      tap((roots) => {
        this.rootCategories = roots;
        this.storage.setRootCategories(roots);
      }),
    );
  }

  private loadCategories(): Observable<unknown> {
    return this.ask(this.categoryRest.showAllCategories(this.catId, this.isSelected)).pipe(
      tap((categories) => this.setData(categories)),
    );
  }

  /** So that the other departments are there at once. Without it they load one by one. */
  private loadTree(): void {
    const tree = this.ask(this.categoryRest.getAllCategories(this.isSelected));
    this.treeGuard.exhaust(tree).subscribe({
      next: (answer) => {
        const tree = Array.isArray(answer) ? treeOf(answer) : answer;
        if (tree[DEFAULT_DEPARTMENT_ID]?.length) this.storage.setAllCategories(tree);
      },
      error: () => undefined,
    });
  }

  /** An answer in a language that the customer has left meanwhile must not be kept as one in the new language. */
  private ask<T>(request: Observable<T>): Observable<T> {
    const { lang } = this.clientInfo;
    return request.pipe(
      rejectEmpty(),
      takeUntil(this.destroy$),
      filter(() => lang === this.clientInfo.lang),
    );
  }

  private setData(categories: CategoryItem[]): void {
    this.allCategories = categories;
    this.secondCategories = categories.filter(({ parentId }) => parentId === this.catId);
  }

  /** What is on screen may be old, but it is better than nothing. */
  private fail(failure: HttpError): void {
    failure.isHandled = true;
    if (!this.rootCategories || !this.allCategories) this.status = PageStatus.Error;
  }
}

/** The shop may list all categories by their level instead. */
function treeOf([roots = [], seconds = [], thirds = []]: CategoryItem[][]): CategoryTree {
  const below = (parents: CategoryItem[], items: CategoryItem[]) =>
    items.filter(({ parentId }) => parents.some(({ id }) => id === parentId));
  return Object.fromEntries(
    roots.map((root) => {
      const children = below([root], seconds);
      return [root.id, [...children, ...below(children, thirds)]];
    }),
  );
}

/** The phone's store may hold anything. */
const listIn = (stored: unknown) => (Array.isArray(stored) ? (stored as CategoryItem[]) : undefined);

export const NewCategoryPageModule: Routes = [{ path: '', component: NewCategoryPage }];
