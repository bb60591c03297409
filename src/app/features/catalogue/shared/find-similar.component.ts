import { Component, ElementRef, inject, Input } from '@angular/core';
import { showSimilarProducts } from '../../../shared/base/show-similar';
import { cardOf, CardRecord } from '../../../shared/product-cards';
import { SimilarOverlays } from './similar/similar-overlays.service';
import { SimilarShadeComponent } from './similar/similar-shade.component';

/**
 * Overlay with the button "Find Similar". Opened by a long press on a product picture or a tap in its corner. Renders nothing
 * while closed, since every card contains this component.
 */
@Component({
  selector: 'app-find-similar',
  imports: [SimilarShadeComponent],
  template: '@if (card?.similarShow) {<app-similar-shade [product]="card!" />}',
  styles: `
    :host {
      position: absolute;
      inset: 0 0 auto;
      z-index: 1;
      aspect-ratio: 1;
      pointer-events: none;
    }
    :host::after {
      content: '';
      position: absolute;
      right: 0;
      bottom: 0;
      width: var(--zv-touch);
      height: var(--zv-touch);
      pointer-events: auto;
    }
  `,
})
export class FindSimilarComponent {
  /** The product card, or a record that contains one. */
  @Input() p?: CardRecord;

  constructor() {
    inject(SimilarOverlays).register(inject<ElementRef<Element>>(ElementRef).nativeElement, this);
  }

  get card() {
    return this.p && cardOf(this.p);
  }

  open(): void {
    showSimilarProducts(this.p);
  }
}
