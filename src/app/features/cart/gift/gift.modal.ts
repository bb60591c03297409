import { Component, inject, Input } from '@angular/core';
import type { ModalController } from '../../../core/overlay-controllers';
import { GiftProduct } from '../../../core/records/cart';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { openSheet } from '../../../shared/sheet';
import { ProductActions } from '../../catalogue/shared/product-actions.service';

export interface GiftModalProps {
  currentGiftProducts: GiftProduct[];
  /** Product id of the gift that comes along. */
  chosenId?: number;
}

/** Lets the customer choose the free gift. Nothing when the sheet was closed. */
export const chooseGift = (modals: ModalController, props: GiftModalProps): Promise<GiftProduct | undefined> =>
  openSheet(modals, GiftModalComponent, { ...props });

/** The gifts on offer, first those that this order has earned. */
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

  replaceGift(gift: GiftProduct): void {
    void this.modal.dismiss(gift);
  }

  async toProductDetail(gift: GiftProduct): Promise<void> {
    await this.modal.dismiss();
    this.actions.open(gift);
  }
}
