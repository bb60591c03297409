import { Injectable } from '@angular/core';
import { CustomerAddress } from '../../core/records/address';
import { ClientInfo } from '../../core/session/client-info';

interface Draft {
  /** Address before the changes, as JSON. */
  original: string;
  typed: CustomerAddress;
}

/** Keeps unsaved changes of addresses for when the form opens again. */
@Injectable({ providedIn: 'root' })
export class AddressDrafts {
  private readonly drafts = new Map<string, Draft>();

  /** Returns the last draft if the saved address is unchanged, otherwise a new copy without plus signs in phone numbers. */
  open(address: CustomerAddress): CustomerAddress {
    const original = JSON.stringify(address);
    const draft = this.drafts.get(keyOf(address));
    // the server may give a new address its id when it corrects it. Then the draft is no longer one for a new address
    if (draft?.original === original && draft.typed.id === address.id) return draft.typed;
    const { phone, fax } = address;
    // the plus sign is normally in the label, with the calling code
    const typed = { ...address, phone: phone?.replace('+', ''), fax: fax?.replace('+', '') };
    this.drafts.set(keyOf(address), { original, typed });
    return typed;
  }

  remove(address: CustomerAddress): void {
    this.drafts.delete(keyOf(address));
  }
}

const keyOf = ({ id }: CustomerAddress) => `${ClientInfo.instance.customerId}:${id ?? 'new'}`;
