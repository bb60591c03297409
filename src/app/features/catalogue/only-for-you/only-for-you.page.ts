import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { map } from 'rxjs';
import { AccountRest } from '../../../core/rest/account-rest';
import { BasePage } from '../../../shared/base/base-page';
import { readPage } from '../../../shared/list-pager';
import { ProductListType } from '../shared/own-list/account-rows';
import { ITEM_LIST_PAGE } from '../shared/products/item-list-page';
import { ProductPager } from '../shared/products/product-pager';

/** Products that the shop offers only to this customer. */
@Component({
  selector: 'app-only-for-you',
  imports: ITEM_LIST_PAGE,
  templateUrl: './only-for-you.page.html',
  styleUrl: './only-for-you.page.css',
})
export class OnlyForYouPage extends BasePage {
  readonly type = ProductListType.OnlyForYou;
  readonly pager = new ProductPager((page, { text }) => {
    const { customerId, currencyId } = this.clientInfo;
    return this.accountRest.onlyForYouList(customerId, page, currencyId, text).pipe(map(readPage.fromPageData));
  });

  private readonly accountRest = inject(AccountRest);
}

/** Routes of the page. */
export const OnlyForYouPageModule: Routes = [{ path: '', component: OnlyForYouPage }];
