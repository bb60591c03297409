import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { PAGE } from '../../../shared/page';

/** Links may lead here. There is no list to show, so all it has is the way back. */
@Component({
  selector: 'app-product-list-account-page',
  imports: PAGE,
  template: `
    <zv-header>{{ 'tabtitle.My Account' | zvtranslate }}</zv-header>
    <ion-content />
  `,
})
export class ProductListAccountPage {}

export const ProductListAccountPageModule: Routes = [{ path: '', component: ProductListAccountPage }];
