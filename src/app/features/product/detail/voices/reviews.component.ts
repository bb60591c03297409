import { Component, inject } from '@angular/core';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ReviewComponent } from '../../voices/review.component';
import { ProductVisit } from '../product-visit';
import { VoicePages } from './voice-pages.service';

/** With fewer the page shows them all. */
const FEW = 2;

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
  readonly visit = inject(ProductVisit);
  private readonly pages = inject(VoicePages);

  get hasMore(): boolean {
    return (this.visit.detail?.product?.totalReview ?? 0) > FEW;
  }

  toFeaturedReviews(): void {
    this.pages.open('featured-reviews-list', TrackPosition.FeaturedReviewsMore);
  }
}
