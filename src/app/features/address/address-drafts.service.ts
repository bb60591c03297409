import { Injectable } from '@angular/core';
import { CustomerAddress } from '../../core/records/address';
import { ClientInfo } from '../../core/session/client-info';

interface Draft {
  /** What was there before. */
  original: string;
  typed: CustomerAddress;
}

/**
 * What customers typed into an address and have not saved yet. A form that closes, for a message or by mistake, is filled
 * in when it opens again.
 */
@Injectable({ providedIn: 'root' })
export class AddressDrafts {
  private readonly drafts = new Map<string, Draft>();

  /** A copy for the form to change, or the one that it changed before, unless the address is another one since. */
  open(address: CustomerAddress): CustomerAddress {
    const original = JSON.stringify(address);
    const draft = this.drafts.get(keyOf(address));
    if (draft?.original === original) return draft.typed;
    const { phone, fax } = address;
    // the code of the country stands before the field
    const typed = { ...address, phone: phone?.replace('+', ''), fax: fax?.replace('+', '') };
    this.drafts.set(keyOf(address), { original, typed });
    return typed;
  }

  /** The address was saved, or the customer wants it as it was. */
  remove(address: CustomerAddress): void {
    this.drafts.delete(keyOf(address));
  }
}

const keyOf = ({ id }: CustomerAddress) => `${ClientInfo.instance.customerId}:${id ?? 'new'}`;
