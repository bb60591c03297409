import { Component, inject, ViewChild } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { DeliveryTimeOption, FreightType, ShippingDiscountRule } from '../../../../core/records/product-detail';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ZvCarouselComponent } from '../../../../shared/carousel/carousel.component';
import { openSheet } from '../../../../shared/sheet';
import { Condition, discountTerms, discountTitle } from '../../../catalogue/shared/shipping-discount';
import { ProductPageState } from '../product-page-state';
import { DeliverySheetComponent } from './delivery-sheet.component';

/** How long a parcel travels, and when that costs less. */
@Component({
  selector: 'app-shipping',
  imports: [AppSharedModule, ZvCarouselComponent],
  templateUrl: './shipping.component.html',
  styleUrl: './shipping.component.css',
})
export class ShippingComponent {
  readonly titleOf = discountTitle;

  private chosen = 0;
  private readonly visit = inject(ProductPageState);
  private readonly modalCtrl = inject(ModalController);

  @ViewChild(ZvCarouselComponent) readonly carousel?: ZvCarouselComponent<ShippingDiscountRule>;

  get rules(): ShippingDiscountRule[] {
    return this.visit.extras.value?.shippingDiscounts ?? NONE;
  }

  /** Another product may come in fewer ways. */
  get delivery(): DeliveryTimeOption | undefined {
    return this.options[this.chosen] ?? this.options[0];
  }

  /** Nobody is told of a fee of nothing. */
  terms(rule: ShippingDiscountRule): Condition[] {
    return discountTerms(rule).filter(([label]) => label !== 'Handling fee' || rule.fee);
  }

  /** A discount for members has it in its title. */
  hasExtra({ freightType, vipRatingId, vipRebate }: ShippingDiscountRule): boolean {
    return freightType !== FreightType.Vip && !!vipRatingId && !!vipRebate;
  }

  async choose(): Promise<void> {
    const { options, delivery } = this;
    const props = { options, chosen: options.indexOf(delivery!) };
    this.chosen = (await openSheet<number>(this.modalCtrl, DeliverySheetComponent, props)) ?? this.chosen;
  }

  private get options(): DeliveryTimeOption[] {
    return this.visit.extras.value?.deliveryNames ?? [];
  }
}

const NONE: ShippingDiscountRule[] = [];
