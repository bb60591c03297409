import { Component, Input, OnChanges } from '@angular/core';
import { RecommendationCategory } from '../../../core/records/home';
import { AppSharedModule } from '../../../shared/app-shared';
import { LikeProductListComponent } from '../../catalogue/pieces/like-product-list.component';
import { centre } from './centre';

/**
 * Recommendations without end, a stream for each category. A stream is made when its category is first chosen and then
 * kept; new categories come with new answers of the shop and start all streams anew.
 */
@Component({
  selector: 'app-also-like',
  imports: [AppSharedModule, LikeProductListComponent],
  templateUrl: './also-like.component.html',
  styleUrl: './also-like.component.css',
})
export class AlsoLikeComponent implements OnChanges {
  @Input({ required: true }) categories: RecommendationCategory[] = [];

  categoryId = 0;
  loadedCategoryIds = new Set<number>();

  ngOnChanges(): void {
    const known = this.categories.some(({ id }) => id === this.categoryId);
    this.categoryId = known ? this.categoryId : (this.categories[0]?.id ?? 0);
    this.loadedCategoryIds = new Set([this.categoryId]);
  }

  /** Who is far down in one stream begins at the top of the next: there the bar has left its place at the `top`. */
  changeType(id: number, button: HTMLElement, top: HTMLElement): void {
    centre(button);
    this.categoryId = id;
    this.loadedCategoryIds.add(id);
    const stuck = top.getBoundingClientRect().top < button.getBoundingClientRect().top - 1;
    if (stuck) top.scrollIntoView();
  }
}
