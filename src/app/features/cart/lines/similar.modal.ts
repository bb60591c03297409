/*
 * Shows a grid of product cards in a sheet, which `openSimilarProducts` opens with products that
 * the caller has already loaded. A tap on a card closes the sheet before the product opens. Adding
 * to the cart and choosing sizes go straight to `ProductActions`, without a call here that closes
 * the sheet.
 */
import { Component, inject, Input } from '@angular/core';
import type { ModalController } from '../../../core/overlay-controllers';
import { ProductCard } from '../../../core/records/product-card';
import { AppSharedModule } from '../../../shared/app-shared';
import { openSheet } from '../../../shared/sheet';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { ProductCardComponent } from '../../catalogue/shared/product-card.component';

export const openSimilarProducts = (modals: ModalController, similarProducts: ProductCard[]) =>
  openSheet(modals, SimilarModalComponent, { similarProducts });

/** Products that are similar to an unavailable one. */
@Component({
  selector: 'app-similar-modal',
  imports: [AppSharedModule, ProductCardComponent],
  template: `
    <h2>{{ 'Similar Items' | zvtranslate }}</h2>
    <div class="ion-content-scroll-host">
      @for (product of similarProducts; track product.base.id) {
        <app-product-card
          kind="like"
          [hideFindSimilar]="true"
          [product]="product"
          (openTapped)="openProduct(product)"
          (addTapped)="actions.addToCart(product, { confirmByToast: true })"
          (sizesRequested)="actions.openQuickView(product, { confirmByToast: true })"
        />
      }
    </div>
  `,
  styles: `
    h2 {
      padding: 0 var(--zv-4) var(--zv-3);
      font: var(--zv-title);
    }
    div {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(140px, 1fr));
      gap: var(--zv-2);
      max-height: 70vh;
      padding: var(--zv-3) var(--zv-3) calc(var(--zv-3) + var(--zv-safe-area-bottom));
      background: var(--zv-page);
    }
  `,
})
export class SimilarModalComponent {
  /**
   * Filled from the object given to `openSheet`, so its key there must have the same name as this
   * input.
   */
  @Input() similarProducts: ProductCard[] = [];

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  /**
   * Not private, because the template calls it too.
   */
  readonly actions = inject(ProductActions);

  /** Closes the sheet, and opens the product. */
  async openProduct(product: ProductCard): Promise<void> {
    // Waits until the sheet is dismissed, so that the product doesn't open while it is still
    // closing. If the dismissal fails, nothing opens.
    await this.modal.dismiss();
    this.actions.open(product);
  }
}
