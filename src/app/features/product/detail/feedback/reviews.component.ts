import { Component, inject } from '@angular/core';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ReviewComponent } from '../../feedback/review.component';
import { ProductPageState } from '../product-page-state';
import { FeedbackPages } from './feedback-pages.service';

/** With fewer the page shows them all. */
const PREVIEW_REVIEW_COUNT = 2;

/** What customers say who have bought the product. */
@Component({
  selector: 'app-reviews',
  imports: [AppSharedModule, ReviewComponent],
  template: `
    <div class="zv-top">
      <h2>{{ 'Featured Reviews' | zvtranslate }}</h2>
      @if (hasMore) {
        <button type="button" class="zv-link" (click)="toFeaturedReviews()">{{ 'More' | zvtranslate }} &gt;&gt;</button>
      }
    </div>
    @for (review of visit.detail!.featuredReviews; track review.orderId) {
      <app-review [review]="review" />
    }
  `,
})
export class ReviewsComponent {
  readonly visit = inject(ProductPageState);
  private readonly pages = inject(FeedbackPages);

  get hasMore(): boolean {
    return (this.visit.detail?.product?.totalReview ?? 0) > PREVIEW_REVIEW_COUNT;
  }

  toFeaturedReviews(): void {
    this.pages.open('featured-reviews-list', TrackPosition.FeaturedReviewsMore);
  }
}
