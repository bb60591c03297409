import { inject, Injectable } from '@angular/core';
import { catchError, forkJoin, map, of, tap } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { ModalController } from '../../core/overlay-controllers';
import { CustomerAddress } from '../../core/records/address';
import { CheckCartResult } from '../../core/records/checkout';
import { ResponseState } from '../../core/response-state';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { ToastHelper } from '../../core/toast-helper';
import { ifServerConfirms, Mutation, unknownStateAsLost, wasNotRefused } from '../../shared/mutation';
import {
  openAddressForm,
  ShippingAddressEditProps,
} from '../address/shipping-address-edit/shipping-address-edit.modal';
import { openAddressChooser } from '../address/shipping-address-list/shipping-address-list.modal';
import { CheckoutContent } from './checkout-content.service';
import { OrderPlacement } from './place-order/order-placement.service';

/** `address` is the shipping address. */
export type AddressRole = 'address' | 'billAddress';

const otherRole = { address: 'billAddress', billAddress: 'address' } as const;

/** Changes the addresses of the order, on the screen and on the server. */
@Injectable()
export class CheckoutAddresses {
  readonly selecting = new Mutation();
  private isSheetOpen = false;

  private readonly content = inject(CheckoutContent);
  private readonly placement = inject(OrderPlacement);
  private readonly rest = inject(CheckOutRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly toasts = inject(ToastHelper);

  /** Whether the addresses can't be changed, because a change or an order is pending. */
  get isLocked(): boolean {
    return this.selecting.isPending || this.placement.isBusy || this.placement.isOutcomeUnknown;
  }

  /** Whether the customer is choosing or editing an address, or the choice is being saved. */
  get isBusy(): boolean {
    return this.isSheetOpen || this.selecting.isPending;
  }

  private async trackSheet<T>(sheet: Promise<T>): Promise<T> {
    this.isSheetOpen = true;
    return sheet.finally(() => (this.isSheetOpen = false));
  }

  /** Lets the customer choose another shipping or billing address for the order. */
  async chooseAddress(role: AddressRole): Promise<void> {
    // a second finger may tap before the button is disabled
    if (this.isLocked) return;
    const { address, props } = this.formPropsOf(role);
    const chosen = await this.trackSheet(openAddressChooser(this.modalCtrl, { ...props, checkAddressId: address?.id }));
    // if the sheet is closed without a choice, it returns the given address
    if (chosen && chosen !== address) this.selectAddress(chosen, role);
  }

  /**
   * Opens the form for the shipping or billing address, at the given field if any, and uses the saved address for the order.
   */
  async editAddress(role: AddressRole, focusFieldId?: string): Promise<void> {
    if (this.isLocked) return;
    const props = { ...this.formPropsOf(role).props, focusFieldId };
    const result = await this.trackSheet(openAddressForm(this.modalCtrl, props));
    if (result?.address) this.selectAddress(result.address, role);
  }

  /**
   * Lets the customer correct an address that the server can't use, or enter their first one. Returns whether the checkout
   * can be loaded again. Otherwise it must be closed: the customer has cancelled, or a toast asks them to open it again.
   */
  async fixAddress({ res, address, billAddress }: CheckCartResult): Promise<boolean> {
    const wasAddressShown = !!(this.content.address ?? this.content.billAddress);
    const isForBoth = !!address && address.id === billAddress?.id;
    let props: ShippingAddressEditProps = { address: address ?? undefined };
    if (res.state === ResponseState.BillAddressInvalid) {
      props = { address: billAddress ?? undefined, isBillAddress: true, sideId: address?.id };
    } else if (address && billAddress) {
      props = { address, isBillAddress: isForBoth, sideId: billAddress.id };
    }
    // `addressNull`: closing the form leads back to the cart
    const result = await this.trackSheet(openAddressForm(this.modalCtrl, { ...props, addressNull: true }));
    if (!result?.address) return false;
    if (!wasAddressShown) {
      const button = 'Checkout'.zvtranslate();
      void this.toasts.show('Your address has been saved. Tap "{0}" once more to go on.', button);
      return false;
    }
    // the next request needs no address for both purposes: the server returns it anyway
    this.content.address = isForBoth ? undefined : (address ?? undefined);
    this.content.billAddress = isForBoth ? undefined : (billAddress ?? undefined);
    return true;
  }

  /** Returns the current shipping or billing address, and the inputs of the sheets that choose or edit it. */
  private formPropsOf(role: AddressRole) {
    const address = this.content[role];
    return {
      address,
      props: { address, isBillAddress: role === 'billAddress', sideId: this.content[otherRole[role]]?.id },
    };
  }

  /**
   * Shows the chosen address, and saves the choice on the server. For a shipping address, also reloads the items, shipping
   * methods and costs. If saving fails, shows the address that the order still has, after a refusal with a message.
   */
  private selectAddress(chosen: CustomerAddress, role: AddressRole): void {
    const { content } = this;
    const previous = content[role];
    const isForBoth = chosen.id === content[otherRole[role]]?.id;
    const isShipping = role === 'address';
    content[role] = chosen;
    // the response to a pending check would bring back the previous address
    content.check.cancel();
    const loadDependentData = () => {
      if (!content.check.value) content.load('invalidated');
      else if (isShipping || !content.isComplete) content.loadItemsAndCosts('invalidated');
    };
    const onSelected = (stored: CustomerAddress) => {
      content[role] = stored;
      if (isForBoth) content[otherRole[role]] = stored;
      loadDependentData();
    };
    if (isShipping) {
      content.clearMethods();
      content.resetRebate();
      content.hasShippingDiscounts = false;
    }
    const select = this.rest
      .selectAddress(chosen.id!, isForBoth || !isShipping, isForBoth || isShipping)
      .pipe(unknownStateAsLost());
    const reloadAddresses = () => {
      content.address = content.billAddress = undefined;
      content.load('invalidated');
    };
    this.selecting.run(forkJoin([chosen.id === previous?.id ? of(null) : select, this.fetchAddress(chosen)]), {
      isSuccess: ([response]) => wasNotRefused(response),
      onSuccess: ([, stored]) => onSelected(stored),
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
        return ifServerConfirms(isChosen, onSelected).pipe(tap((isSelected) => isSelected || reloadAddresses()));
      },
    });
  }

  /** Loads the complete address, since lists may leave out fields. If that fails, emits the given address. */
  private fetchAddress(address: CustomerAddress) {
    return this.rest.address(address.id!).pipe(
      map((stored) => stored ?? address),
      catchError((error: HttpError) => {
        error.isHandled = true;
        return of(address);
      }),
    );
  }
}
