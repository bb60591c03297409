import { Component, Input } from '@angular/core';
import { FeaturedReview } from '../../../core/records/product-detail';
import { AppSharedModule } from '../../../shared/app-shared';
import { StarsComponent } from '../../../shared/price/stars.component';

/** A customer's review of a product, its shipment and the service. */
@Component({
  selector: 'app-review',
  imports: [AppSharedModule, StarsComponent],
  template: `
    <p class="who">
      <b>{{ review.fullName }}</b>
      <span>{{ 'Order Number' | zvlabel }} {{ review.orderId }}</span>
      <span>{{ 'Date' | zvlabel }} {{ review.addDate }}, PT</span>
    </p>
    <dl>
      @for (score of scores; track score[0]) {
        <div>
          <dt>{{ score[0] | zvtranslate }}</dt>
          <dd><zv-stars wholeStarsOnly [value]="score[1]" /></dd>
        </div>
      }
    </dl>
    <p class="zv-wrap">{{ review.fullComment }}</p>
  `,
  styles: `
    :host {
      display: block;
    }
    :host(:nth-of-type(n + 2)) {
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
export class ReviewComponent {
  @Input({ required: true }) review!: FeaturedReview;

  /** Label and stars of each score that the customer has given. */
  get scores(): [string, number][] {
    const { qualityScore, shipmentScore, serviceScore } = this.review;
    const scores: [string, number][] = [
      ['Products Quality', qualityScore],
      ['Shipment', shipmentScore],
      ['Customer Service', serviceScore],
    ];
    return scores.filter(([, score]) => score != null);
  }
}
