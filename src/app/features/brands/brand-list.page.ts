import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { PAGE } from '../../shared/page';
import { ProductActions } from '../catalogue/pieces/product-actions.service';
import { BrandListContentComponent } from './pieces/brand-list-content.component';

/** The ranking of the shop's suppliers. */
@Component({
  selector: 'app-brand-list',
  imports: [...PAGE, BrandListContentComponent],
  template: `
    <zv-header search cart more>{{ 'Suppliers' | zvtranslate }}</zv-header>
    <ion-content><app-brand-list-content (added)="actions.add($event)" /></ion-content>
  `,
})
export class BrandListPage {
  readonly actions = inject(ProductActions);
}

export const BrandListPageModule: Routes = [{ path: '', component: BrandListPage }];
