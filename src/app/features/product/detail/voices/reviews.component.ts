import { Component, inject } from '@angular/core';
import { FeaturedReview } from '../../../../core/records/product-detail';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { StarsComponent } from '../../../../shared/price/stars.component';
import { ProductVisit } from '../product-visit';
import { VoicePages } from './voice-pages.service';

/** With fewer the page shows them all. */
const FEW = 2;

/** What customers say who have bought the product. */
@Component({
  selector: 'app-reviews',
  imports: [AppSharedModule, StarsComponent],
  template: `
    <div class="zv-top">
      <h2>{{ 'Featured Reviews' | zvtranslate }}</h2>
      @if (hasMore) {
        <button type="button" class="zv-link" (click)="toFeaturedReviews()">{{ 'More' | zvtranslate }} &gt;&gt;</button>
      }
    </div>
    @for (review of visit.detail!.featuredReviews; track review.orderId) {
      <article>
        <p class="who">
          <b>{{ review.fullName }}</b>
          <span>{{ 'Order Number' | zvtranslate }}: {{ review.orderId }}</span>
          <span>{{ 'Date' | zvtranslate }}: {{ review.addDate }}, PT</span>
        </p>
        <dl>
          @for (score of scoresOf(review); track score[0]) {
            <div>
              <dt>{{ score[0] | zvtranslate }}</dt>
              <dd><zv-stars [value]="score[1]" /></dd>
            </div>
          }
        </dl>
        <p>{{ review.fullComment }}</p>
      </article>
    }
  `,
  styles: `
    article + article {
      margin-top: var(--zv-3);
      padding-top: var(--zv-3);
      border-top: 1px solid var(--zv-line);
    }
    .who {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--zv-3);
      font: var(--zv-small);
      color: var(--zv-ink-3);
    }
    b {
      flex: 1 0 100%;
      font: var(--zv-text);
      font-weight: 600;
      color: var(--zv-ink);
    }
    dl {
      display: flex;
      flex-wrap: wrap;
      gap: var(--zv-1) var(--zv-4);
      margin: var(--zv-2) 0;
      font: var(--zv-small);
      color: var(--zv-ink-3);
    }
  `,
})
export class ReviewsComponent {
  readonly visit = inject(ProductVisit);
  private readonly pages = inject(VoicePages);

  get hasMore(): boolean {
    return this.visit.detail!.product.totalReview > FEW;
  }

  scoresOf({ qualityScore, shipmentScore, serviceScore }: FeaturedReview): [string, number][] {
    return [
      ['Products Quality', qualityScore],
      ['Shipment', shipmentScore],
      ['Customer Service', serviceScore],
    ];
  }

  toFeaturedReviews(): void {
    this.pages.open('featured-reviews-list', TrackPosition.FeaturedReviewsMore);
  }
}
