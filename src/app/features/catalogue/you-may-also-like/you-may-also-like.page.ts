import { Component, inject, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { RecommendationCategory } from '../../../core/records/home';
import { IndexRest } from '../../../core/rest/index-rest';
import { onSessionChange } from '../../../shared/on-session-change';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { CategoryBarComponent } from '../shared/category-bar.component';
import { LikeProductListComponent } from '../shared/like-product-list.component';

/** Recommended products, of all categories or a chosen one. */
@Component({
  selector: 'app-you-may-also-like',
  imports: [...PAGE_IMPORTS, CategoryBarComponent, LikeProductListComponent],
  templateUrl: './you-may-also-like.page.html',
  styleUrl: './you-may-also-like.page.css',
})
export class YouMayAlsoLikePage implements OnInit {
  /** Categories to choose from. */
  showCategoryNames: RecommendationCategory[] = [];
  /** Id of the chosen category, 0 for all. */
  categoryId = 0;

  private readonly indexRest = inject(IndexRest);
  /** Products are shown even while the categories load, or if that fails. */
  readonly categoryLoader = new RecordLoader(
    () => this.indexRest.likeCategoryName(),
    ({ data }) => this.setCategories(data ?? []),
  );

  constructor() {
    onSessionChange(() => this.categoryLoader.load('session-changed'));
  }

  ngOnInit(): void {
    this.categoryLoader.load('first-load');
  }

  /** Shows the categories. If the chosen one is missing, chooses the first. */
  private setCategories(categories: RecommendationCategory[]): void {
    this.showCategoryNames = categories;
    if (categories.length && !categories.some(({ id }) => id === this.categoryId)) this.categoryId = categories[0].id;
  }
}

/** Routes of the page. */
export const YouMayAlsoLikePageModule: Routes = [{ path: '', component: YouMayAlsoLikePage }];
