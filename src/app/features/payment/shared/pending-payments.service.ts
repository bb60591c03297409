import { inject, Injectable } from '@angular/core';
import { REQUEST_TIMEOUT_MS } from '../../../core/http/http-service';
import { UsdAmount } from '../../../core/money/amount-types';
import { PaymentType } from '../../../core/records/payment';
import { ClientInfo } from '../../../core/session/client-info';
import { StorageService } from '../../../core/storage/storage.service';

/**
 * What is known of a payment: "paid", by the word of the shop or of the card's company; "refused" by the shop; "unpaid" by
 * the card's company; "failed", of which the customer has heard already; "late" when the shop does not have the money yet;
 * "closed" by the customer, probably before paying; "unsaid" by the shop, which is done with it: what is due by now says it;
 * "unknown" as long as nobody can tell.
 */
export type PaymentOutcome = 'paid' | 'refused' | 'unpaid' | 'failed' | 'late' | 'closed' | 'unsaid' | 'unknown';

export interface Payment {
  method: PaymentType;
  /** By this name analytics know the method; without one it reports no purchase. */
  source?: string;
  /** What comes beside coupon and cash balance; absent when nothing does. */
  usd?: UsdAmount;
  /** Nothing is left to pay afterwards. */
  isWhole: boolean;
}

/** A payment that has begun. */
export interface PaymentAttempt extends Payment {
  orderId: string;
  customerId?: number;
  usd: UsdAmount;
  dueBefore: UsdAmount;
  /** What coupon and cash balance pay along. */
  beside: UsdAmount;
  /** After "paid" the customer has been thanked, and the shop may count the money later. */
  word: PaymentOutcome;
  /** Moment until which the money may still arrive. */
  mayTakeUntil: number;
}

const KEY = 'pendingPayments';
const STORED_FOR_MS = 24 * 60 * 60_000;

/**
 * Keeps the payments whose money may still arrive, the newest last. A phone may end the app behind the window of a card
 * company: after a restart the customer must not pay twice, and hears how the payment ended.
 */
@Injectable({ providedIn: 'root' })
export class PendingPayments {
  private readonly storage = inject(StorageService);

  forOrder(orderId: string): PaymentAttempt[] {
    return this.all().filter((attempt) => attempt.orderId === orderId && isOfCurrentCustomer(attempt));
  }

  save(orderId: string, attempts: PaymentAttempt[]): void {
    const others = this.all().filter((attempt) => attempt.orderId !== orderId);
    this.storage.setCanExpireLocal(KEY, [...others, ...attempts], STORED_FOR_MS);
  }

  /** The order that the customer was about to pay when the app ended: nothing is waited for longer than for a window. */
  get interruptedOrderId(): string | undefined {
    const open = this.all().filter(
      (attempt) => isOfCurrentCustomer(attempt) && attempt.word !== 'paid' && Date.now() < attempt.mayTakeUntil,
    );
    return open.toSorted((a, b) => b.mayTakeUntil - a.mayTakeUntil)[0]?.orderId;
  }

  private all(): PaymentAttempt[] {
    return (this.storage.getCanExpireLocal<PaymentAttempt[]>(KEY) ?? []).filter(isOpen);
  }
}

/** The customer hears a while longer of a payment in doubt. Later the order may have been paid or cancelled elsewhere. */
const isOpen = (attempt: PaymentAttempt): boolean =>
  Date.now() < attempt.mayTakeUntil + (isOutcomeUnknown(attempt) ? REQUEST_TIMEOUT_MS : 0);

/** It may have gone, so nothing else is paid before the shop has said what is due. Else the customer may pay anew. */
export const isOutcomeUnknown = ({ word }: PaymentAttempt): boolean => word === 'unknown' || word === 'unsaid';

/** What one customer has paid is no business of the next one. */
export const isOfCurrentCustomer = ({ customerId }: PaymentAttempt): boolean =>
  customerId === ClientInfo.instance.customerId;
