import { ChangeDetectorRef, Component, EventEmitter, inject, Output } from '@angular/core';
import { Routes } from '@angular/router';
import { ShippingMethod } from '../../../core/records/shipping';
import { AppSharedModule } from '../../../shared/app-shared';
import { FormPage } from '../../../shared/form/form-page';
import { PriceComponent } from '../../../shared/price/price.component';
import { canBeChosen, ShippingChoice } from '../shipping-choice.service';
import { checksOf } from './checks';
import { CustomsInvoiceComponent } from './customs-invoice.component';
import { FreeDutyComponent } from './free-duty.component';
import { MethodDialogs } from './method-dialogs.service';
import { MethodNotesComponent } from './method-notes.component';

/** Two cards of the checkout: the shipping methods and the customs declaration. */
@Component({
  selector: 'app-shipping-method-list',
  imports: [AppSharedModule, CustomsInvoiceComponent, FreeDutyComponent, MethodNotesComponent, PriceComponent],
  templateUrl: './shipping-method-list.page.html',
  styleUrl: './shipping-method-list.page.css',
})
export class ShippingMethodListPage extends FormPage {
  @Output() readonly editAddress = new EventEmitter<{ res: true }>();

  // provided by the checkout. If the page is opened by its URL, the choice stays empty
  readonly choice = inject(ShippingChoice, { optional: true }) ?? new ShippingChoice();
  readonly dialogs = inject(MethodDialogs);
  readonly canBeChosen = canBeChosen;

  isShippingSectionExpanded = true;
  /** Whether the card of the customs declaration is open. */
  isShowInvoice = true;

  private readonly changeDetector = inject(ChangeDetectorRef);

  /** The available methods, also those that can't be chosen because the address is a P.O. box. */
  get methods(): ShippingMethod[] {
    return this.choice.needInfo?.shippingMethodList.filter(({ status }) => !status.embargo) ?? [];
  }

  /** Names of the methods that don't deliver to P.O. boxes. */
  get poBoxDisabledMethod(): string {
    return this.methods
      .filter(({ status }) => status.poBoxDisabled)
      .map((method) => this.nameOf(method))
      .join();
  }

  /** Returns the name, or "Free Shipping" for free methods that exclude P.O. boxes and leave the carrier to the shop. */
  nameOf({ status, shippingId, deliveryName }: ShippingMethod): string {
    return status.poBoxDisabled && status.freeShipping && !shippingId ? 'Free Shipping'.zvtranslate() : deliveryName;
  }

  toggleShippingSection(): void {
    this.isShippingSectionExpanded = !this.isShippingSectionExpanded;
  }

  /** Opens the cart with the items that have shipping restrictions. The number in the path makes it a new page. */
  toCart(): void {
    void this.navCtrl.navigateRoot(`/cart/${Date.now()}`, { queryParams: { isCheckOut: true }, replaceUrl: true });
  }

  /**
   * Returns whether a shipping method is chosen and all fields for it are valid. If not, shows the customer what to correct.
   */
  validAllData(): boolean {
    const isChosen = this.choice.parcel && !this.choice.needInfo?.address.noDeliveryCountry;
    const checks = checksOf(this.choice);
    const methodError = checks.find(([field, isWrong]) => !field && isWrong)?.[2];
    if (!isChosen || methodError) {
      void this.toasts.show(methodError ?? 'Please select Shipping Method!');
      this.scrollToMethods();
      return false;
    }
    this.isShippingSectionExpanded = this.isShowInvoice = true;
    this.changeDetector.detectChanges();
    return this.validate(checks);
  }

  scrollToMethods(): void {
    this.host.scrollIntoView({ behavior: 'smooth', block: 'start' });
  }
}

/** Routes of the page. */
export const ShippingMethodListPageModule: Routes = [{ path: '', component: ShippingMethodListPage }];
