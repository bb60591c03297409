import { Component, Input } from '@angular/core';
import { OrderReview } from '../../../core/records/order';
import { AppSharedModule } from '../../../shared/app-shared';
import { StarsComponent } from '../../../shared/price/stars.component';

@Component({
  selector: 'app-given-review',
  imports: [AppSharedModule, StarsComponent],
  template: `
    @for (part of parts; track part.label) {
      <h3>{{ part.label | zvtranslate }}</h3>
      @if (part.score !== undefined) {
        <zv-stars [value]="part.score" />
      }
      <p [innerHTML]="part.comment | keepHtml"></p>
    }
  `,
  styles: `
    h3 {
      margin-top: var(--zv-3);
      font: var(--zv-small);
      font-weight: 600;
    }
    h3:first-child {
      margin-top: 0;
    }
  `,
})
export class GivenReviewComponent {
  @Input({ required: true }) review!: OrderReview;

  /** Parts of the review, without optional ones that are empty. */
  get parts(): { label: string; score?: number; comment?: string | null }[] {
    const { qualityScore, qualityComment, shipmentScore, shipmentComment, serviceScore, serviceComment, otherComment } =
      this.review;
    const parts = [
      { label: 'Products Quality', score: qualityScore ?? 0, comment: qualityComment },
      { label: 'Shipment', score: shipmentScore ?? 0, comment: shipmentComment },
      { label: 'Customer Service', score: serviceScore || undefined, comment: serviceComment },
      { label: 'Your other comments or suggestion', comment: otherComment },
    ];
    return parts.filter(({ score, comment }) => score !== undefined || comment);
  }
}
