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

const otherSide = { address: 'billAddress', billAddress: 'address' } as const;

/** The two addresses of the order: the screen never shows others than the shop has. */
@Injectable()
export class CheckoutAddresses {
  /** The shop is being told of another address. */
  readonly selecting = new Mutation();
  /** A sheet in which the customer chooses an address or writes one. */
  private isOpen = false;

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
    return this.isOpen || this.selecting.isPending;
  }

  private async during<T>(sheet: Promise<T>): Promise<T> {
    this.isOpen = true;
    return sheet.finally(() => (this.isOpen = false));
  }

  async choose(side: AddressRole): Promise<void> {
    // a second finger may tap before the button is disabled
    if (this.isLocked) return;
    const { address, props } = this.propsOf(side);
    const chosen = await this.during(openAddressChooser(this.modalCtrl, { ...props, checkAddressId: address?.id }));
    // closed without a choice it answers the address that it was given
    if (chosen && chosen !== address) this.use(chosen, side);
  }

  /** Opens the form at the field that has to be filled in. */
  async edit(side: AddressRole, focusFieldId?: string): Promise<void> {
    if (this.isLocked) return;
    const props = { ...this.propsOf(side).props, focusFieldId };
    const answer = await this.during(openAddressForm(this.modalCtrl, props));
    if (answer?.address) this.use(answer.address, side);
  }

  /**
   * Lets the customer mend the address that the shop can't use, or make a first one. Answers whether the checkout can look
   * again.
   */
  async fixAddress({ res, address, billAddress }: CheckCartResult): Promise<boolean> {
    const isKnown = !!(this.content.address ?? this.content.billAddress);
    const isOne = !!address && address.id === billAddress?.id;
    let props: ShippingAddressEditProps = { address: address ?? undefined };
    if (res.state === ResponseState.BillAddressInvalid) {
      props = { address: billAddress ?? undefined, isBillAddress: true, sideId: address?.id };
    } else if (address && billAddress) {
      props = { address, isBillAddress: isOne, sideId: billAddress.id };
    }
    const answer = await this.during(openAddressForm(this.modalCtrl, { ...props, addressNull: true }));
    if (!answer?.address) return false;
    if (!isKnown) {
      const button = 'Checkout'.zvtranslate();
      void this.toasts.show('Your address has been saved. Tap "{0}" once more to go on.', button);
      return false;
    }
    // one address for both is looked up by the shop
    this.content.address = isOne ? undefined : (address ?? undefined);
    this.content.billAddress = isOne ? undefined : (billAddress ?? undefined);
    return true;
  }

  private propsOf(side: AddressRole) {
    const address = this.content[side];
    return {
      address,
      props: { address, isBillAddress: side === 'billAddress', sideId: this.content[otherSide[side]]?.id },
    };
  }

  /** Shown at once, and taken back when the shop doesn't take it. */
  private use(chosen: CustomerAddress, side: AddressRole): void {
    const { content } = this;
    const before = content[side];
    const isShared = chosen.id === content[otherSide[side]]?.id;
    const isShipping = side === 'address';
    content[side] = chosen;
    // it would bring the address of before
    content.check.cancel();
    const goOn = () => {
      if (!content.check.value) content.load('invalidated');
      else if (isShipping || !content.isComplete) content.loadCosts('invalidated');
    };
    const taken = (stored: CustomerAddress) => {
      content[side] = stored;
      if (isShared) content[otherSide[side]] = stored;
      goOn();
    };
    if (isShipping) {
      content.invalidateCosts();
      content.resetRebate();
    }
    const select = this.rest
      .selectAddress(chosen.id!, isShared || !isShipping, isShared || isShipping)
      .pipe(unknownStateAsLost());
    // the shop knows which addresses it has
    const askShop = () => {
      content.address = content.billAddress = undefined;
      content.load('invalidated');
    };
    this.selecting.run(forkJoin([chosen.id === before?.id ? of(null) : select, this.stored(chosen)]), {
      isSuccess: ([answer]) => wasNotRefused(answer),
      onSuccess: ([, stored]) => taken(stored),
      onNotApplied: () => {
        content[side] = before;
        goOn();
      },
      onRefused: () => {
        void this.toasts.show('System error!');
        askShop();
      },
      onUnknownOutcome: () => {
        const isChosen = this.rest.checkCart().pipe(map((now) => now[side]?.id === chosen.id && now[side]!));
        return ifConfirmed(isChosen, taken).pipe(tap((isTaken) => isTaken || askShop()));
      },
    });
  }

  /** The whole record: a list may have left something out. */
  private stored(address: CustomerAddress) {
    return this.rest.address(address.id!).pipe(
      map((stored) => stored ?? address),
      catchError((failure: HttpError) => {
        failure.isHandled = true;
        return of(address);
      }),
    );
  }
}
