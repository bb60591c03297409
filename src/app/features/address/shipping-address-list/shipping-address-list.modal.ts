import { Component, inject, Input, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { CustomerAddress } from '../../../core/records/address';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { BackService } from '../../../shared/navigation/back.service';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { onSessionChange } from '../../../shared/on-session-change';
import { RecordLoader } from '../../../shared/record-loader';
import { openAddressForm } from '../shipping-address-edit/shipping-address-edit.modal';

export interface AddressChooserProps {
  /** Current address of the order. */
  address?: CustomerAddress;
  /** Id of the address that is marked as chosen. */
  checkAddressId?: number;
  isBillAddress?: boolean;
  /** Id of the order's other address: for billing if the list is for shipping, for shipping if the list is for billing. */
  sideId?: number;
}

/** Lets the customer choose or add a shipping or billing address for the order. Without a choice, returns `props.address`. */
export async function openAddressChooser(
  modalCtrl: ModalController,
  props: AddressChooserProps,
): Promise<CustomerAddress | undefined> {
  const component = ShippingAddressListPage;
  const result = await openModal<{ address?: CustomerAddress }>(modalCtrl, { component, componentProps: { ...props } });
  return result ? result.address : props.address;
}

/** Modal or page with the saved addresses, to choose one for the order. */
@Component({
  selector: 'app-shipping-address-list',
  imports: [AppSharedModule, IonContent, ModalHeadComponent, NotificationComponent],
  templateUrl: './shipping-address-list.modal.html',
  styleUrl: './shipping-address-list.modal.css',
})
export class ShippingAddressListPage implements AddressChooserProps, OnInit {
  @Input() address?: CustomerAddress;
  @Input() checkAddressId?: number;
  @Input() isBillAddress = false;
  @Input() sideId?: number;

  /** Set by the framework if the page is opened as a modal. */
  modal?: HTMLIonModalElement;
  readonly list = new RecordLoader(() => this.checkOutRest.addressList());

  private readonly checkOutRest = inject(CheckOutRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly back = inject(BackService);

  constructor() {
    onSessionChange(() => this.list.load('session-changed'));
  }

  ngOnInit(): void {
    this.list.load('first-load');
  }

  /** Closes the list and returns the address. If the address is incomplete, opens the form first. */
  chooseAddress(address: CustomerAddress): void {
    if (address.needEdit === 1) void this.editAddress(address);
    else this.closeWith(address);
  }

  /** Opens the form for the address, or for a new one. Once the address is saved, closes the list and returns it. */
  async editAddress(address?: CustomerAddress): Promise<void> {
    const { isBillAddress, sideId } = this;
    const result = await openAddressForm(this.modalCtrl, { address, isBillAddress, sideId });
    if (result?.address) this.closeWith(result.address);
  }

  close(): void {
    this.closeWith(this.address);
  }

  private closeWith(address?: CustomerAddress): void {
    void (this.modal ? this.modal.dismiss({ address }) : this.back.doBack());
  }
}

/** Routes of the page. */
export const ShippingAddressListPageModule: Routes = [{ path: '', component: ShippingAddressListPage }];
