import { Component, Input } from '@angular/core';
import { RatingPrice } from '../../../../core/records/product-detail';
import { AppSharedModule } from '../../../../shared/app-shared';

@Component({
  selector: 'app-member-prices',
  imports: [AppSharedModule],
  template: `
    <div class="ion-content-scroll-host">
      <h2>{{ 'Member Discounts Up to 20% OFF' | zvtranslate }}</h2>
      <dl class="zv-sum">
        @for (price of prices; track price.ratingName) {
          <div>
            <dt>{{ '{0} Price' | zvtranslate: (price.ratingName | zvtranslate) }}{{ ':' | zvtranslate }}</dt>
            <dd>
              <b>{{ price.salePrice | money }}</b> <span class="zv-off">{{ price.offDiscount }}%</span>
            </dd>
          </div>
        }
      </dl>
    </div>
  `,
  styles: `
    .ion-content-scroll-host {
      padding: var(--zv-2) var(--zv-4) calc(var(--zv-6) + var(--zv-safe-area-bottom));
    }
    h2 {
      margin-bottom: var(--zv-3);
      font: var(--zv-title);
    }
    .zv-sum > div {
      padding: var(--zv-2) 0;
    }
    b {
      margin-right: var(--zv-2);
    }
  `,
})
export class MemberPricesComponent {
  @Input({ required: true }) prices!: RatingPrice[];
}
