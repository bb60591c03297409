import { inject, Injectable } from '@angular/core';
import { catchError, forkJoin, map, of, tap } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { ModalController } from '../../core/overlay-controllers';
import { CustomerAddress } from '../../core/records/address';
import { CheckCartResult } from '../../core/records/checkout';
import { ResponseState } from '../../core/response-state';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { ToastHelper } from '../../core/toast-helper';
import { Change, orAsk, wasNotRefused, whenDone } from '../../shared/change';
import {
  openAddressForm,
  ShippingAddressEditProps,
} from '../address/shipping-address-edit/shipping-address-edit.modal';
import { openAddressChooser } from '../address/shipping-address-list/shipping-address-list.modal';
import { CheckoutContent } from './checkout-content.service';
import { OrderPlacement } from './place-order/order-placement.service';

/** Where the order goes, or who gets the bill. */
export type Side = 'address' | 'billAddress';

const otherSide = { address: 'billAddress', billAddress: 'address' } as const;

/** The two addresses of the order: the screen never shows others than the shop has. */
@Injectable()
export class CheckoutAddresses {
  /** The shop is being told of another address. */
  readonly selecting = new Change();
  /** A sheet in which the customer chooses an address or writes one. */
  private isOpen = false;

  private readonly content = inject(CheckoutContent);
  private readonly placement = inject(OrderPlacement);
  private readonly rest = inject(CheckOutRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly toasts = inject(ToastHelper);

  /** Whether the addresses can't be changed: one is being changed, or an order may be on its way to them. */
  get isFixed(): boolean {
    return this.selecting.busy || this.placement.isBusy || this.placement.isUnclear;
  }

  get isBusy(): boolean {
    return this.isOpen || this.selecting.busy;
  }

  private async during<T>(sheet: Promise<T>): Promise<T> {
    this.isOpen = true;
    return sheet.finally(() => (this.isOpen = false));
  }

  async choose(side: Side): Promise<void> {
    // a second finger may tap before the button is disabled
    if (this.isFixed) return;
    const { address, props } = this.propsOf(side);
    const chosen = await this.during(openAddressChooser(this.modalCtrl, { ...props, checkAddressId: address?.id }));
    // closed without a choice it answers the address that it was given
    if (chosen && chosen !== address) this.use(chosen, side);
  }

  /** Opens the form at the field that has to be filled in. */
  async edit(side: Side, focusFieldId?: string): Promise<void> {
    if (this.isFixed) return;
    const props = { ...this.propsOf(side).props, focusFieldId };
    const answer = await this.during(openAddressForm(this.modalCtrl, props));
    if (answer?.address) this.use(answer.address, side);
  }

  /**
   * Lets the customer mend the address that the shop can't use, or make a first one. Answers whether the checkout can look
   * again.
   */
  async mend({ res, address, billAddress }: CheckCartResult): Promise<boolean> {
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

  private propsOf(side: Side) {
    const address = this.content[side];
    return {
      address,
      props: { address, isBillAddress: side === 'billAddress', sideId: this.content[otherSide[side]]?.id },
    };
  }

  /** Shown at once, and taken back when the shop doesn't take it. */
  private use(chosen: CustomerAddress, side: Side): void {
    const { content } = this;
    const before = content[side];
    const isShared = chosen.id === content[otherSide[side]]?.id;
    const isShipping = side === 'address';
    content[side] = chosen;
    // it would bring the address of before
    content.check.stop();
    const goOn = () => {
      if (!content.check.value) content.load('changed');
      else if (isShipping || !content.isComplete) content.loadCosts('changed');
    };
    const taken = (stored: CustomerAddress) => {
      content[side] = stored;
      if (isShared) content[otherSide[side]] = stored;
      goOn();
    };
    if (isShipping) {
      content.pause();
      content.forgetRebate();
    }
    const select = this.rest.selectAddress(chosen.id!, isShared || !isShipping, isShared || isShipping).pipe(orAsk());
    // the shop knows which addresses it has
    const askShop = () => {
      content.address = content.billAddress = undefined;
      content.load('changed');
    };
    this.selecting.run(forkJoin([chosen.id === before?.id ? of(null) : select, this.stored(chosen)]), {
      isDone: ([answer]) => wasNotRefused(answer),
      done: ([, stored]) => taken(stored),
      failed: () => {
        content[side] = before;
        goOn();
      },
      refused: () => {
        void this.toasts.show('System error!');
        askShop();
      },
      unclear: () => {
        const isChosen = this.rest.checkCart().pipe(map((now) => now[side]?.id === chosen.id && now[side]!));
        return whenDone(isChosen, taken).pipe(tap((isTaken) => isTaken || askShop()));
      },
    });
  }

  /** The whole record: a list may have left something out. */
  private stored(address: CustomerAddress) {
    return this.rest.address(address.id!).pipe(
      map((stored) => stored ?? address),
      catchError((failure: HttpError) => {
        failure.shown = true;
        return of(address);
      }),
    );
  }
}
