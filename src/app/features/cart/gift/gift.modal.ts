import { Component, inject, Input } from '@angular/core';
import type { ModalController } from '../../../core/overlay-controllers';
import { GiftProduct } from '../../../core/records/cart';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { openSheet } from '../../../shared/sheet';
import { ProductActions } from '../../catalogue/shared/product-actions.service';

export interface GiftModalProps {
  currentGiftProducts: GiftProduct[];
  /** Product id of the gift that is part of the order. */
  chosenId?: number;
}

/** Lets the customer choose a free gift. Returns undefined if they choose none. */
export const chooseGift = (modals: ModalController, props: GiftModalProps): Promise<GiftProduct | undefined> =>
  openSheet(modals, GiftModalComponent, { ...props });

@Component({
  selector: 'app-gift-modal',
  imports: [AppSharedModule, LazyImageDirective],
  templateUrl: './gift.modal.html',
  styleUrl: './gift.modal.css',
})
export class GiftModalComponent implements GiftModalProps {
  @Input() currentGiftProducts: GiftProduct[] = [];
  @Input() chosenId?: number;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  private readonly actions = inject(ProductActions);

  /** Closes the sheet with the chosen gift. */
  replaceGift(gift: GiftProduct): void {
    void this.modal.dismiss(gift);
  }

  /** Closes the sheet, and opens the product. */
  async toProductDetail(gift: GiftProduct): Promise<void> {
    await this.modal.dismiss();
    this.actions.open(gift);
  }
}
