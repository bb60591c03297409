import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, ContentChild, Input, TemplateRef } from '@angular/core';
import { AppSharedModule } from '../app-shared';
import { ZvCarouselComponent } from '../carousel/carousel.component';

const ITEMS_PER_VIEW = 2;

/**
 * A carousel with two items side by side. Expects the template of an item as content:
 *
 *     <zv-pair-carousel [items]="products"><ng-template let-product>…</ng-template></zv-pair-carousel>
 */
@Component({
  selector: 'zv-pair-carousel',
  imports: [AppSharedModule, NgTemplateOutlet, ZvCarouselComponent],
  template: `
    <zv-carousel #slides [slides]="items" [slidesPerView]="itemsPerView" [gapPx]="10" [loop]="loop">
      <ng-template let-each>
        <ng-container [ngTemplateOutlet]="itemTemplate" [ngTemplateOutletContext]="{ $implicit: each }" />
      </ng-template>
    </zv-carousel>
    <button
      type="button"
      class="zv-tap"
      data-quick
      [class.end]="!loop && !slides.index"
      [attr.aria-label]="'Previous' | zvtranslate"
      (click)="slides.previous()"
    >
      <zv-icon name="chevron-back" />
    </button>
    <button
      type="button"
      class="zv-tap"
      data-quick
      [class.end]="!loop && slides.index + itemsPerView >= items.length"
      [attr.aria-label]="'Next' | zvtranslate"
      (click)="slides.next()"
    >
      <zv-icon name="chevron-forward" />
    </button>
  `,
  styles: `
    zv-carousel {
      grid-column: 1 / -1;
      min-width: 0;
    }
    /* no more items in this direction */
    .end {
      visibility: hidden;
    }
  `,
  host: { class: 'zv-pair-carousel' },
})
export class PairCarouselComponent<T> {
  @Input({ required: true }) items: readonly T[] = [];
  @Input({ transform: booleanAttribute }) loop = false;

  @ContentChild(TemplateRef) itemTemplate!: TemplateRef<{ $implicit: T }>;

  readonly itemsPerView = ITEMS_PER_VIEW;
}
