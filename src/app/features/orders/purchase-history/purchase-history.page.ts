import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { map, tap } from 'rxjs';
import { PurchaseHistoryEntry } from '../../../core/records/account-lists';
import { CatFilterOption } from '../../../core/records/category';
import { AccountRest } from '../../../core/rest/account-rest';
import { openHelpPage } from '../../../core/util/help-page';
import { BasePage } from '../../../shared/base/base-page';
import { openDateSheet } from '../../../shared/date-sheet/open-date-sheet';
import { readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { openCategoryFilter } from '../../catalogue/shared/category-filter/cat-filter.component';
import { ProductPager } from '../../catalogue/shared/products/product-pager';
import { ProductsComponent } from '../../catalogue/shared/products/products.component';
import { RowPartDirective } from '../../catalogue/shared/products/row-part.directive';
import {
  clearedFilter,
  defaultFilter,
  lastMonths,
  PurchaseFilter,
  QUICK_RANGES,
  SORT_OPTIONS,
  STOCK_OPTIONS,
} from './purchase-filter';
import { SERVICE_NOTICES } from './service-notice';

@Component({
  selector: 'app-purchase-history',
  imports: [...PAGE_IMPORTS, ProductsComponent, RowPartDirective],
  templateUrl: './purchase-history.page.html',
  styleUrl: './purchase-history.page.css',
})
export class PurchaseHistoryPage extends BasePage {
  readonly stockStatus = STOCK_OPTIONS;
  readonly sortbyStatus = SORT_OPTIONS;
  readonly ranges = QUICK_RANGES;
  filter = defaultFilter();
  catFilters?: CatFilterOption[];
  readonly pager = new ProductPager<PurchaseHistoryEntry, PurchaseFilter>(
    (page, query) => this.loadPage(page, query),
    this.filter,
  );
  private readonly accountRest = inject(AccountRest);

  get notice() {
    return SERVICE_NOTICES[this.clientInfo.lang];
  }

  /** Loads the list with the selected filters. If `keepsFilters` is false, resets them first. */
  inSearch(keepsFilters: boolean): void {
    const { beginDate, endDate } = this.filter;
    if (!keepsFilters) this.filter = clearedFilter();
    // 1: the customer has searched without a date
    else if (!beginDate && !endDate) this.filter.isSearch = 1;
    this.filter.text = this.filter.text.trim();
    this.pager.updateQuery(this.filter);
  }

  setDateRange(months: number): void {
    Object.assign(this.filter, lastMonths(months));
  }

  /** Lets the customer select a category for the next search. */
  async clickFilterCat(): Promise<void> {
    const category = await openCategoryFilter(this.modalCtrl, this.catFilters, this.filter.category);
    if (category) this.filter.category = category;
  }

  /** Lets the customer select an option for the next search. */
  async selectOption(field: 'stockType' | 'sortType', labels: string[]): Promise<void> {
    const checkedValue = labels[this.filter[field]];
    const selected = await openPickerSheet(this.modalCtrl, { dataList: labels, checkedValue }, /* heights */ 0.4, 0.65);
    if (selected) this.filter[field] = labels.indexOf(selected);
  }

  /** Lets the customer select or clear one end of the date range for the next search. Then deselects the quick range. */
  async selectDate(end: 'beginDate' | 'endDate', title: string): Promise<void> {
    const day = await openDateSheet(this.modalCtrl, title, this.filter[end], /* canClear */ true);
    if (day !== undefined) Object.assign(this.filter, { [end]: day || undefined, dateTimeShowVal: 0 });
  }

  toHelp(): void {
    openHelpPage('ask');
  }

  /** Emits a list page. The first one also updates the categories of the filter. */
  private loadPage(page: number, { text, category, ...query }: PurchaseFilter) {
    const { customerId, currencyId } = this.clientInfo;
    const filter = { ...query, pNameOrCode: text, categoryId: category.id ?? undefined };
    return this.accountRest.purchaseHistory(customerId, page, currencyId, filter).pipe(
      tap(({ datas }) => {
        if (page === 1) this.catFilters = datas?.[0]?.catFilters ?? this.catFilters;
      }),
      map(readPage.fromPageData),
    );
  }
}

/** Routes of the page. */
export const PurchaseHistoryPageModule: Routes = [{ path: '', component: PurchaseHistoryPage }];
