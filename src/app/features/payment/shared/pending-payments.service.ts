import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../../core/http/http-service';
import { UsdAmount } from '../../../core/money/amount-types';
import { PaymentType } from '../../../core/records/payment';
import { ClientInfo } from '../../../core/session/client-info';
import { StorageService } from '../../../core/storage/storage.service';

/**
 * What is known about the outcome of a payment. The values are stored on phones.
 * - `paid`: confirmed by the server or the card company.
 * - `refused`: refused by the server.
 * - `unpaid`: the card company reports that it was not paid.
 * - `failed`: the request failed, and the error was shown to the customer.
 * - `late`: the server doesn't have the money yet.
 * - `closed`: the customer has closed the payment window, probably before paying.
 * - `unsaid`: the server has processed the request, but its response has no clear result. The amount due shows it.
 * - `unknown`: the response was lost.
 */
export type PaymentOutcome = 'paid' | 'refused' | 'unpaid' | 'failed' | 'late' | 'closed' | 'unsaid' | 'unknown';

/** A payment that the customer wants to make. */
export interface Payment {
  method: PaymentType;
  /** Name of the method for analytics. Without it, no purchase is reported. */
  source?: string;
  /** Amount that the method pays, without coupon and cash balance. Default: the whole amount due. */
  usd?: UsdAmount;
  /** Whether nothing is left to pay afterwards. */
  isWhole: boolean;
}

/** A payment that has been started. Stored on the phone, so the names of the fields can't change. */
export interface PaymentAttempt extends Payment {
  orderId: string;
  customerId?: number;
  usd: UsdAmount;
  /** Amount due before this payment, and before coupon and cash balance. */
  dueBefore: UsdAmount;
  /** Amount that coupon and cash balance pay together with this payment. */
  beside: UsdAmount;
  /** The outcome as far as it is known. "paid" attempts are kept until the server includes them in the amount due. */
  word: PaymentOutcome;
  /** Time until which the money may still arrive, in milliseconds since 1970. */
  mayTakeUntil: number;
}

const STORAGE_KEY = 'pendingPayments';
const STORED_FOR_MS = 24 * 60 * 60_000;

/**
 * Stores the payments whose money may still arrive, the newest last. The system may end the app while a payment window is
 * open: after a restart the app looks for the payment, so that the customer learns its outcome and doesn't pay twice.
 */
@Injectable({ providedIn: 'root' })
export class PendingPayments {
  private readonly storage = inject(StorageService);

  /** Returns the attempts of the current customer to pay this order. */
  forOrder(orderId: string): PaymentAttempt[] {
    return this.readAll().filter((attempt) => attempt.orderId === orderId && isOfCurrentCustomer(attempt));
  }

  /** Replaces the attempts of this order. */
  save(orderId: string, attempts: PaymentAttempt[]): void {
    const others = this.readAll().filter((attempt) => attempt.orderId !== orderId);
    this.storage.setCanExpireLocal(STORAGE_KEY, [...others, ...attempts], STORED_FOR_MS);
  }

  /** The order that the customer was paying when the app ended, if its money may still arrive. */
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
 * Whether the attempt must be kept. Unknown outcomes are kept a little longer than the money may take, so that the app can
 * still check them. Later on the order may have been paid or cancelled elsewhere.
 */
const mustKeep = (attempt: PaymentAttempt): boolean =>
  Date.now() < attempt.mayTakeUntil + (isOutcomeUnknown(attempt) ? HttpService.TIMEOUT_SECONDS : 0);

/**
 * Whether the money may have been taken without a confirmation. Until the amount due has been checked, the customer can't pay
 * again.
 */
export const isOutcomeUnknown = ({ word }: PaymentAttempt): boolean => word === 'unknown' || word === 'unsaid';

export const isOfCurrentCustomer = ({ customerId }: PaymentAttempt): boolean =>
  customerId === ClientInfo.instance.customerId;
