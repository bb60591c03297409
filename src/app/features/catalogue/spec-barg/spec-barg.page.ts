import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { map, tap } from 'rxjs';
import { CatFilterOption } from '../../../core/records/category';
import { AccountRest } from '../../../core/rest/account-rest';
import { TrackPosition } from '../../../core/tracking/codes';
import { BasePage } from '../../../shared/base/base-page';
import { readPage } from '../../../shared/list-pager';
import { ProductListType } from '../shared/own-list/account-rows';
import { ITEM_LIST_PAGE } from '../shared/products/item-list-page';
import { ProductPager } from '../shared/products/product-pager';

/** Bargains that the shop offers to this customer. */
@Component({
  selector: 'app-spec-barg',
  imports: ITEM_LIST_PAGE,
  template: `
    <zv-header
      >{{ 'Special Bargains for You' | zvtranslate
      }}{{ pager.total === undefined ? '' : '(' + pager.total + ')' }}</zv-header
    >
    <ion-content>
      <app-notification [position]="2" />
      <app-item-query [pager]="pager" [categories]="catFilters" />
      <app-product-list-account [pager]="pager" [type]="type" [position]="position" />
    </ion-content>
  `,
})
export class SpecBargPage extends BasePage {
  readonly type = ProductListType.SpecBarg;
  /** Where the customer came from, for tracking. */
  readonly position = parsePosition(inject(ActivatedRoute).snapshot.queryParams['position']);
  catFilters: CatFilterOption[] = [];
  readonly pager = new ProductPager((page, { text, category }) => {
    const { customerId, currencyId } = this.clientInfo;
    return this.accountRest.specialBargainsForYou(customerId, page, category.id ?? undefined, currencyId, text).pipe(
      tap((response) => (this.catFilters = response.catFilters ?? this.catFilters)),
      map((response) => readPage.fromPageData(response.page)),
    );
  });

  private readonly accountRest = inject(AccountRest);
}

function parsePosition(text: string | undefined): TrackPosition | undefined {
  return text ? Number(text) : undefined;
}

/** Routes of the page. */
export const SpecBargPageModule: Routes = [{ path: '', component: SpecBargPage }];
