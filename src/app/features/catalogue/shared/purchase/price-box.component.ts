import { Component, inject, Input } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { ClientInfo } from '../../../../core/session/client-info';
import { AppSharedModule } from '../../../../shared/app-shared';
import { PriceComponent } from '../../../../shared/price/price.component';
import { describeProduct } from '../product-facts';
import { showBadgeInfo } from './badge-info';
import { PromotionClockComponent } from './promotion-clock.component';
import { Purchase } from './purchase';

/** The price for the chosen quantity, the prices of other quantities and the end of the promotion. */
@Component({
  selector: 'app-price-box',
  imports: [AppSharedModule, PriceComponent, PromotionClockComponent],
  templateUrl: './price-box.component.html',
  styleUrl: './price-box.component.css',
})
export class PriceBoxComponent {
  @Input({ required: true }) purchase!: Purchase;

  private readonly modalCtrl = inject(ModalController);

  /** Most important reason for a low price, such as "New Customer Price". */
  get label(): string | undefined {
    return describeProduct(this.purchase.product, 'list').labels[0];
  }

  /** Whether `label` is "Lowest Price Ever". */
  get isLowestEver(): boolean {
    const { newGuestDisplay, newProductDisplay, lowestPriceEver } = this.purchase.product;
    return !!lowestPriceEver && !newGuestDisplay && !newProductDisplay;
  }

  /** Member level that gives the customer this price. Undefined without a level, and during a promotion. */
  get memberLevel(): string | undefined {
    const isMember = (ClientInfo.instance.customer?.rating?.id ?? 0) > 0;
    return isMember && !this.purchase.product.price.promotion ? this.purchase.offer!.rating : undefined;
  }

  explainLowest(): void {
    void showBadgeInfo(this.modalCtrl, 'lowest');
  }
}
