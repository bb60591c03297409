import { Component, inject, ViewChild } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { DeliveryTimeOption, FreightType, ShippingDiscountRule } from '../../../../core/records/product-detail';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ZvCarouselComponent } from '../../../../shared/carousel/carousel.component';
import { openSheet } from '../../../../shared/sheet';
import { Condition, discountTerms, discountTitle } from '../../../catalogue/shared/shipping-discount';
import { ProductPageState } from '../product-page-state';
import { DeliverySheetComponent } from './delivery-sheet.component';

@Component({
  selector: 'app-shipping',
  imports: [AppSharedModule, ZvCarouselComponent],
  templateUrl: './shipping.component.html',
  styleUrl: './shipping.component.css',
})
export class ShippingComponent {
  readonly titleOf = discountTitle;

  private chosenIndex = 0;
  private readonly state = inject(ProductPageState);
  private readonly modalCtrl = inject(ModalController);

  @ViewChild(ZvCarouselComponent) readonly carousel?: ZvCarouselComponent<ShippingDiscountRule>;

  get rules(): ShippingDiscountRule[] {
    return this.state.extras.value?.shippingDiscounts ?? NO_RULES;
  }

  /** The option at `chosenIndex`, or the first one if the product now shown has fewer options. */
  get delivery(): DeliveryTimeOption | undefined {
    return this.options[this.chosenIndex] ?? this.options[0];
  }

  /** Returns the conditions of a discount, without a handling fee of 0. */
  terms(rule: ShippingDiscountRule): Condition[] {
    return discountTerms(rule).filter(([label]) => label !== 'Handling fee' || rule.fee);
  }

  /** Whether VIP customers get an extra discount. False if the whole discount is only for VIP customers. */
  hasExtraVipDiscount({ freightType, vipRatingId, vipRebate }: ShippingDiscountRule): boolean {
    return freightType !== FreightType.Vip && !!vipRatingId && !!vipRebate;
  }

  /** Lets the customer choose which shipping time is shown. This doesn't change how an order is shipped. */
  async chooseShownDelivery(): Promise<void> {
    const { options, delivery } = this;
    const props = { options, chosenIndex: options.indexOf(delivery!) };
    this.chosenIndex = (await openSheet<number>(this.modalCtrl, DeliverySheetComponent, props)) ?? this.chosenIndex;
  }

  private get options(): DeliveryTimeOption[] {
    return this.state.extras.value?.deliveryNames ?? [];
  }
}

/** A constant, because the carousel returns to its start for each new array. */
const NO_RULES: ShippingDiscountRule[] = [];
