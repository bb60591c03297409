import { Component, inject, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { RecommendationCategory } from '../../../core/records/home';
import { IndexRest } from '../../../core/rest/index-rest';
import { onSessionChange } from '../../../shared/on-session-change';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { CategoryBarComponent } from '../shared/category-bar.component';
import { LikeProductListComponent } from '../shared/like-product-list.component';

/** Page with recommended products, of all categories or a chosen one. */
@Component({
  selector: 'app-you-may-also-like',
  imports: [...PAGE_IMPORTS, CategoryBarComponent, LikeProductListComponent],
  templateUrl: './you-may-also-like.page.html',
  styleUrl: './you-may-also-like.page.css',
})
export class YouMayAlsoLikePage implements OnInit {
  showCategoryNames: RecommendationCategory[] = [];
  categoryId = 0;

  private readonly indexRest = inject(IndexRest);
  /** The categories to choose from. Products are shown even while they load, or if that fails. */
  readonly categoryNames = new RecordLoader(
    () => this.indexRest.likeCategoryName(),
    ({ data }) => this.setCategories(data ?? []),
  );

  constructor() {
    onSessionChange(() => this.categoryNames.load('session-changed'));
  }

  ngOnInit(): void {
    this.categoryNames.load('first-load');
  }

  private setCategories(categories: RecommendationCategory[]): void {
    this.showCategoryNames = categories;
    if (categories.length && !categories.some(({ id }) => id === this.categoryId)) this.categoryId = categories[0].id;
  }
}

export const YouMayAlsoLikePageModule: Routes = [{ path: '', component: YouMayAlsoLikePage }];
