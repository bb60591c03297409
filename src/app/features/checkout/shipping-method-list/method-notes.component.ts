import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import {
  AUSTRALIA_POST,
  CANADA,
  CONTAINER,
  NAIL_FASHION_METHODS,
  OWN_FORWARDER,
  UNITED_STATES,
  US_AIR_FREIGHT,
} from '../../../core/country-and-shipping-ids';
import { ShippingMethod } from '../../../core/records/shipping';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { percentOffText, shippingDiscount } from '../../../shared/money-lines/money-line';
import { totalDeclared } from '../customs/declaration';
import { noticesOf } from '../customs/method-notices';
import { ShippingChoice } from '../shipping-choice.service';
import { FREE_FOR_COMPANIES } from './checks';
import { ContainerNoteComponent } from './container-note.component';

const EXPRESS_FOR_COMPANIES =
  'If you like to take the order by DHL / FedEx / UPS / TNT, please kindly provide your company name. If you are a private buyer, please choose other shipping methods than DHL/FedEx/UPS/TNT.';

/** Notes on a shipping method and, if it is chosen, the fields that it needs. */
@Component({
  selector: 'app-method-notes',
  imports: [AppSharedModule, ContainerNoteComponent, FieldComponent],
  templateUrl: './method-notes.component.html',
  styleUrl: './method-notes.component.css',
})
export class MethodNotesComponent {
  @Input({ required: true }) method!: ShippingMethod;
  @Input() isChosen = false;
  @Output() readonly editAddress = new EventEmitter<void>();

  // stays empty without a checkout
  readonly choice = inject(ShippingChoice, { optional: true }) ?? new ShippingChoice();
  private readonly navCtrl = inject(NavController);

  get notices(): string[] {
    return noticesOf(this.method);
  }

  get companyTip(): string {
    return this.method.status.freeShipping ? FREE_FOR_COMPANIES : EXPRESS_FOR_COMPANIES;
  }

  private usesMethod(...ids: number[]): boolean {
    return ids.includes(this.method.deliveryId);
  }

  /** Whether the goods go by container. With free shipping, the shop chooses the carrier. */
  get isContainer(): boolean {
    return this.usesMethod(CONTAINER) && !this.method.status.freeShipping;
  }

  /** Whether to show the phone number for a check: the Australian post calls before it delivers. */
  get isPhoneNeeded(): boolean {
    return this.usesMethod(AUSTRALIA_POST) && !this.method.status.freeShipping;
  }

  get isPickUp(): boolean {
    return this.usesMethod(OWN_FORWARDER);
  }

  get isForNailFashion(): boolean {
    return this.usesMethod(...NAIL_FASHION_METHODS);
  }

  /** Air freight to the United States charges for at least 5 kg. */
  get isBelow5Kg(): boolean {
    const country = this.choice.needInfo?.address.countryId;
    return this.usesMethod(US_AIR_FREIGHT) && country === UNITED_STATES && this.method.weight < 5000;
  }

  /** Limit for the declared value with this method, in US dollars. Undefined unless the order declares more. */
  get isUnder140(): number | undefined {
    const { needInfo: orderData, invoiceInfo } = this.choice;
    if (!orderData?.under140TipIds.includes(this.method.deliveryId)) return undefined;
    const limitUsd = orderData.address.countryId === CANADA ? 140 : 130;
    return totalDeclared(invoiceInfo) / orderData.currency.rate > limitUsd ? limitUsd : undefined;
  }

  /** Shipping discount in percent, to show after a surcharge. */
  get discountSuffix(): string {
    return percentOffText(shippingDiscount(this.method.rebate, this.method.vipRebate));
  }

  /** Estimated Norwegian tax. */
  get getEstimatedTaxAmount(): number {
    return 0.25 * this.choice.invoiceInfo.goodsValue;
  }

  continueShopping(): void {
    void this.navCtrl.navigateRoot('tabs/home');
  }
}
