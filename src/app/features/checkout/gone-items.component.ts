import { Component, EventEmitter, Input, Output } from '@angular/core';
import { UnavailableItem } from '../../core/records/checkout';
import { AppSharedModule } from '../../shared/app-shared';
import { LazyImageDirective } from '../../shared/directives/lazy-image.directive';

const FOLDED_ITEM_COUNT = 3;

/** Lists sold-out items. */
@Component({
  selector: 'app-gone-items',
  imports: [AppSharedModule, LazyImageDirective],
  template: `
    <div class="zv-top">
      <h3>{{ title | zvtranslate }}</h3>
      <button type="button" class="zv-link" (click)="hide.emit()">{{ "Don't show again" | zvtranslate }}</button>
    </div>
    <ul>
      @for (item of isOpen ? items : items.slice(0, foldedItemCount); track item.id) {
        <li>
          <span class="zv-pic"><img [data-original]="item.product.mainImageName" alt="" /></span>
          <span>
            <span [innerHTML]="item.product.name | keepHtml"></span> ({{ item.product.code }})
            @if (fee > 0) {
              <br />{{ 'Pack' | zvtranslate }}+: {{ fee | money }}
            }
          </span>
        </li>
      }
    </ul>
    @if (items.length > foldedItemCount) {
      <button type="button" class="more" [attr.aria-expanded]="isOpen" (click)="isOpen = !isOpen">
        {{ (isOpen ? 'Show Less' : 'View More') | zvtranslate }}
        <zv-icon class="s" [name]="isOpen ? 'chevron-up' : 'chevron-down'" />
      </button>
    }
  `,
  styleUrl: './gone-items.component.css',
})
export class GoneItemsComponent {
  @Input({ required: true }) title!: string;
  @Input({ required: true }) items!: UnavailableItem[];
  /** Repacking fee of a free gift, in the customer's currency. */
  @Input() fee = 0;
  @Output() readonly hide = new EventEmitter<void>();

  readonly foldedItemCount = FOLDED_ITEM_COUNT;
  isOpen = false;
}
