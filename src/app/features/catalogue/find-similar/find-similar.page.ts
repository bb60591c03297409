import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { PAGE } from '../../../shared/page';

/** Links may lead here. There is no product to find similar ones for, so all it has is the way back. */
@Component({
  selector: 'app-find-similar-page',
  imports: PAGE,
  template: `
    <zv-header>{{ 'Find Similar' | zvtranslate }}</zv-header>
    <ion-content />
  `,
})
export class FindSimilarPage {}

export const FindSimilarPageModule: Routes = [{ path: '', component: FindSimilarPage }];
