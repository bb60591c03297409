import { Component, inject, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { RecommendationCategory } from '../../../core/records/home';
import { IndexRest } from '../../../core/rest/index-rest';
import { followAsker } from '../../../shared/follow-asker';
import { Loaded } from '../../../shared/loaded';
import { PAGE } from '../../../shared/page';
import { CategoryBarComponent } from '../pieces/category-bar.component';
import { LikeProductListComponent } from '../pieces/like-product-list.component';

/** Recommendations over the whole screen, of all categories or of one. */
@Component({
  selector: 'app-you-may-also-like',
  imports: [...PAGE, CategoryBarComponent, LikeProductListComponent],
  templateUrl: './you-may-also-like.page.html',
  styleUrl: './you-may-also-like.page.css',
})
export class YouMayAlsoLikePage implements OnInit {
  showCategoryNames: RecommendationCategory[] = [];
  categoryId = 0;

  private readonly indexRest = inject(IndexRest);
  /** The products of all categories need not wait for the names of the categories, nor miss them. */
  readonly names = new Loaded(
    () => this.indexRest.likeCategoryName(),
    ({ data }) => this.offer(data ?? []),
  );

  constructor() {
    followAsker(() => this.names.load('somebody else'));
  }

  ngOnInit(): void {
    this.names.load('asked');
  }

  private offer(categories: RecommendationCategory[]): void {
    this.showCategoryNames = categories;
    if (categories.length && !categories.some(({ id }) => id === this.categoryId)) this.categoryId = categories[0].id;
  }
}

export const YouMayAlsoLikePageModule: Routes = [{ path: '', component: YouMayAlsoLikePage }];
