import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, ContentChild, Input, TemplateRef } from '@angular/core';
import { AppSharedModule } from '../app-shared';
import { ZvCarouselComponent } from '../carousel/carousel.component';

const IN_SIGHT = 2;

/**
 * Two things beside one another, the next ones at the arrows. Its content is the template of one:
 *
 *     <zv-shelf [things]="products"><ng-template let-product>…</ng-template></zv-shelf>
 */
@Component({
  selector: 'zv-shelf',
  imports: [AppSharedModule, NgTemplateOutlet, ZvCarouselComponent],
  template: `
    <zv-carousel #slides [slides]="things" [perView]="inSight" [gap]="10" [loop]="loop">
      <ng-template let-each>
        <ng-container [ngTemplateOutlet]="thing" [ngTemplateOutletContext]="{ $implicit: each }" />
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
      [class.end]="!loop && slides.index + inSight >= things.length"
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
    /* there is nothing further that way */
    .end {
      visibility: hidden;
    }
  `,
  host: { class: 'zv-shelf' },
})
export class ShelfComponent<T> {
  @Input({ required: true }) things: readonly T[] = [];
  @Input({ transform: booleanAttribute }) loop = false;

  @ContentChild(TemplateRef) thing!: TemplateRef<{ $implicit: T }>;

  readonly inSight = IN_SIGHT;
}
