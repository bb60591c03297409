import { inject, Injectable } from '@angular/core';
import { SLOW_REQUEST_TIMEOUT_MS } from '../../../core/http/endpoint';
import { UsdAmount } from '../../../core/money/amount-types';
import { PaymentType } from '../../../core/records/payment';
import { ClientInfo } from '../../../core/session/client-info';
import { StorageService } from '../../../core/storage/storage.service';

/**
 * The outcome of a payment as far as it is known. Stored on phones.
 * - `paid`: confirmed by the server or the card company.
 * - `refused`: refused by the server.
 * - `unpaid`: not paid, according to the card company.
 * - `failed`: the request has failed, and the error was shown.
 * - `late`: the server doesn't have the money yet.
 * - `closed`: probably not paid. The customer has closed the window, or the money has not arrived in time.
 * - `unsaid`: the response has no clear result, but the amount due shows it within seconds.
 * - `unknown`: the response was lost, and the server may still be working on the payment.
 */
export type PaymentOutcome = 'paid' | 'refused' | 'unpaid' | 'failed' | 'late' | 'closed' | 'unsaid' | 'unknown';

export interface Payment {
  method: PaymentType;
  /** Name of the method for analytics. Without it, no purchase is reported. */
  source?: string;
  /** Amount without coupon and cash balance. Default: the whole amount due. */
  usd?: UsdAmount;
  /** Whether nothing is left to pay afterwards. */
  isWhole: boolean;
}

/** Stored on phones, so its fields can't be renamed. */
export interface PaymentAttempt extends Payment {
  orderId: string;
  customerId?: number;
  usd: UsdAmount;
  /** Amount due before this payment. Coupon and cash balance are not deducted yet. */
  dueBefore: UsdAmount;
  /** Amount that coupon and cash balance pay in addition to this payment. */
  beside: UsdAmount;
  /** The outcome. "paid" attempts are kept until the amount due includes them. */
  word: PaymentOutcome;
  /** Time until which the money may still arrive, in milliseconds since 1970. */
  mayTakeUntil: number;
}

const STORAGE_KEY = 'pendingPayments';
const STORED_FOR_MS = 24 * 60 * 60_000;

/**
 * Stores the payments whose money may still arrive, the newest last. If the app ends during a payment, the customer learns
 * the outcome after the restart and doesn't pay twice.
 */
@Injectable({ providedIn: 'root' })
export class PendingPayments {
  private readonly storage = inject(StorageService);

  /** Returns the stored attempts of the current customer. */
  forOrder(orderId: string): PaymentAttempt[] {
    return this.readAll().filter((attempt) => attempt.orderId === orderId && isOfCurrentCustomer(attempt));
  }

  save(orderId: string, attempts: PaymentAttempt[]): void {
    const others = this.readAll().filter((attempt) => attempt.orderId !== orderId);
    this.storage.setCanExpireLocal(STORAGE_KEY, [...others, ...attempts], STORED_FOR_MS);
  }

  /** Order that the current customer was paying when the app ended, if its money may still arrive. */
  get interruptedOrderId(): string | undefined {
    const pending = this.readAll().filter(
      (attempt) => isOfCurrentCustomer(attempt) && attempt.word !== 'paid' && Date.now() < attempt.mayTakeUntil,
    );
    return pending.toSorted((a, b) => b.mayTakeUntil - a.mayTakeUntil)[0]?.orderId;
  }

  private readAll(): PaymentAttempt[] {
    return (this.storage.getCanExpireLocal<PaymentAttempt[]>(STORAGE_KEY) ?? []).filter(mustKeep);
  }
}

/**
 * Payments are kept a little longer than the money may take to arrive, so that they can be checked. Not much longer: an order
 * that is paid or cancelled elsewhere would look as if the money had arrived.
 */
const mustKeep = ({ mayTakeUntil }: PaymentAttempt): boolean => Date.now() < mayTakeUntil + SLOW_REQUEST_TIMEOUT_MS;

/** Whether the money may have been taken. The customer can't pay again before that was checked. */
export const hasUnknownOutcome = ({ word }: PaymentAttempt): boolean => word === 'unknown' || word === 'unsaid';

export const isOfCurrentCustomer = ({ customerId }: PaymentAttempt): boolean =>
  customerId === ClientInfo.instance.customerId;
