import { Component, Input, OnChanges } from '@angular/core';
import { RecommendationCategory } from '../../../core/records/home';
import { AppSharedModule } from '../../../shared/app-shared';
import { CategoryBarComponent } from '../../catalogue/shared/category-bar.component';
import { LikeProductListComponent } from '../../catalogue/shared/like-product-list.component';

/** Endless recommendations, one list for each category. A list is created when its category is first selected. */
@Component({
  selector: 'app-also-like',
  imports: [AppSharedModule, CategoryBarComponent, LikeProductListComponent],
  templateUrl: './also-like.component.html',
  styles: ':host { display: block }',
})
export class AlsoLikeComponent implements OnChanges {
  @Input({ required: true }) categories: RecommendationCategory[] = [];

  categoryId = 0;
  loadedCategoryIds = new Set<number>();

  /**
   * Keeps the selected category if the server still sends it, otherwise selects the first one. Removes the lists of the
   * other categories.
   */
  ngOnChanges(): void {
    const isKnown = this.categories.some(({ id }) => id === this.categoryId);
    this.categoryId = isKnown ? this.categoryId : (this.categories[0]?.id ?? 0);
    this.loadedCategoryIds = new Set([this.categoryId]);
  }

  /** Shows the recommendations of a category. */
  changeType(id: number): void {
    this.categoryId = id;
    this.loadedCategoryIds.add(id);
  }
}
