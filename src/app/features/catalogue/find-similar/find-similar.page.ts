import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { NoResultComponent } from '../shared/product-feed/no-result.component';

/** Target of some links. There is no product to search for, so the page only offers other ways to continue. */
@Component({
  selector: 'app-find-similar-page',
  imports: [...PAGE_IMPORTS, NoResultComponent],
  template: `
    <zv-header>{{ 'Find Similar' | zvtranslate }}</zv-header>
    <ion-content><app-no-result /></ion-content>
  `,
})
export class FindSimilarPage {}

/** Routes of the page. */
export const FindSimilarPageModule: Routes = [{ path: '', component: FindSimilarPage }];
