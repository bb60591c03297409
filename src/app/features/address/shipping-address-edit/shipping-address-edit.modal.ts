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
  /** Nothing for a new address. The form changes a copy. */
  address?: CustomerAddress;
  /** The checkout can't go on without an address. */
  addressNull?: boolean;
  isBillAddress?: boolean;
  /** The order's other address: of the billing address the one for shipping, and the reverse. */
  sideId?: number;
  /** The field to begin with, by the id of its element. */
  focusFieldId?: string;
}

/** The saved address, or that there is none and the customer goes back to the cart. */
export type ShippingAddressEditResult =
  { dismissed: true; address: CustomerAddress; backToCart?: undefined } | { backToCart: true; address?: undefined };

/** Opens the form, and answers nothing when it was just closed. */
export async function openAddressForm(
  modalCtrl: ModalController,
  props: ShippingAddressEditProps,
): Promise<ShippingAddressEditResult | undefined> {
  const component = ShippingAddressEditPage;
  const result = await openModal<ShippingAddressEditResult>(modalCtrl, { component, componentProps: { ...props } });
  // the phone's back button closes it without a word
  return result ?? (props.addressNull ? { backToCart: true } : undefined);
}

/** The form of the checkout for a new address, or for one that is incomplete or wrong. */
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

  clickSave(): void {
    const request = this.form.save((address) => this.sendAddress(address));
    this.saving.run(request, {
      isSuccess: (result) => result?.res.state === ResponseState.Success,
      onSuccess: ({ address }) => {
        this.drafts.remove(this.typed);
        void this.modal.dismiss({ dismissed: true, address });
      },
      onRefused: (result) => this.form.showRejection(result?.res.state, result?.address),
      // it was looked for, and is not there
      onUnknownOutcome: () => undefined,
    });
  }

  /** What was typed for a new address waits for the next time. */
  close(): void {
    if (this.typed.id) this.drafts.remove(this.typed);
    void this.modal.dismiss(this.addressNull ? { backToCart: true } : undefined);
  }

  /** One address may serve both sides of the order; the first one always does. */
  private sendAddress(address: CustomerAddress): Observable<SaveAddressResult> {
    const isForBoth = (this.sideId ?? undefined) === address.id;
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
