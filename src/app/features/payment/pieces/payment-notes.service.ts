import { inject, Injectable } from '@angular/core';
import { Usd } from '../../../core/money/units';
import { PaymentType } from '../../../core/records/payment';
import { ClientInfo } from '../../../core/session/client-info';
import { StorageService } from '../../../core/storage/storage.service';

export interface Payment {
  method: PaymentType;
  /** By this name analytics know the method; without one it reports no purchase. */
  source?: string;
  /** Nothing is left to pay afterwards. */
  isWhole: boolean;
}

/** A payment that has begun. */
export interface Attempt extends Payment {
  customerId?: number;
  dueBefore: Usd;
  /** Moment until which the money may still arrive. */
  mayTakeUntil: number;
  /** It may have gone, so nothing else is paid before its end is known. Else the customer has been told, and may pay anew. */
  isInDoubt: boolean;
  /** The customer knows that it is paid, and the shop may count the money later. */
  isThanked?: boolean;
}

const KEY = 'payments';
const DAY = 24 * 60 * 60_000;

/**
 * What the phone knows of payments whose money may still arrive, one for each order. A phone may end the app behind the
 * window of a card company: whoever starts it again must not pay twice, and hears how the payment ended.
 */
@Injectable({ providedIn: 'root' })
export class PaymentNotes {
  private readonly storage = inject(StorageService);

  of(orderId: string): Attempt | undefined {
    return this.open()[orderId];
  }

  /** Without an attempt nothing can arrive any more. */
  write(orderId: string, attempt: Attempt | undefined): void {
    // what is undefined is not stored
    this.storage.setCanExpireLocal(KEY, { ...this.all(), [orderId]: attempt }, DAY);
  }

  /** The order that the customer was about to pay when the app ended: nothing is waited for longer than for a window. */
  get interrupted(): string | undefined {
    const notes = Object.entries(this.open()).filter(([, { isThanked }]) => !isThanked);
    return notes.toSorted(([, a], [, b]) => b.mayTakeUntil - a.mayTakeUntil)[0]?.[0];
  }

  /** Of this customer, and not too old. */
  private open(): Record<string, Attempt> {
    return Object.fromEntries(Object.entries(this.all()).filter(([, attempt]) => isOwn(attempt)));
  }

  private all(): Record<string, Attempt> {
    const notes = this.storage.getCanExpireLocal<Record<string, Attempt>>(KEY) ?? {};
    return Object.fromEntries(Object.entries(notes).filter(([, { mayTakeUntil }]) => Date.now() < mayTakeUntil));
  }
}

/** What one customer has paid is no business of the next one. */
export const isOwn = ({ customerId }: Attempt): boolean => customerId === ClientInfo.instance.customerId;
