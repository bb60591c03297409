import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { NoResultComponent } from '../shared/product-feed/no-result.component';

/** Target of some links. There is no list to show, so the page only offers other ways to continue. */
@Component({
  selector: 'app-product-list-account-page',
  imports: [...PAGE_IMPORTS, NoResultComponent],
  template: `
    <zv-header>{{ 'tabtitle.My Account' | zvtranslate }}</zv-header>
    <ion-content><app-no-result /></ion-content>
  `,
})
export class ProductListAccountPage {}

/** Routes of the page. */
export const ProductListAccountPageModule: Routes = [{ path: '', component: ProductListAccountPage }];
