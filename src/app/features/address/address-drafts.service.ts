import { Injectable } from '@angular/core';
import { CustomerAddress } from '../../core/records/address';
import { ClientInfo } from '../../core/session/client-info';

interface Draft {
  /** The address before the changes, as JSON. */
  original: string;
  typed: CustomerAddress;
}

/** Keeps unsaved changes of addresses: a form that was closed shows them when it opens again. */
@Injectable({ providedIn: 'root' })
export class AddressDrafts {
  private readonly drafts = new Map<string, Draft>();

  /**
   * Returns a copy of the address for the form to change, without the plus sign of phone numbers. If the customer has left
   * unsaved changes, returns the copy with them, unless the saved address has changed since.
   */
  open(address: CustomerAddress): CustomerAddress {
    const original = JSON.stringify(address);
    const draft = this.drafts.get(keyOf(address));
    if (draft?.original === original) return draft.typed;
    const { phone, fax } = address;
    // the form shows the country code, with a plus sign, in the label
    const typed = { ...address, phone: phone?.replace('+', ''), fax: fax?.replace('+', '') };
    this.drafts.set(keyOf(address), { original, typed });
    return typed;
  }

  /** Removes the unsaved changes of an address, because they were saved or discarded. */
  remove(address: CustomerAddress): void {
    this.drafts.delete(keyOf(address));
  }
}

const keyOf = ({ id }: CustomerAddress) => `${ClientInfo.instance.customerId}:${id ?? 'new'}`;
