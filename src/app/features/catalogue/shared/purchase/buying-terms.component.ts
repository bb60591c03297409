import { Component, Input } from '@angular/core';
import { AppSharedModule } from '../../../../shared/app-shared';
import { Purchase } from './purchase';

/** The minimum order quantity and the discount for large orders. */
@Component({
  selector: 'app-buying-terms',
  imports: [AppSharedModule],
  template: `
    @if (purchase.minQty > 1) {
      <p>
        {{ 'MOQ' | zvlabel }} <b>{{ purchase.minQty }} {{ 'packages' | zvtranslate: purchase.minQty }}</b>
      </p>
    }
    @let offer = purchase.offer?.batchWholeOffPromote;
    @if (!purchase.isReplacement && offer?.discount && offer?.startBatch) {
      <p class="offer">
        <zv-icon class="s" name="pricetag-outline" />
        {{ '{0}% off when your total order reaches {1}+ Qty!' | zvtranslate: offer?.discount : offer?.startBatch }}
      </p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--zv-2);
      font: var(--zv-small);
      color: var(--zv-ink-2);
    }
    :host:empty {
      display: none;
    }
    b {
      font-weight: 600;
      color: var(--zv-ink);
    }
    .offer {
      display: flex;
      gap: var(--zv-2);
      color: var(--zv-price);
    }
  `,
})
export class BuyingTermsComponent {
  @Input({ required: true }) purchase!: Purchase;
}
