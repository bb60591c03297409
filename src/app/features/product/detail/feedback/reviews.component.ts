import { Component, inject } from '@angular/core';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ReviewComponent } from '../../feedback/review.component';
import { ProductPageState } from '../product-page-state';
import { FeedbackPages } from './feedback-pages.service';

/** Above this number of reviews, a "More" link appears. The server decides how many are shown here. */
const MORE_LINK_THRESHOLD = 2;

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
    @for (review of state.detail!.featuredReviews; track review.orderId) {
      <app-review [review]="review" />
    }
  `,
})
export class ReviewsComponent {
  readonly state = inject(ProductPageState);
  private readonly pages = inject(FeedbackPages);

  get hasMore(): boolean {
    return (this.state.detail?.product?.totalReview ?? 0) > MORE_LINK_THRESHOLD;
  }

  toFeaturedReviews(): void {
    this.pages.open('featured-reviews-list', TrackPosition.FeaturedReviewsMore);
  }
}
