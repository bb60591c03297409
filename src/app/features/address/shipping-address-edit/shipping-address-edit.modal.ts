import { Component, inject, Input, OnInit, ViewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Observable } from 'rxjs';
import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { CustomerAddress, SaveAddressResult } from '../../../core/records/address';
import { ResponseState } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { Mutation } from '../../../shared/mutation';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { AddressDrafts } from '../address-drafts.service';
import { AddressFormComponent } from '../address-form/address-form.component';
import { AddressSaver } from '../address-saver.service';

export interface ShippingAddressEditProps {
  /** Undefined for a new address. */
  address?: CustomerAddress;
  /** Whether the checkout needs this address. Then closing the form leads back to the cart. */
  addressNull?: boolean;
  isBillAddress?: boolean;
  /** Id of the order's other address: for billing if this one is for shipping, for shipping if this one is for billing. */
  sideId?: number;
  focusFieldId?: string;
}

export type ShippingAddressEditResult =
  { dismissed: true; address: CustomerAddress; backToCart?: undefined } | { backToCart: true; address?: undefined };

/**
 * Opens the form for an address. Returns the saved address, `backToCart` if the form was closed although the checkout needs
 * the address, or undefined.
 */
export async function openAddressForm(
  modalCtrl: ModalController,
  props: ShippingAddressEditProps,
): Promise<ShippingAddressEditResult | undefined> {
  const component = ShippingAddressEditPage;
  const result = await openModal<ShippingAddressEditResult>(modalCtrl, { component, componentProps: { ...props } });
  // the phone's back button closes the form without a result
  return result ?? (props.addressNull ? { backToCart: true } : undefined);
}

/** Modal of the checkout with the form for a new, incomplete or wrong address. */
@Component({
  selector: 'app-shipping-address-edit',
  imports: [AddressFormComponent, AppSharedModule, IonContent, IonSpinner, NotificationComponent],
  templateUrl: './shipping-address-edit.modal.html',
})
export class ShippingAddressEditPage implements ShippingAddressEditProps, OnInit {
  @Input() address?: CustomerAddress;
  @Input() addressNull = false;
  @Input() isBillAddress = false;
  @Input() sideId?: number;
  @Input() focusFieldId?: string;
  @ViewChild(AddressFormComponent) private readonly form!: AddressFormComponent;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;
  /** The copy of the address that the form changes. */
  typed!: CustomerAddress;
  readonly saving = new Mutation();

  private readonly checkOutRest = inject(CheckOutRest);
  private readonly drafts = inject(AddressDrafts);
  private readonly addressSaver = inject(AddressSaver);

  get title(): string {
    return this.typed.id ? 'Edit Address' : 'Add a New Shipping Address';
  }

  ngOnInit(): void {
    const defaultCountry = { countryId: UNITED_STATES, countryName: 'United States'.zvtranslate(), areaCode: '1' };
    this.typed = this.drafts.open(this.address?.id ? this.address : { ...this.address, ...defaultCountry });
  }

  /**
   * Checks and saves the address, closes the form and returns the address. If something is wrong, tells the customer, or puts
   * the server's corrections into the form.
   */
  clickSave(): void {
    const request = this.form.save((address) => this.sendAddress(address));
    this.saving.run(request, {
      isSuccess: (result) => result?.res.state === ResponseState.Success,
      onSuccess: ({ address }) => {
        this.drafts.remove(this.typed);
        void this.modal.dismiss({ dismissed: true, address });
      },
      onRefused: (result) => this.form.showRejection(result?.res.state, result?.address),
      // `AddressSaver` has already checked the outcome
      onUnknownOutcome: () => undefined,
    });
  }

  /** Closes the form without saving. Only the draft of a new address is kept. */
  close(): void {
    if (this.typed.id) this.drafts.remove(this.typed);
    void this.modal.dismiss(this.addressNull ? { backToCart: true } : undefined);
  }

  /**
   * Saves the address for shipping or billing, as `isBillAddress` says. The first address is for both, also if a correction
   * has given it an id, and so is an address that the order already uses for both.
   */
  private sendAddress(address: CustomerAddress): Observable<SaveAddressResult> {
    const isForBoth = (this.sideId ?? undefined) === this.address?.id;
    const request = this.checkOutRest.saveAddress(
      address,
      isForBoth || this.isBillAddress,
      isForBoth || !this.isBillAddress,
    );
    return this.addressSaver.save(address, request, (saved) => ({
      res: { state: ResponseState.Success },
      address: saved,
    }));
  }
}
