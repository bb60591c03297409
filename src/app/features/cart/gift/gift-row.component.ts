import { Component, inject } from '@angular/core';
import { ModalController } from '../../../core/overlay-controllers';
import { openHelpPage } from '../../../core/util/help-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PriceComponent } from '../../../shared/price/price.component';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { discountText } from '../../catalogue/shared/product-facts';
import { AddToWishlistDirective } from '../../wish-lists/shared/add-to-wishlist.directive';
import { CartGift } from '../cart-gift.service';

/** The free gift that is part of the order, or that a larger order would include. */
@Component({
  selector: 'app-gift-row',
  imports: [AddToWishlistDirective, AppSharedModule, LazyImageDirective, PriceComponent],
  templateUrl: './gift-row.component.html',
  styleUrl: './gift-row.component.css',
})
export class GiftRowComponent {
  readonly gifts = inject(CartGift);
  readonly actions = inject(ProductActions);
  readonly discountText = discountText;
  readonly openGiftHelp = () => openHelpPage('freeGift');

  private readonly modals = inject(ModalController);

  /** Lets the customer choose a gift for the order. Choosing the one that the order already contains removes it. */
  async showGiftModal(): Promise<void> {
    const { chooseGift } = await import('./gift.modal');
    const { currentGiftProducts, giftProduct, checkedGiftProduct } = this.gifts;
    const chosenId = checkedGiftProduct ? giftProduct?.base.id : undefined;
    const gift = await chooseGift(this.modals, { currentGiftProducts, chosenId });
    if (gift) this.gifts.replaceGift(gift);
  }
}
