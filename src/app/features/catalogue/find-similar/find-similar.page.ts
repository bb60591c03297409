import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { NoResultComponent } from '../shared/product-feed/no-result.component';

/** Links may lead here. There is no product to find similar ones for, so all it has are the ways on. */
@Component({
  selector: 'app-find-similar-page',
  imports: [...PAGE_IMPORTS, NoResultComponent],
  template: `
    <zv-header>{{ 'Find Similar' | zvtranslate }}</zv-header>
    <ion-content><app-no-result /></ion-content>
  `,
})
export class FindSimilarPage {}

export const FindSimilarPageModule: Routes = [{ path: '', component: FindSimilarPage }];
