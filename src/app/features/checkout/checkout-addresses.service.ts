import { inject, Injectable } from '@angular/core';
import { catchError, forkJoin, map, of, tap } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { ModalController } from '../../core/overlay-controllers';
import { CustomerAddress } from '../../core/records/address';
import { CheckCartResult } from '../../core/records/checkout';
import { ResponseState } from '../../core/response-state';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { ToastHelper } from '../../core/toast-helper';
import { ifConfirmed, Mutation, unknownStateAsLost, wasNotRefused } from '../../shared/mutation';
import {
  openAddressForm,
  ShippingAddressEditProps,
} from '../address/shipping-address-edit/shipping-address-edit.modal';
import { openAddressChooser } from '../address/shipping-address-list/shipping-address-list.modal';
import { CheckoutContent } from './checkout-content.service';
import { OrderPlacement } from './place-order/order-placement.service';

/** Where the order goes, or who gets the bill. */
export type AddressRole = 'address' | 'billAddress';

const otherRole = { address: 'billAddress', billAddress: 'address' } as const;

/** The two addresses of the order: the screen never shows others than the shop has. */
@Injectable()
export class CheckoutAddresses {
  /** The shop is being told of another address. */
  readonly selecting = new Mutation();
  /** A sheet in which the customer chooses an address or writes one. */
  private isSheetOpen = false;

  private readonly content = inject(CheckoutContent);
  private readonly placement = inject(OrderPlacement);
  private readonly rest = inject(CheckOutRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly toasts = inject(ToastHelper);

  /** Whether the addresses can't be changed: one is being changed, or an order may be on its way to them. */
  get isLocked(): boolean {
    return this.selecting.isPending || this.placement.isBusy || this.placement.isOutcomeUnknown;
  }

  get isBusy(): boolean {
    return this.isSheetOpen || this.selecting.isPending;
  }

  private async trackSheet<T>(sheet: Promise<T>): Promise<T> {
    this.isSheetOpen = true;
    return sheet.finally(() => (this.isSheetOpen = false));
  }

  async choose(role: AddressRole): Promise<void> {
    // a second finger may tap before the button is disabled
    if (this.isLocked) return;
    const { address, props } = this.formPropsOf(role);
    const chosen = await this.trackSheet(openAddressChooser(this.modalCtrl, { ...props, checkAddressId: address?.id }));
    // closed without a choice it answers the address that it was given
    if (chosen && chosen !== address) this.selectAddress(chosen, role);
  }

  /** Opens the form at the field that has to be filled in. */
  async edit(role: AddressRole, focusFieldId?: string): Promise<void> {
    if (this.isLocked) return;
    const props = { ...this.formPropsOf(role).props, focusFieldId };
    const response = await this.trackSheet(openAddressForm(this.modalCtrl, props));
    if (response?.address) this.selectAddress(response.address, role);
  }

  /**
   * Lets the customer mend the address that the shop can't use, or make a first one. Answers whether the checkout can look
   * again.
   */
  async fixAddress({ res, address, billAddress }: CheckCartResult): Promise<boolean> {
    const wasShown = !!(this.content.address ?? this.content.billAddress);
    const isShared = !!address && address.id === billAddress?.id;
    let props: ShippingAddressEditProps = { address: address ?? undefined };
    if (res.state === ResponseState.BillAddressInvalid) {
      props = { address: billAddress ?? undefined, isBillAddress: true, sideId: address?.id };
    } else if (address && billAddress) {
      props = { address, isBillAddress: isShared, sideId: billAddress.id };
    }
    const response = await this.trackSheet(openAddressForm(this.modalCtrl, { ...props, addressNull: true }));
    if (!response?.address) return false;
    if (!wasShown) {
      const button = 'Checkout'.zvtranslate();
      void this.toasts.show('Your address has been saved. Tap "{0}" once more to go on.', button);
      return false;
    }
    // one address for both is looked up by the shop
    this.content.address = isShared ? undefined : (address ?? undefined);
    this.content.billAddress = isShared ? undefined : (billAddress ?? undefined);
    return true;
  }

  private formPropsOf(role: AddressRole) {
    const address = this.content[role];
    return {
      address,
      props: { address, isBillAddress: role === 'billAddress', sideId: this.content[otherRole[role]]?.id },
    };
  }

  /** Shown at once, and taken back when the shop doesn't take it. */
  private selectAddress(chosen: CustomerAddress, role: AddressRole): void {
    const { content } = this;
    const previous = content[role];
    const isShared = chosen.id === content[otherRole[role]]?.id;
    const isShipping = role === 'address';
    content[role] = chosen;
    // it would bring the address of before
    content.check.cancel();
    const loadDependentData = () => {
      if (!content.check.value) content.load('invalidated');
      else if (isShipping || !content.isComplete) content.loadCosts('invalidated');
    };
    const onSelected = (fetchAddress: CustomerAddress) => {
      content[role] = fetchAddress;
      if (isShared) content[otherRole[role]] = fetchAddress;
      loadDependentData();
    };
    if (isShipping) {
      content.invalidateCosts();
      content.resetRebate();
    }
    const select = this.rest
      .selectAddress(chosen.id!, isShared || !isShipping, isShared || isShipping)
      .pipe(unknownStateAsLost());
    // the shop knows which addresses it has
    const reloadAddresses = () => {
      content.address = content.billAddress = undefined;
      content.load('invalidated');
    };
    this.selecting.run(forkJoin([chosen.id === previous?.id ? of(null) : select, this.fetchAddress(chosen)]), {
      isSuccess: ([response]) => wasNotRefused(response),
      onSuccess: ([, fetchAddress]) => onSelected(fetchAddress),
      onNotApplied: () => {
        content[role] = previous;
        loadDependentData();
      },
      onRefused: () => {
        void this.toasts.show('System error!');
        reloadAddresses();
      },
      onUnknownOutcome: () => {
        const isChosen = this.rest
          .checkCart()
          .pipe(map((response) => response[role]?.id === chosen.id && response[role]!));
        return ifConfirmed(isChosen, onSelected).pipe(tap((isSelected) => isSelected || reloadAddresses()));
      },
    });
  }

  /** The whole record: a list may have left something out. */
  private fetchAddress(address: CustomerAddress) {
    return this.rest.address(address.id!).pipe(
      map((fetchAddress) => fetchAddress ?? address),
      catchError((error: HttpError) => {
        error.isHandled = true;
        return of(address);
      }),
    );
  }
}
