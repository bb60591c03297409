import { LocalAmount, UsdAmount } from '../../../core/money/amount-types';
import { round } from '../../../core/money/round';
import { Currency } from '../../../core/records/session';

/** Under which conditions a method takes money now. Amounts without a note are in its currency. */
export interface PaymentTerms {
  currency: Currency;
  due: LocalAmount;
  dueUsd: UsdAmount;
  /** The most that it takes at once; endless when the shop sets no limit. */
  max: LocalAmount;
  /** The customer may pay less than what is due. */
  isPartPayment: boolean;
}

/** What is paid in one go. */
export interface Portion {
  amount: LocalAmount;
  usd: UsdAmount;
  /** Nothing is left to pay afterwards. */
  isWhole: boolean;
}

export type PortionError = 'invalid' | 'aboveMost' | 'aboveDue';

/** The shop writes the most that a method takes as "{USD:5000,EUR:4600}". */
export function maxAmountIn({ code, scale }: Currency, limits: string | null | undefined): LocalAmount {
  const pairs = (limits ?? '').replace(/[{}]/g, '').split(',');
  const amount = parseFloat(pairs.findLast((pair) => pair.split(':')[0].trim() === code)?.split(':')[1] ?? '');
  return amount > 0 ? round(amount, scale) : Infinity;
}

/** The customer says how much to pay now. */
export const asksForAmount = ({ due, max: most, isPartPayment }: PaymentTerms): boolean => isPartPayment || due > most;

/** What stands in the field until something is typed. */
export const proposedAmount = ({ due, max: most, currency }: Pick<PaymentTerms, 'due' | 'max' | 'currency'>): string =>
  Math.min(due, most).toFixed(currency.scale);

export function portionOf(terms: PaymentTerms, typed: string): Portion | PortionError {
  const { currency, due, dueUsd, max: most } = terms;
  if (!asksForAmount(terms)) return { amount: due, usd: dueUsd, isWhole: true };
  const form = currency.scale ? /^\d+(\.\d{1,2})?$/ : /^\d+$/;
  const amount = form.test(typed.trim()) ? Number(typed) : 0;
  if (!amount) return 'invalid';
  if (amount > most) return 'aboveMost';
  if (amount > due) return 'aboveDue';
  return amount === due
    ? { amount, usd: dueUsd, isWhole: true }
    : { amount, usd: round(amount / currency.rate, 2), isWhole: false };
}
