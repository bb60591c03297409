import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { PAGE_IMPORTS } from '../../shared/page-imports';
import { ProductActions } from '../catalogue/shared/product-actions.service';
import { BrandListContentComponent } from './shared/brand-list-content.component';

/** Page with the ranking of suppliers. */
@Component({
  selector: 'app-brand-list',
  imports: [...PAGE_IMPORTS, BrandListContentComponent],
  template: `
    <zv-header search cart more>{{ 'Suppliers' | zvtranslate }}</zv-header>
    <ion-content><app-brand-list-content (addTapped)="actions.addToCart($event)" /></ion-content>
  `,
})
export class BrandListPage {
  readonly actions = inject(ProductActions);
}

/** Routes of the page. */
export const BrandListPageModule: Routes = [{ path: '', component: BrandListPage }];
