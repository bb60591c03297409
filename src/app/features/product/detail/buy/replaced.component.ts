import { Component, EventEmitter, inject, Output } from '@angular/core';
import { ClientInfo } from '../../../../core/session/client-info';
import { AppSharedModule } from '../../../../shared/app-shared';
import { unitPrice } from '../../../../shared/price/analytics-item';
import { ProductPageState } from '../product-page-state';

/** Explains that the opened product is no longer sold, and that the page shows its replacement. */
@Component({
  selector: 'app-replaced',
  imports: [AppSharedModule],
  template: `
    @if (replacement; as product) {
      <section class="zv-part">
        <div class="who">
          <span class="zv-pic"><img [src]="product.base.image" alt="" /></span>
          <dl>
            <dt [innerHTML]="product.base.name + ' (' + product.base.code + ')' | keepHtml"></dt>
            <dd>
              {{ 'Package Size' | packageSize: info.lang : product | zvlabel }} {{ product.base.unitQty }}
              {{ product.base.unit }} {{ 'per package' | perpackage: info.lang : product | zvtranslate }}
            </dd>
            <dd>{{ 'Shipping Weight' | zvlabel }} {{ product.base.weight }} (g)</dd>
            <dd>{{ 'Price/Package' | zvlabel }} {{ unitPrice(product).now || undefined | money }}</dd>
          </dl>
        </div>
        <p class="zv-tip">
          <zv-icon name="swap-horizontal-outline" />
          <span>
            {{
              'Sorry, the item is permanently removed from zorvani. The following item is similar with it which may be a good replacement.'
                | zvtranslate
            }}
            {{ 'If you have any questions, please feel free to' | zvtranslate }}
            <span class="whole"
              ><button type="button" class="zv-link" (click)="contact.emit()">{{ 'Contact Us' | zvtranslate }}</button
              >.</span
            >
          </span>
        </p>
      </section>
    }
  `,
  styles: `
    .who {
      display: flex;
      gap: var(--zv-3);
      margin-bottom: var(--zv-3);
    }
    .zv-pic {
      flex: none;
      align-self: start;
      width: 76px;
      border-radius: var(--zv-2);
    }
    dl {
      font: var(--zv-small);
      color: var(--zv-ink-2);
    }
    dt {
      color: var(--zv-ink);
    }
    /* keeps the full stop on the line of the link */
    .whole {
      white-space: nowrap;
    }
  `,
})
export class ReplacedComponent {
  readonly info = ClientInfo.instance;
  readonly unitPrice = unitPrice;
  @Output() readonly contact = new EventEmitter<void>();

  private readonly state = inject(ProductPageState);

  /**
   * Undefined if the opened product is still sold. Until the details have loaded, returns the shown product: it is nearly
   * always the replacement, so the layout doesn't change afterwards.
   */
  get replacement() {
    const { rePid, detail, offer } = this.state;
    if (!rePid) return undefined;
    return detail ? detail.repeatProduct : offer?.product;
  }
}
